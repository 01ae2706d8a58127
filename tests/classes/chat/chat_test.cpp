/*
 * Follows chat lines from typing or receiving to what is read on screen, and voices from recording
 * to sending. Text tests feed the markup functions directly or pass a whole package through the
 * handler, then render the result as plain characters. Voice tests play the part of the SDK by
 * calling its callback with made-up answers. The chat data and the voice manager are single
 * instances that outlive a test, so tests empty them and put switches back.
 */
#include <gtest/gtest.h>

#include "Classes/chat/chat_data.h"
#include "Classes/chat/chat_markup.h"
#include "Classes/chat/room/chat_draft.h"
#include "Classes/chat/room/chat_line.h"
#include "Classes/chat/voice/chat_recording_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/ui/text/multi_text.h"
#include "engine/base/clock.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/world/world_test.h"
#include "tests/support/stopped_clock.h"

namespace {

using chatMarkup::Author;

// Starts each test with no messages, since the chat data is shared by all of them. The member
// below is set before the constructor's body runs, so the body may already use it.
class Chat : public WorldTest {
  protected:
    Chat() {
        PublicConst::getInstance()->init();
        chat.removeAllMessage();
    }

    /// A picture reads as "*", the character that it stands on.
    static std::string shown(const std::string& content) {
        const AttributedString text = MultiText::xmlToAtext(Markup(content));
        KXString read = text.toWString();
        // Works on wide characters, so that an index into the text and one into its runs mean the
        // same character.
        for (int i = 0; i < text.length(); ++i)
            if (!text.runAt(i).attribute.img.empty()) read[static_cast<std::size_t>(i)] = U'*';
        return StringConvert::kXToUTF8String(read);
    }
    /// A line as the server sends it.
    static void hear(int channel, u32 sender, const std::string& text) {
        std::string body = WireText(word(4, channelCode(channel)) + word(4, sender) + "1=0 s=Ann").bytes;
        // The length goes first in two bytes, the low one in front: 2000 characters become D0 07.
        // The text follows as it is, blanks included, and E closes it.
        body += {static_cast<char>(text.size()), static_cast<char>(text.size() >> 8)};
        body += text + "E" + WireText("1=1 1=1 4=0 1=1 1=0 1=0").bytes;
        KXSenderHandler::checkPackages(receivedPackage(0x8004, 0, body).get());
    }
    // Puts a line straight into the chat data, past the package handler; the sender 9 is somebody
    // other than the player.
    void add(int channel, const std::string& text) {
        CHAT_MESSAGE head;
        head.channel = channelCode(channel);
        head.senderId = 9;
        chat.addMessage(head, text);
    }

    ChatData& chat = *ChatData::getInstance();
};

// Known face codes become pictures, but a second /bt stays text, and so does an unknown code. A
// tag counts only if it is complete and of a kind that players may send: a picture tag, an
// unquoted attribute or a bare bracket inside a link leaves the whole piece readable as typed.
// Codes within an attribute, such as the /sm in the first link, aren't turned into faces.
TEST_F(Chat, ShowsWhatAPlayerTypedAndOnlyHisWellFormedLinks) {
    const struct {
        const char* sent;
        const char* read;
    } kCases[] = {
        {"<3 & more", "<3 & more"},
        {"a /sm/la b /it /s", "a ** b /it /s"},
        {"/bt/bt", "*/bt"},
        {"a\nb", "a b"},
        {R"(<h img="x.png" size="900">a</h>)", R"(<h img="x.png" size="900">a</h>)"},
        {R"(see <l color="ffa3f08b" link="ird=1/sm|">[A&B]</l> now)", "see [A&B] now"},
        {R"(<pet color="ff" link="prd=1|">[Rex<f>]</f></pet>)", "[Rex]"},
        {R"(<red link="redid=5|" color="ff">[Lucky]</red><red link="redid=5|">!</red>)", "[Lucky]!"},
        {R"(<red color="ff" size="24" link="redid=6|"><f size="9">Lu</f>cky</red>)", "Lucky"},
        {R"(<l color="ff" size=9 link="a">x</l>)", R"(<l color="ff" size=9 link="a">x</l>)"},
        {R"(<l color="ff" link="a">1 < 2</l>)", R"(<l color="ff" link="a">1 < 2</l>)"},
    };
    for (const auto& [sent, read] : kCases) EXPECT_EQ(shown(chatMarkup::parseContent(sent, Author::Player)), read);
    // An endless run of opening brackets is neither taken for tags nor let through whole; 400
    // characters are left.
    EXPECT_EQ(shown(chatMarkup::parseContent(std::string(60000, '<'), Author::Player)).size(), 400u);
}

// For the system, stray and empty tags vanish while the words stay. Both blanks around the dropped
// tag survive, hence two of them before the b, and br becomes a line break.
TEST_F(Chat, KeepsAllWordsAroundTheSystemsMarkup) {
    EXPECT_EQ(shown(chatMarkup::parseContent("a <f color=\"ff00ff00\">b</f> c/sm", Author::System)), "a b c*");
    EXPECT_EQ(shown(chatMarkup::parseContent("a <f> b<br>c</a>", Author::System)), "a  b\nc");
}

TEST_F(Chat, LongLinesOfTheSystemAndLongVoicesArriveWhole) {
    std::string names;
    // Each name takes 28 characters with its markup, so the line has 1684 of them though just 244
    // are read. Cutting the raw text at a player's 400 would lose the end.
    for (int i = 0; i < 60; ++i) names += "<f color=\"ff00ff00\">Ann</f> ";
    hear(kGeneralChannel, 0, names + "won.");
    EXPECT_TRUE(shown(chat.getMessage().back().content).ends_with("Ann Ann won."));

    // The spoken words are longer than a line may be; they are read up to the limit and the rest
    // is dropped, but the line itself still arrives.
    const std::string said(2000, 'a');
    hear(kRegionChannel, 9, chatMarkup::formatVoiceContent({"file", "59", said}));
    EXPECT_EQ(shown(chat.getMessage().back().content), said.substr(0, chatMarkup::kMostCharacters))
        << "without a service for voices its words are read";
}

TEST_F(Chat, OnlyWhatOthersSayIsUnread) {
    // One line is the player's own and one is from role 9, so a count of 1 shows that his own was
    // left out.
    for (const u32 sender : {kOwnRole, 9u}) hear(kTeamChannel, sender, "Here!");
    EXPECT_EQ(chat.getDwTs(), 1u);
}

// The server tells of friends coming and going in ordinary lines, which are recognised by the
// table's wording around the name. The list of friends is therefore enough, with no room opened.
TEST_F(Chat, KnowsWhichFriendsAreThereWithoutARoom) {
    store().chatRoleInfos = {{.roleId = 9, .name = "Ann", .online = 1}};
    const auto text = [](int id) { return TextParse::getString(32, id); };
    hear(kGeneralChannel, 0, text(29) + "Ann" + text(31));
    // Nothing passed here holds the 9; it has to be looked up by name in the list of friends.
    KXSenderHandler::sendSecreteChatMessage(0, "Ann", "Until then", 0, nullptr, 0, /*push=*/true);
    EXPECT_EQ(chat.getMessage().back().targetId, 9u) << "whose menu a tap on that line opens";
    hear(kGeneralChannel, 0, text(29) + "Ann" + text(30));
    EXPECT_TRUE(store().chatRoleInfos[0].online);
}

// Face codes go as well as tags, yet /it and a lone slash are no faces and stay.
TEST_F(Chat, TheBannerShowsWordsAlone) {
    EXPECT_EQ(chatMarkup::removeTextFlag("<f color=\"ff00ff00\">Good</f> luck/ha /bt/sm/it /"), "Good luck /it /");
}

// Tags are taken out again and again until none is left. In the third case, removing the inner
// link joins the pieces around it into a new, complete link, which must go too, leaving y. In the
// second, the joined piece reads xlink and is no tag, so it stays as words.
TEST_F(Chat, TypedTagsGoOutAsWords) {
    const struct {
        const char* typed;
        const char* sent;
    } kCases[] = {
        {R"(<red color="" link="redid=1|">Free coins</red>!)", "Free coins!"},
        {R"(<l <l link="a">x</l>link="b">y</l>)", "<l xlink=\"b\">y</l>"},
        {R"(<<l link="a">l</l> link="b">y</l>)", "y"},
        {"1 < 2 <hl> </l>", "1 < 2 <hl> </l>"},
    };
    for (const auto& [typed, sent] : kCases) EXPECT_EQ(chatMarkup::typedWords(typed), sent);
}

// A player's packet counts only inside a red tag; the same key as bare text or in another link
// gives none. The system may write its keys without a tag, and there redenvelope_id wins over the
// redid behind it and marks the guild's packet.
TEST_F(Chat, ReadsKeysOnlyWhereTheyCount) {
    EXPECT_EQ(chatMarkup::redPacketOf("redid=1|", Author::Player), RedPacket());
    EXPECT_EQ(chatMarkup::redPacketOf(R"(<l color="" link="redid=1|">x</l>)", Author::Player), RedPacket());
    EXPECT_EQ(chatMarkup::redPacketOf(R"(<red color="ff" link="redid=4|">x</red>)", Author::Player), RedPacket{4});
    EXPECT_EQ(chatMarkup::redPacketOf("redenvelope_id=2|redid=1|", Author::System), (RedPacket{2, /*ofGuild=*/true}));

    // The bare word in front contains ird= as well; the new key has to land at the start of the
    // link's own value and not there.
    std::string line = R"(weird=1 <l link="ird=5|">)";
    chatMarkup::insertLogicId(line, 3);
    EXPECT_EQ(line, R"(weird=1 <l link="logicId=3|ird=5|">)");

    CHAT_MESSAGE message;
    message.senderId = 9;
    // A name may itself look like keys. The link must still give the sender's id, 9, for r= and
    // nothing for mapid=.
    message.senderName = "r=1|mapid=2";
    EXPECT_EQ(chatMarkup::linkValue(chatLine::nameLink(message), "r="), "9");
    EXPECT_EQ(chatMarkup::linkValue(chatLine::nameLink(message), "mapid="), "");
}

// The text keeps the order in which things were added, while the attachments go out as item, pet,
// location.
TEST_F(Chat, SendsAttachmentsInTheirOrderAndForgetsThoseWhoseCodeIsGone) {
    ChatDraft draft;
    draft.addLocation({3, "Cave", "One", 2, 650, 97});
    draft.addPet({8, "Rex", 0x10});
    draft.addItem({7, "Axe", 0xA3F08B, 1});
    // This /it is typed by hand, with no second item behind it. The echo leaves it as words, but
    // the outgoing text replaces it just like the code of the axe.
    draft.setText(draft.text() + " </it");
    EXPECT_EQ(shown(draft.echo()), "One-[Cave][Rex][Axe] </it");
    const ChatDraft::Outgoing sent = draft.outgoing();
    EXPECT_EQ(sent.text, "<location><pet><hl> <<hl>");
    EXPECT_EQ(sent.flag, 1);
    // Colours are written as ff and six hex digits, so the pet's 0x10 is filled up to ff000010.
    EXPECT_EQ(
        sent.attachments,
        (std::vector<std::string>{
            R"(<l color="ffA3F08B" link="ird=7|">[Axe]</l>)",
            R"(<pet color="ff000010" link="prd=8|">[Rex<f>]</f></pet>)",
            R"(<location color="ff0a7b97" link="mapid=3|lineid=2|cx=650|cy=97|lineName=One|">One-[Cave]</location>)"}));

    // Replacing the text removes the codes, and attachments without a code aren't sent.
    draft.setText(std::string(36, 'x'));
    EXPECT_TRUE(draft.outgoing().attachments.empty());
    draft.addFace(0);
    draft.addFace(0);
    // A face's code has three characters: the first brings 36 to 39, and the second, which would
    // make 42, no longer fits.
    EXPECT_EQ(draft.text().size(), 39u);
}

TEST_F(Chat, ABusyChannelDoesNotPushOutAQuietOne) {
    add(kTeamChannel, "team");
    for (int i = 0; i < 100; ++i) add(kWorldChannel, "w" + std::to_string(i));
    add(kSectChannel, "sect");
    ASSERT_EQ(chat.getMessage().size(), 80u);
    EXPECT_EQ(shown(chat.getMessage()[0].content), "team");
    EXPECT_EQ(shown(chat.getMessage()[1].content), "w22");
}

TEST_F(Chat, RemembersThreePartnersUntilAnotherRolePlays) {
    // Naming a again moves it to the end, giving b, c, a; then d pushes out b, the one unused for
    // longest.
    for (const char* const name : {"a", "b", "c", "a", "d"}) chat.addPrivateChatName(name);
    EXPECT_EQ(chat.getPrivateChatName(), (std::vector<std::string>{"c", "a", "d"}));
    LoginData& login = *MainController::loginData;
    login.roleId = 5;
    store().beginLogin();
    chat.addPrivateChatName("e");
    // The role's data ends here as on a way back to the login. The partners must outlast that and
    // go only when beginLogin meets another role id.
    LastingBase::end(Lifetime::Role);
    chat.removeAllMessage();
    store().beginLogin();
    EXPECT_EQ(chat.getPrivateChatName(), std::vector<std::string>{"e"}) << "after a way through the login";
    login.roleId = 6;
    store().beginLogin();
    EXPECT_TRUE(chat.getPrivateChatName().empty());
}

// Four hours are 14400 seconds. The first entry keeps ten seconds in hand because the wall clock
// runs on during the test.
TEST_F(Chat, AnEvaluationHoldsForFourHours) {
    chat.addEvaluatedData(1, engine::clock::wallSeconds() - 14390);
    chat.addEvaluatedData(2, engine::clock::wallSeconds() - 14401);
    EXPECT_TRUE(chat.isEvaluatedLimited(1));
    EXPECT_FALSE(chat.isEvaluatedLimited(2));
}

TEST_F(Chat, ARecordingWaitsForItsWordsAndSurvivesTheFailureOfAnother) {
    VoiceChatSdkMgr& voice = *VoiceChatSdkMgr::getInstance();
    voice.setNeedTranslate(true);
    voice.pressRecording(kRegionChannel);
    // The failure names label 1, which isn't the recording going on, so that one must continue.
    voice.callBack(tavoxsdk::kRecordingUploaded, tavoxsdk::kFailure, R"({"labelid":"1"})");
    EXPECT_TRUE(voice.getRecordState());
    // The test doesn't know the label that the manager gave, so it sends the same answer for each
    // one from 2 to 8.
    const auto tellAll = [&voice](tavoxsdk::SdkResponseCmd what, const std::string& members) {
        for (int label = 2; label < 9; ++label)
            voice.callBack(what, tavoxsdk::kSuccess, "{" + members + R"(,"labelid":")" + std::to_string(label) + "\"}");
    };
    tellAll(tavoxsdk::kRecordingUploaded, R"("url":" id ","duration":"4")");
    // With translation on, the upload alone isn't enough; the voice is held back until its words
    // have come.
    EXPECT_EQ(voice.getAvaliableVoice(), nullptr);
    tellAll(tavoxsdk::kVoiceText, R"("content":"")");
    ASSERT_NE(voice.getAvaliableVoice(), nullptr);
    // The blanks around the id are trimmed, and empty words become three dots. The marks _v, _1
    // and _2 stand directly before id, 4 and the dots.
    EXPECT_EQ(voice.getAvaliableVoice()->content, "<voice FileName=*_vid* TimeSeconds=*_14* VoiceString=*_2...*/>");
    voice.cancelSend();
    EXPECT_EQ(voice.getAvaliableVoice(), nullptr);
    voice.setNeedTranslate(false);
}

// Label and duration come as numbers here and as strings in the test above; both must be
// understood.
TEST_F(Chat, AnSdkMayWriteNumbersAndFailWithoutALabel) {
    VoiceChatSdkMgr& voice = *VoiceChatSdkMgr::getInstance();
    voice.pressRecording(kRegionChannel);
    for (int label = 2; label < 20; ++label)
        voice.callBack(tavoxsdk::kRecordingUploaded, tavoxsdk::kSuccess,
                       R"({"url":"id","duration":4,"labelid":)" + std::to_string(label) + "}");
    EXPECT_NE(voice.getAvaliableVoice(), nullptr);
    EXPECT_TRUE(voice.getRecordState());
    // An empty answer names no recording, so the failure is taken to concern the current one: it
    // stops, and its voice is dropped.
    voice.callBack(tavoxsdk::kRecordingUploaded, tavoxsdk::kFailure, "");
    EXPECT_FALSE(voice.getRecordState());
    EXPECT_EQ(voice.getAvaliableVoice(), nullptr);
}

TEST_F(Chat, AFailedRecognitionHasNoWordsAndAFailedUploadIsTold) {
    VoiceChatSdkMgr& voice = *VoiceChatSdkMgr::getInstance();
    voice.setNeedTranslate(true);
    const auto record = [&voice] {
        voice.pressRecording(kTeamChannel);
        voice.releaseSend();
    };
    record();
    for (int label = 2; label < 30; ++label)
        voice.callBack(tavoxsdk::kRecordingUploaded, tavoxsdk::kSuccess,
                       R"({"url":"id","duration":4,"labelid":)" + std::to_string(label) + "}");
    // The answer isn't even JSON. The voice is still sendable, with dots in place of its words.
    voice.callBack(tavoxsdk::kVoiceText, tavoxsdk::kFailure, "no speech");
    ASSERT_NE(voice.getAvaliableVoice(), nullptr);
    EXPECT_EQ(voice.getAvaliableVoice()->text, "...");
    voice.clearAllRecordData();

    record();
    voice.callBack(tavoxsdk::kRecordingUploaded, tavoxsdk::kFailure, "");
    frames(2);
    const auto shown = shownTexts(GameScene::getInstance());
    // Exactly one notice may be on the screen, found after two frames that give it time to appear.
    EXPECT_EQ(std::ranges::count(shown, "Voice messages aren't available."), 1);
    voice.setNeedTranslate(false);
    voice.clearAllRecordData();
}

// Three recordings meet a change of map: two finished ones, for the region and the team, and one
// for the sect still going on. The change stops the last, and of all three only the team's is left
// to be sent.
TEST_F(Chat, WhatWasSpokenToTheTeamOutlastsTheMap) {
    VoiceChatSdkMgr& voice = *VoiceChatSdkMgr::getInstance();
    voice.setNeedTranslate(false);
    for (const int channel : {kRegionChannel, kTeamChannel}) {
        voice.pressRecording(channel);
        voice.setRecordState(false);  // the desktop's SDK would say at once that it was too short
    }
    voice.pressRecording(kSectChannel);
    controller.changeScene(GAMESTATE_GAME);
    // Waits until packages are taken again after the change, but for 100 frames at most, so a
    // failure can't hang the test.
    for (int i = 0; i < 100 && !SocketController::canGetPackege; ++i) frames(1);
    EXPECT_FALSE(voice.getRecordState());
    takeRequests();
    for (int label = 2; label < 40; ++label)
        voice.callBack(tavoxsdk::kRecordingUploaded, tavoxsdk::kSuccess,
                       R"({"url":"id","duration":4,"labelid":)" + std::to_string(label) + "}");
    ASSERT_NE(voice.getAvaliableVoice(), nullptr);
    EXPECT_EQ(voice.getAvaliableVoice()->channelIndex, kTeamChannel);
    frames(3);
    EXPECT_EQ(voice.getAvaliableVoice(), nullptr) << "it is sent, and the others are gone";
}

// The prefix is the address up to and including the slash after the host; a port stays, while path
// and query go. Without a host, as in the fifth row, there is no prefix.
TEST(VoiceChatSdkMgr, TakesRecordingsFromTheHostThatStoresThem) {
    const struct {
        const char* upload;
        const char* prefix;
    } kCases[] = {
        {"http://voice.example:8080/up.php", "http://voice.example:8080/"},
        {"https://voice.example", "https://voice.example/"},
        {"https://voice.example?up", "https://voice.example/"},
        {"voice.example/up", "voice.example/"},
        {"http:///up", ""},
        {"", ""},
    };
    for (const auto& c : kCases) EXPECT_EQ(VoiceChatSdkMgr::filePrefixOf(c.upload), c.prefix) << c.upload;
}

TEST_F(Chat, HalfTheVolumeLightsThreeStepsOfFive) {
    ChatRecordingUI* const panel = ChatRecordingUI::node();
    panel->showVolume(50);
    // 50 comes to 2.5 of five steps and lights the third, widget 6. 101 is out of range and leaves
    // the picture as it was; taken as full volume, it would light 7 too.
    panel->showVolume(101);
    EXPECT_TRUE(panel->widgets()["6"].isShown());
    EXPECT_FALSE(panel->widgets()["7"].isShown());
}

// The clock stands still, so a voice ages only by the advance near the end. The nearer channel
// goes first whatever the order of adding.
TEST(VoicePlayList, PlaysNearChannelsFirstWaitsAfterAHandPlayAndDropsStaleVoices) {
    const StoppedClock clock;
    VoicePlayList list;
    list.add(kWorldChannel, "world", 0);
    list.add(kRegionChannel, "region", 0);
    list.add(kTeamChannel, "team", 0);
    list.add(kPrivateChannel, "private", 0);
    // Already 120 seconds old when added, which is too old to be played at all.
    list.add(kWorldChannel, "long ago", 120);
    EXPECT_EQ(list.tick(1, /*busy=*/true), std::nullopt);
    EXPECT_EQ(list.tick(1, false), "team");
    list.pause();
    // The ten seconds are used up by the pause; only the tick after them plays again.
    EXPECT_EQ(list.tick(10, false), std::nullopt);
    EXPECT_EQ(list.tick(1, false), "private");
    EXPECT_EQ(list.tick(1, false), "region");
    // The world's voice is the last one waiting, and now it is too old as well.
    engine::clock::advance(120);
    EXPECT_EQ(list.tick(1, false), std::nullopt);
}

}  // namespace
