#pragma once

#include <string>
#include <vector>

class User;

// For the scripts of the first map after a login.
inline bool g_bIsFirst = true;     // they haven't heard of a map yet
inline int g_iFromSingleMap = -1;  // 1 after the offline prologue, 0 after another map, -1 at first

/// The world layer of the running game: the map, the hero and every other unit.
class GameWorld {
  public:
    [[nodiscard]] User* getUser() const { return user_; }
    /// Asks the player, with this text of table 35, whether to cancel the pending tower match.
    virtual void cancelTheMatch(int textId) = 0;
    /// Lets the experience that the hero has won fly to its bar.
    virtual void showMissionExpEffect() = 0;

    // Call the handler that the scripts gave the world, if they did.
    virtual void excuteFunction(const std::string& name, float value) = 0;
    virtual void excuteFunction(const std::string& name, const std::string& text) = 0;
    /// Whether a panel is open; scripts ask.
    virtual void setWinOpen(bool open) = 0;
    /// Which mask of a guide or a plot lies over the game: 0 or 1, -1 for none.
    [[nodiscard]] virtual int getCurrnetMaskType() const = 0;

    inline static float scaleValue = 1;  // how large the map is shown
    std::vector<int> rechargeTriggers;   // what opens the recharge offer; KXUtilExt fills it on first use

  protected:
    ~GameWorld() = default;
    User* user_ = nullptr;
};
