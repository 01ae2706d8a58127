#pragma once

#include <map>
#include <memory>
#include <string>

class UIBaseComponent;
class UIBaseRect;

/// Frames by name. It owns them.
class UIBaseManager {
  public:
    /// The manager made last, or a plain one on first use.
    [[nodiscard]] static UIBaseManager* getInstance();
    UIBaseManager();
    virtual ~UIBaseManager();
    UIBaseManager(const UIBaseManager&) = delete;
    UIBaseManager& operator=(const UIBaseManager&) = delete;

    [[nodiscard]] virtual UIBaseRect* getRect(const std::string& name);  // null for an unknown name
    virtual void destoryAll();

    /// What a new component begins with: a copy of the frame named "default", or none.
    [[nodiscard]] virtual std::unique_ptr<UIBaseRect> getDefaultRect(UIBaseComponent* component);

    // Only kept: nothing in the game calls these.
    /// A frame that had the name before is gone then.
    virtual void addRect(const std::string& name, std::unique_ptr<UIBaseRect> rect);
    virtual bool destoryRect(const std::string& name);  // false for an unknown name

  private:
    std::map<std::string, std::unique_ptr<UIBaseRect>> rects_;
};
