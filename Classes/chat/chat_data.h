#pragma once

#include <array>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "Classes/chat/chat_message.h"
#include "Classes/chat/voice/voice_chat_sdk_mgr.h"
#include "Classes/chat/voice/voice_play_list.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/store/lasting.h"

class ChatEvaluate;
class VoiceRoomShow;

/// The chat model: it hears the server's lines, tells rooms and strips, and keeps the latest of each channel.
/// Listeners, widgets and bubbles aren't held; each takes itself out before it dies.
class ChatData final : private NetPackageListener, public VoiceChatDelegate {
  public:
    /// Made on first use.
    [[nodiscard]] static ChatData* getInstance();
    /// Null before that, for those who only have something to take back.
    [[nodiscard]] static ChatData* existing() { return instance_; }
    static void release();

    // ---- Messages ----

    void setChatListener(ChatListener* listener);
    void delChatListener(ChatListener* listener) { std::erase(chatListeners_, listener); }
    [[nodiscard]] const std::deque<CHAT_MESSAGE>& getMessage() const { return messages_; }  // the oldest first

    /// Announces and stores a line. The head tells channel and sender; the text is as it came over the wire.
    void addMessage(CHAT_MESSAGE head, const std::string& text);
    /// The same for what the player has sent in private.
    void addSendSecreteMessage(u32 targetId, const std::string& targetName, const std::string& text, u8 nation);
    /// Only stores it. When the store is full, the oldest line of a crowded channel goes.
    void addMessageData(CHAT_MESSAGE message);
    /// The oldest of this channel index; false when it has none.
    bool removeMessage(int channel);
    /// And what is unread; the partners stay.
    void removeAllMessage();

    // Lines of the team (Dw), private (Sl) and sect (Zm) channels that no room has shown yet.
    [[nodiscard]] u32 getDwTs() const { return dwTs_; }
    void setDwTs(u32 count) { dwTs_ = count; }
    [[nodiscard]] u32 getSlTs() const { return slTs_; }
    void setSlTs(u32 count) { slTs_ = count; }
    [[nodiscard]] u32 getZmTs() const { return zmTs_; }
    void setZmTs(u32 count) { zmTs_ = count; }

    // ---- What the rooms keep here ----

    void addPrivateChatName(const std::string& name);
    /// The last three partners, the latest last.
    [[nodiscard]] const std::vector<std::string>& getPrivateChatName() const { return privateChatNames_; }
    [[nodiscard]] const std::string& getSavePrivateName() const { return savePrivateName_; }
    void setSavePrivateName(std::string name) { savePrivateName_ = std::move(name); }
    void setSaveChannel(int channel) { saveChannel_ = channel; }

    // ---- Likes and dislikes ----

    void addChatEvaluate(ChatEvaluate* widget) { chatEvaluates_.push_back(widget); }
    void removeChatEvaluate(ChatEvaluate* widget) { std::erase(chatEvaluates_, widget); }
    /// On the stored message and on its widget.
    void setMessageEvaluated(u64 localId, int evaluation);
    /// On the widget alone.
    void setEvaluated(int evaluation, u64 localId);

    // ---- Voices ----

    void addVoice(VoiceRoomShow* bubble) { voiceShows_.push_back(bubble); }
    void removeVoice(VoiceRoomShow* bubble) { std::erase(voiceShows_, bubble); }
    void setMessageListened(u64 localId, bool listened);
    /// In place of what plays.
    void voicePlay(const std::string& fileId);
    void voicePlayEnd();
    void stopPlayVoice();

    /// Whose voice messages play by themselves, by channel.
    std::array<bool, kChannelCount> autoPlay{};
    /// Lets a voice wait for its turn, unless those of its channel don't play by themselves.
    void addVoicePlayItem(u32 code, const std::string& fileId);
    /// Each frame: plays the next voice that waits, when nothing else sounds.
    void playList(float dt);
    void setAutoPlayDelay() { voicePlayList_.pause(); }
    void cleanVoicePlayList() { voicePlayList_.clear(); }
    void cleanVoiceByChannelId(u32 code) { voicePlayList_.remove(getChannelIndex(code)); }
    void cleanTeamVoice() { cleanVoiceByChannelId(channelCode(kTeamChannel)); }
    void cleanMapVoice() { cleanVoiceByChannelId(channelCode(kRegionChannel)); }
    void cleanCorpVoice() { cleanVoiceByChannelId(channelCode(kSectChannel)); }

    // ---- Only kept: nothing in the game calls these ----

    [[nodiscard]] int getSaveChannel() const { return saveChannel_; }
    void clearChatEvaluate() { chatEvaluates_.clear(); }
    /// Hides the sender's buttons. The time is in seconds since the epoch; 0 is now.
    void addEvaluatedData(u32 senderId, s64 time);
    /// For four hours after that.
    [[nodiscard]] bool isEvaluatedLimited(u32 senderId);
    [[nodiscard]] u32 getSendIdByLocalId(u64 localId) const;  // 0 without a widget
    void setEvaluateVisableBySendId(u32 senderId, bool visible);
    void clearVoice() { voiceShows_.clear(); }
    void removeTextShow();

  private:
    ChatData();
    ~ChatData();

    void onReceived(NetDataPackage* package) override;
    void readLine(NetDataPackage* package);
    void countUnread(int channel);
    void readEcho(NetDataPackage* package);
    void readEvaluation(NetDataPackage* package);

    void makeRoomAfter(int channel);
    [[nodiscard]] CHAT_MESSAGE* stored(u64 localId);
    [[nodiscard]] ChatEvaluate* evaluateOf(u64 localId) const;
    [[nodiscard]] VoiceRoomShow* playingBubble() const;

    void setOnStartRecord() override;
    void setOnRecordOver() override;
    void setOnSend(const std::string& fileId, int seconds) override;
    void setOnResult(RecordData& record, bool complete) override;
    void setOnTimeUp() override;
    void setOnTimeShort() override;
    void setOnPlayCompleted() override { voicePlayEnd(); }
    void setOnEndOfSpeech(RecordData& record) override;

    inline static ChatData* instance_ = nullptr;
    inline static u64 nextLocalId_ = 0;
    inline static PerPlayer<std::vector<std::string>> privateChatNames_;
    inline static PerPlayer<std::string> savePrivateName_;

    std::deque<CHAT_MESSAGE> messages_;
    u32 dwTs_ = 0;
    u32 slTs_ = 0;
    u32 zmTs_ = 0;
    int saveChannel_ = kWorldChannel;
    std::map<u32, s64> evaluatedTimes_;
    VoicePlayList voicePlayList_;
    std::vector<ChatListener*> chatListeners_;
    std::vector<ChatEvaluate*> chatEvaluates_;
    std::vector<VoiceRoomShow*> voiceShows_;
    PackageSubscription subscription_;
};
