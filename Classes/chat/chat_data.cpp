/*
 * Holds the chat's lines and passes everything about them between the server, the voice manager
 * and the widgets. A received line or an echoed whisper is parsed, numbered, given to the
 * listeners and only then stored, with the oldest lines making room. The lists of like buttons and
 * voice bubbles point to widgets, which are found by the line's local id or by its sender. The
 * object is also the voice manager's delegate for as long as it lives, and playList must be called
 * regularly for queued voices to be heard.
 */
#include "Classes/chat/chat_data.h"

#include <algorithm>

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/chat/chat_codes.h"
#include "Classes/chat/chat_markup.h"
#include "Classes/chat/panels/channel_setting.h"
#include "Classes/chat/room/chat_evaluate.h"
#include "Classes/chat/room/chat_rooms.h"
#include "Classes/chat/voice/record_voice_ui.h"
#include "Classes/chat/voice/voice_room_show.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/combat/defend_self_ai.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/guild/welfare/kx_legion_redpack.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/packet_age.h"
#include "Classes/net/records/player_name.h"
#include "Classes/net/records/social/secrete_response.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "engine/base/clock.h"

namespace {

// This is a share and not a hard limit: a channel may hold more than 10 lines as long as the store
// as a whole is within kTotalLimit.
constexpr std::ptrdiff_t kChannelLimit = 10;
constexpr std::size_t kTotalLimit = kChannelLimit * kChannelCount;
constexpr std::size_t kMostPartners = 3;
// A file id of up to 5 characters is not queued for playing by itself.
constexpr std::size_t kLongestUnplayedId = 5;
constexpr s64 kEvaluationLimitSeconds = 4 * 3600;
constexpr int kPrivateMessageSound = 205;

constexpr TextId kFriendNewsBegin{32, 29};
constexpr TextId kFriendIsOnline{32, 30};
constexpr TextId kFriendIsOffline{32, 31};
constexpr TextId kWaitMinutes{6, 351};

// The texts of the results from 1 on.
constexpr int kRefusalTable = 6;
// Result 1 takes the first entry, so result 3 gives text 15. Zero means success and must be sorted
// out before.
constexpr int kPrivateRefusals[] = {13, 14, 15, 16, 17, 18};
constexpr int kChannelRefusals[] = {72, 73, 8, 9, 10, 11, 12};

chatMarkup::Author authorOf(const CHAT_MESSAGE& message) {
    // A whisper of one's own counts as a player's even if its sender id is 0.
    return message.senderId == 0 && !message.ownPrivate ? chatMarkup::Author::System : chatMarkup::Author::Player;
}

int channelOf(const CHAT_MESSAGE& message) { return getChannelIndex(message.channel); }

Text unknownChatError(int result) { return markup("chat error code:{0%d}", result); }

Text privateRefusal(int result) {
    if (result > std::ssize(kPrivateRefusals)) return unknownChatError(result);
    return TextId{kRefusalTable, kPrivateRefusals[result - 1]};
}

// Results 1 to 7 have fixed texts, 8 brings its own words, and 11 tells how long to wait, though
// only in the reply to a channel line. The rest show their bare number.
Text channelRefusal(NetDataPackage* reply) {
    constexpr int kOwnWords = 8, kCoolingDown = 11;
    const int result = reply->getResult();
    if (result < kOwnWords) return TextId{kRefusalTable, kChannelRefusals[result - 1]};
    if (result == kOwnWords) return markup(reply->popString());
    if (result != kCoolingDown || reply->getType() != kChannelSent) return unknownChatError(result);
    // The seconds lie behind a text that is not needed here, which has to be read to reach them.
    reply->popString();
    // Rounds up to whole minutes: 60 seconds give 1 and 61 give 2. The sum is made in 64 bits so
    // that a very large number of seconds cannot wrap around.
    return kWaitMinutes(static_cast<int>((s64{reply->popU32()} + 59) / 60));
}

/// The system tells in words when a friend comes or goes.
void updateUserDataOnlion(std::string_view text) {
    const std::string begin = kFriendNewsBegin.str();
    if (!text.starts_with(begin)) return;
    text.remove_prefix(begin.size());
    for (const bool online : {true, false}) {
        const std::string end = (online ? kFriendIsOnline : kFriendIsOffline).str();
        if (!text.ends_with(end)) continue;
        auto& friends = store().chatRoleInfos;
        // With the beginning and the ending cut off, what remains is the friend's name. A name
        // that is not in the list changes nothing.
        const std::string_view name = text.substr(0, text.size() - end.size());
        const auto named =
            std::ranges::find_if(friends, [name](const ROLE_INFO_Simple& each) { return each.name == name; });
        if (named != friends.end()) named->online = online;
    }
}

/// Once for each sender, or two who hunt would answer each other without end.
void answerWhileHunting(const CHAT_MESSAGE& message) {
    if (authorOf(message) == chatMarkup::Author::System) return;
    AutoFight* const hunt = store().getAutoFightkAI();
    const DefendSelfAI* const settings = store().getProtectionAI();
    if (!hunt || !settings || !settings->getChatFunction() || settings->getChatInfo().empty()) return;
    // Asked last, when it is certain that there is a text to send, because this call is what
    // limits the answers to one for each sender.
    if (!hunt->takeChatReply(message.senderId)) return;
    const std::string& replyText = settings->getChatInfo();
    KXSenderHandler::sendSecreteChatMessage(message.senderId, message.senderName, replyText, 0, nullptr, 0,
                                            /*push=*/false);
}

/// What a player says has his name in front there too, and never passes for a notice of the system.
void postOnBanner(const CHAT_MESSAGE& message, const std::string& text) {
    const RedPacket redPacket = chatMarkup::redPacketOf(text, authorOf(message));
    // Lines of the other channels reach the banner only if they carry a red packet.
    if (getChannelIndex(message.channel) != kGeneralChannel && !redPacket) return;
    const GameScene* const scene = GameScene::getInstance();
    GameMenu* const menu = scene ? scene->getGameMenu() : nullptr;
    if (!menu) return;
    const bool ofPlayer = authorOf(message) == chatMarkup::Author::Player;
    const std::string words = (ofPlayer ? message.senderName + ": " : "") + chatMarkup::removeTextFlag(text);
    menu->postMessage(oneLine(words, chatMarkup::kMostCharacters), redPacket, ofPlayer);
}

}  // namespace

// Id 0 belongs to the system and is ruled out first; system lines would otherwise pass for the
// player's own whenever ownRoleId() gives 0.
bool CHAT_MESSAGE::isOwn() const { return senderId != 0 && senderId == ownRoleId(); }

ChatData::ChatData()
    : subscription_(this, {kChatLine, kPrivateSent, kChannelSent, kChatLimit, kLineEvaluated, kChatLines,
                           KXLegionRedpack::kRobbed}) {
    autoPlay.fill(true);
    VoiceChatSdkMgr::getInstance()->setDelegate(this);
}

// The manager would otherwise keep a pointer to a deleted delegate.
ChatData::~ChatData() { VoiceChatSdkMgr::getInstance()->setDelegate(nullptr); }

ChatData* ChatData::getInstance() {
    if (!instance_) {
        // The pointer is set before the voice settings are loaded, so a call to getInstance from
        // there would find this object and not make a second one.
        instance_ = new ChatData;
        ChannelSetting::loadVoiceConfig();
    }
    return instance_;
}

void ChatData::release() { delete std::exchange(instance_, nullptr); }

// ---- From the server ----

void ChatData::onReceived(NetDataPackage* package) {
    const bool refusal = package->getResult() != 0;
    switch (package->getType()) {
        case kChatLine:
            return readLine(package);
        case kChatLines:
            // A package that ends early stops the loop, however many lines its count promised.
            for (u32 left = package->popU32(); left > 0 && !package->failed(); --left) readLine(package);
            return;
        case kPrivateSent:
            return refusal ? warn(privateRefusal(package->getResult())) : readEcho(package);
        case kChannelSent:
        case kChatLimit:
            // Success needs no word to the player, so these two replies matter only when they
            // refuse.
            if (refusal) warn(channelRefusal(package));
            return;
        case kLineEvaluated:
            return readEvaluation(package);
        case KXLegionRedpack::kRobbed:
            return warnOf(package);
    }
}

void ChatData::readLine(NetDataPackage* package) {
    CHAT_MESSAGE head;
    PacketText received;
    u8 unused = 0, badge = 0;
    s32 logicId = 0;
    bool hasPlace = false;
    // The fields must be read in exactly this order, the unused ones too, since each starts where
    // the one before it ends.
    readFields(package, head.channel, head.senderId, unused, head.senderName, received, head.nation, head.server,
               logicId, head.gender, badge, hasPlace);
    if (hasPlace) {  // the line's own link has it too
        // The values are dropped, but they must be read: in a package of several lines the next
        // one begins right after them.
        u32 map = 0;
        std::array<u16, 2> tile{};
        std::array<ServerText, 2> names;
        readFields(package, map, tile, names);
    }
    if (package->failed()) return;
    head.badge = badge != 0;

    std::string text = received.bytes();
    const int channel = getChannelIndex(head.channel);
    // Needs the text as it was received, before the id is put in, because it compares the very
    // beginning and end of it.
    if (head.senderId == 0) updateUserDataOnlion(text);
    chatMarkup::insertLogicId(text, logicId);
    if (!head.isOwn()) countUnread(channel);
    // Passes a copy, so head is still whole for the answer and the banner below. The copy's local
    // id and parsed content do not come back, which is why the banner gets the text separately.
    addMessage(head, text);
    if (channel == kPrivateChannel) {
        GameSoundSystem::getInstance()->playUIEffect(kPrivateMessageSound);
        answerWhileHunting(head);
    }
    postOnBanner(head, text);
}

// Only team, private and sect lines are counted; lines of the other channels leave no trace here.
void ChatData::countUnread(int channel) {
    if (channel == kTeamChannel) ++dwTs_;
    if (channel == kPrivateChannel) ++slTs_;
    if (channel == kSectChannel) ++zmTs_;
}

// The player's own whisper enters the chat through this echo, so one that was refused never
// appears as sent.
void ChatData::readEcho(NetDataPackage* package) {
    SecreteResponse echo;
    echo.read(package);
    if (package->failed()) return;
    std::string text = echo.content.bytes();
    chatMarkup::insertLogicId(text, echo.logicId);
    addPrivateChatName(echo.name);
    addSendSecreteMessage(echo.rid, echo.name, text, echo.nation);
}

void ChatData::readEvaluation(NetDataPackage* package) {
    u64 localId = 0;
    s8 evaluation = 0;
    readFields(package, localId, evaluation);
    if (!package->failed()) setMessageEvaluated(localId, evaluation);
}

// ---- Messages ----

void ChatData::setChatListener(ChatListener* listener) {
    // Taken out first, so that a listener set twice is told of each line once.
    delChatListener(listener);
    chatListeners_.push_back(listener);
}

// Completes the line and hands it on. Words that carry a voice tag become a voice line only if the
// voice service knows the file; if not, just the words within the tag are shown as plain content.
// The name is left out only for system lines in the general channel. Listeners run before the line
// is stored, so looking up its local id from within newMessage finds nothing yet.
void ChatData::addMessage(CHAT_MESSAGE head, const std::string& text) {
    CHAT_MESSAGE& message = head;
    message.localId = ++nextLocalId_;
    message.showName = message.senderId != 0 || getChannelIndex(message.channel) != kGeneralChannel;
    const std::optional<chatMarkup::VoiceTag> voice = chatMarkup::parseVoiceChatContent(text);
    const std::string words = chatMarkup::parseContent(voice ? voice->text : text, authorOf(message));
    if (voice && VoiceChatSdkMgr::getInstance()->isRecordingOfService(voice->file)) {
        message.voiceFile = voice->file;
        message.voiceSeconds = voice->seconds;
        message.voiceText = words;
    } else {
        message.content = words;
    }
    // Goes through a copy because a listener may add or remove listeners while it is told. The
    // check against the live list skips one that an earlier listener has just removed and that may
    // no longer exist.
    for (ChatListener* const listener : std::vector(chatListeners_))
        if (std::ranges::count(chatListeners_, listener) > 0) listener->newMessage(message);
    addMessageData(std::move(message));
}

void ChatData::addSendSecreteMessage(u32 targetId, const std::string& targetName, const std::string& text, u8 nation) {
    const User* const hero = running::hero();
    CHAT_MESSAGE head;
    head.channel = channelCode(kPrivateChannel);
    head.senderId = ownRoleId();
    // For an own whisper this field holds the partner's name, while senderId is the player's.
    // ownPrivate tells the two cases apart.
    head.senderName = targetName;
    head.targetId = targetId;
    head.ownPrivate = true;
    head.nation = nation;
    head.gender = hero ? hero->getGender() : 0;
    addMessage(std::move(head), text);
}

void ChatData::addMessageData(CHAT_MESSAGE message) {
    const int channel = getChannelIndex(message.channel);
    // Must come before the move below, which may leave the file id empty.
    if (message.voiceFile.size() > kLongestUnplayedId && !message.isOwn())
        addVoicePlayItem(message.channel, message.voiceFile);
    messages_.push_back(std::move(message));
    // One line was added, so giving up one is enough to be within the limit again.
    if (messages_.size() > kTotalLimit) makeRoomAfter(channel);
}

/// A channel with more than its share gives up its oldest line; when the store overflows there always is one.
void ChatData::makeRoomAfter(int channel) {
    const auto isOverFull = [&](int index) { return std::ranges::count(messages_, index, channelOf) > kChannelLimit; };
    for (int other = 0; !isOverFull(channel); ++other) channel = other;
    removeMessage(channel);
}

bool ChatData::removeMessage(int channel) {
    // Lines are stored in order of arrival, so the first match is the oldest.
    const auto oldest = std::ranges::find(messages_, channel, channelOf);
    if (oldest == messages_.end()) return false;
    messages_.erase(oldest);
    return true;
}

void ChatData::removeAllMessage() {
    messages_.clear();
    // The unread lines are gone, so their counts must not outlive them.
    dwTs_ = slTs_ = zmTs_ = 0;
}

// The pointer is for use at once: adding or removing lines can make it invalid. It is null when
// the line has already made room for others.
CHAT_MESSAGE* ChatData::stored(u64 localId) {
    const auto found = std::ranges::find(messages_, localId, &CHAT_MESSAGE::localId);
    return found == messages_.end() ? nullptr : &*found;
}

// Keeps the latest partners with the newest last. After A, B, C, another whisper to A gives B, C,
// A, while one to D gives B, C, D.
void ChatData::addPrivateChatName(const std::string& name) {
    std::vector<std::string>& names = privateChatNames_;
    std::erase(names, name);
    names.push_back(name);
    if (names.size() > kMostPartners) names.erase(names.begin());
}

// ---- Likes and dislikes ----

ChatEvaluate* ChatData::evaluateOf(u64 localId) const {
    const auto found = std::ranges::find(chatEvaluates_, localId, &ChatEvaluate::getLocalId);
    return found == chatEvaluates_.end() ? nullptr : *found;
}

// The stored line and the widget are updated apart, as either may be missing: the line may have
// been dropped, or may not be on display.
void ChatData::setMessageEvaluated(u64 localId, int evaluation) {
    if (CHAT_MESSAGE* const message = stored(localId)) message->evaluated = evaluation;
    setEvaluated(evaluation, localId);
}

void ChatData::setEvaluated(int evaluation, u64 localId) {
    if (ChatEvaluate* const widget = evaluateOf(localId)) widget->setEvaluated(evaluation);
}

void ChatData::addEvaluatedData(u32 senderId, s64 time) {
    // An entry that is already there keeps its first time, so a repeated call does not prolong the
    // limit. A time of 0 stands for now.
    evaluatedTimes_.try_emplace(senderId, time != 0 ? time : engine::clock::wallSeconds());
    setEvaluateVisableBySendId(senderId, false);
}

bool ChatData::isEvaluatedLimited(u32 senderId) {
    const auto entry = evaluatedTimes_.find(senderId);
    if (entry == evaluatedTimes_.end()) return false;
    // The limit is 14400 seconds and includes the last one: at 14400 the sender is still limited,
    // at 14401 he is not. Old entries are cleared only here, when somebody asks for them.
    if (engine::clock::wallSeconds() - entry->second <= kEvaluationLimitSeconds) return true;
    evaluatedTimes_.erase(entry);
    return false;
}

// Gives 0 when no widget shows the line, even if the line itself is stored.
u32 ChatData::getSendIdByLocalId(u64 localId) const {
    const ChatEvaluate* const widget = evaluateOf(localId);
    return widget ? widget->getSendId() : 0;
}

void ChatData::setEvaluateVisableBySendId(u32 senderId, bool visible) {
    for (ChatEvaluate* const widget : chatEvaluates_)
        if (widget->getSendId() == senderId) widget->setEvaluatedVisable(visible);
}

// ---- Voices ----

VoiceRoomShow* ChatData::playingBubble() const {
    const auto found = std::ranges::find_if(voiceShows_, &VoiceRoomShow::getIsPlaying);
    return found == voiceShows_.end() ? nullptr : *found;
}

void ChatData::setMessageListened(u64 localId, bool listened) {
    if (CHAT_MESSAGE* const message = stored(localId)) message->listened = listened;
    // Bubbles are searched on their own, because one may still be on display after its line has
    // left the store.
    for (VoiceRoomShow* const bubble : voiceShows_)
        if (bubble->getLocalId() == localId) bubble->setListened();
}

// Ends the bubble that is playing before a new voice starts, so that the two do not both count as
// playing. This happens even if the voice service is not ready and nothing new is played.
void ChatData::voicePlay(const std::string& fileId) {
    voicePlayEnd();
    if (VoiceChatSdkMgr* const voice = VoiceChatSdkMgr::getInstance(); voice->getInitedState())
        voice->playVoice(fileId);
}

void ChatData::voicePlayEnd() {
    if (VoiceRoomShow* const bubble = playingBubble()) bubble->playEnd();
}

void ChatData::stopPlayVoice() { VoiceChatSdkMgr::getInstance()->stopPlay(); }

void ChatData::removeTextShow() {
    if (VoiceRoomShow* const bubble = playingBubble()) bubble->removeTextShow();
}

void ChatData::addVoicePlayItem(u32 code, const std::string& fileId) {
    const int channel = getChannelIndex(code);
    // The setting is asked when the voice arrives, so switching it on later does not queue the
    // earlier ones.
    if (autoPlay[static_cast<std::size_t>(channel)]) voicePlayList_.add(channel, fileId, PacketAge::seconds());
}

void ChatData::playList(float dt) {
    const VoiceChatSdkMgr& voice = *VoiceChatSdkMgr::getInstance();
    // The queue is told when a voice is playing or the player is recording, so that it can hold
    // back the next file. It returns one only when its turn has come.
    if (const auto file = voicePlayList_.tick(dt, voice.IsPlaying() || voice.getRecordState())) voicePlay(*file);
}

// ---- What the voice manager tells ----

void ChatData::setOnStartRecord() {
    VoiceChatSdkMgr::getInstance()->setRecordState(true);
    // The overlay is looked up without being created, here and in the calls below, so news from
    // the voice manager cannot open it.
    if (RecordVoiceUI* const overlay = RecordVoiceUI::getInstance(/*create=*/false)) overlay->setVolumeLevel(0);
}

void ChatData::setOnRecordOver() { VoiceChatSdkMgr::getInstance()->setRecordState(false); }

void ChatData::setOnSend(const std::string& fileId, int seconds) {
    // Without the overlay the recording is not taken over, and the ids of the former one stay as
    // they are.
    if (!RecordVoiceUI::getInstance(/*create=*/false)) return;
    setVSDKVoiceId(fileId);
    setVSDKVoiceTime(std::to_string(seconds));
    // The words come later than the file, so those of the former recording are cleared and cannot
    // be taken for this one's.
    setVSDKVoiceContent("");
}

void ChatData::setOnResult(RecordData& record, bool complete) {
    // Partial results are passed over; only the complete one is made into a message.
    if (complete) setOnEndOfSpeech(record);
}

void ChatData::setOnTimeUp() {
    if (RecordVoiceUI* const overlay = RecordVoiceUI::getInstance(/*create=*/false))
        overlay->setYuyinState(RecordVoiceUI::kTimeUp);
}

void ChatData::setOnTimeShort() {
    if (RecordVoiceUI* const overlay = RecordVoiceUI::getInstance(/*create=*/false))
        overlay->setYuyinState(RecordVoiceUI::kTooShort);
}

void ChatData::setOnEndOfSpeech(RecordData& record) {
    // Packs the file's address, its length and the recognised words into one text and leaves it in
    // the caller's record.
    record.content = chatMarkup::formatVoiceContent({record.url, std::to_string(record.duration), record.text});
}
