// The questions that a dungeon puts to a team. The world acts on the answers.

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"

namespace {

constexpr TextId kPlayerIsKickedOut{6, 100};

// The fixed part of a question. The handlers take it as a template argument by reference, which
// needs an object of static storage, so the ballots below must stay at namespace scope.
struct Ballot {
    const char* yes;
    const char* no;
    char priority;
    DialogEvent event;
    Lifetime lasts;
    bool outstaysItsTime;  // to say that it is over
};
constexpr Ballot kEntryBallot{"enterui", "canceluc", 2, DialogEvent::EntryVote, Lifetime::Login, true};
constexpr Ballot kKickBallot{"kickout_ok", "kickout_no", 1, DialogEvent::KickVote, Lifetime::Map, false};
constexpr Ballot kFriendsCall{"callfriend_ok", "callfriend_no", 2, DialogEvent::FriendsCall, Lifetime::Login, false};

void putToVote(const Ballot& ballot, const ServerText& sentence, u32 subject, u32 seconds) {
    // The answer doesn't name the call or the vote, so that it is for the last one.
    closeQuestions(ballot.event, subject);
    YQPopComponent* const dialog = askPlayer({.text = markup(sentence),
                                              .named = {ballot.yes, ballot.no},
                                              .priority = ballot.priority,
                                              .event = ballot.event,
                                              .about = subject,
                                              .lasts = ballot.lasts});
    // Without a dialog there is nothing to put a time on.
    if (!dialog) return;
    // The flag is turned round here: the entry vote stays on screen after its time, the kick vote
    // and the friend's call close by themselves.
    dialog->setTime(CoolDown::told(seconds), nullptr, /*closeOnTimeOut=*/!ballot.outstaysItsTime);
    dialog->setTouchUnable();
}

/// The last one's time may have run out unanswered.
void takeAwayFormer(const Ballot& ballot) {
    const YQPopUpShow* const dialogs = YQPopUpShow::getInstance();
    YQPopComponent* const former = dialogs ? dialogs->getPopUIByEvent(ballot.event) : nullptr;
    // One that is still running is left alone; only an expired dialog is taken away.
    if (!former || !former->isTimeOver()) return;
    former->closeForGood();
}

void tellOutcome(NetDataPackage& package) { warn(markup(package.popString())); }

template <const Ballot& Which>
void onBallot(GameWorld&, NetDataPackage& package) {
    // The order on the wire is subject, seconds, text. The kick vote has another order and two
    // ids, and so a handler of its own.
    u32 subject = 0, seconds = 0;
    ServerText text;
    readFields(&package, subject, seconds, text);
    if (!package.failed()) putToVote(Which, text, subject, seconds);
}

void onEntryVote(GameWorld& world, NetDataPackage& package) {
    // Only the entry ballot outstays its time, so only here can an expired dialog still be open
    // when the next question comes.
    takeAwayFormer(kEntryBallot);
    onBallot<kEntryBallot>(world, package);
}

void onKickVote(GameWorld&, NetDataPackage& package) {
    u32 accuser = 0, accused = 0, seconds = 0;
    ServerText text;
    readFields(&package, accuser, accused, text, seconds);
    // Neither the accuser nor the accused gets to vote; the others see the question.
    if (package.failed() || accuser == ownRoleId() || accused == ownRoleId()) return;
    // The kick vote passes 0 as its subject, so neither of the two ids is kept with the dialog.
    putToVote(kKickBallot, text, 0, seconds);
}

// Tells the outcome and then closes the ballot's questions by their event alone, whatever subject
// they were about.
template <const Ballot& Which>
void onVoteOver(GameWorld&, NetDataPackage& package) {
    tellOutcome(package);
    closeQuestions(Which.event);
}

// The body isn't read: the sentence is a fixed one.
void onKickAnswered(GameWorld&, NetDataPackage&) { warn(kPlayerIsKickedOut); }

// Unlike onVoteOver this closes no question; a friend's call goes by its answer or its time.
void onCallAnswered(GameWorld&, NetDataPackage& package) { tellOutcome(package); }

const WorldMessages kVoteMessages{
    {0x4303, onEntryVote},
    {kEntryVoteAnswered, onVoteOver<kEntryBallot>},
    {0x430E, onKickAnswered},
    {0x430F, onKickVote},
    {0x4311, onVoteOver<kKickBallot>},
    {0x4314, onBallot<kFriendsCall>},
    {0x4316, onCallAnswered},
};

}  // namespace
