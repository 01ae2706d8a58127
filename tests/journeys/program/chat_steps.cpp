/*
 * Steps that let a journey read the state of voice chat, run a recording into its limit and switch
 * the joystick mode. They act directly on the game's singletons and the HUD. Only "voice" answers
 * with a value; the others return null.
 */
#include "Classes/chat/voice/record_voice_ui.h"
#include "Classes/chat/voice/voice_chat_sdk_mgr.h"
#include "Classes/hud/main_ui.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/ui/helper/running.h"
#include "tests/journeys/program/step.h"

namespace {

/// "recording", "playing" or "silent".
const JourneyStep kVoiceState{
    "voice", [](const Json::Value&) {
        const VoiceChatSdkMgr& voice = *VoiceChatSdkMgr::getInstance();
        // Recording is asked first, so when both are reported the answer is "recording".
        return Json::Value(voice.getRecordState() ? "recording" : voice.IsPlaying() ? "playing" : "silent");
    }};

/// What a voice service that limits recordings would tell; with 0 seconds the time is up.
const JourneyStep kRecordingLimit{"recording_ends_in", [](const Json::Value& args) {
                                      // A missing "seconds" reads as 0 and so counts as time up,
                                      // as does a negative number.
                                      if (const int seconds = args["seconds"].asInt(); seconds > 0)
                                          RecordVoiceUI::getInstance(/*create=*/false)->setCountDownTime(seconds);
                                      else
                                          VoiceChatSdkMgr::getInstance()->setIsTimeUp(true);
                                      return Json::Value();
                                  }};

const JourneyStep kJoystickMode{"joystick", [](const Json::Value& args) {
                                    GameSetData::getInstance()->setIsTouchWheel(args["on"].asBool());
                                    // The HUD gets the same flag as the setting, so that the chat
                                    // panel and the stored mode agree.
                                    running::hud()->updateChatPanelMode(args["on"].asBool());
                                    return Json::Value();
                                }};

}  // namespace
