#pragma once

#include <string>
#include <vector>

class KXUIEComponent;
class TopUIEditNode;
class UIBaseComponent;
struct UETouchEvent;

/// Hears of the touches on a surface's widgets. Panels override what they need; most do with the first one. A surface
/// tells one listener, and forgets it when it dies.
///
/// A panel may close itself in any of these: then it hears no more of that touch.
class UIEditTouchListener {
  public:
    UIEditTouchListener(const UIEditTouchListener&) = delete;
    UIEditTouchListener& operator=(const UIEditTouchListener&) = delete;

    // A finger was lifted from a widget: the last of these calls first.
    virtual void onTouchInUE(const std::string& /*name*/, UIBaseComponent* /*widget*/) {}
    virtual void onTouchInUE(const std::string& /*name*/, UIBaseComponent* /*widget*/, const UETouchEvent*) {}
    virtual void onTouchMovedIUE(TopUIEditNode*, KXUIEComponent* /*widget*/, const UETouchEvent*) {}
    virtual void onTouchInUE(TopUIEditNode*, KXUIEComponent* /*widget*/) {}
    virtual void onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* /*widget*/) {}
    /// `receiver` is null when nobody took what was dragged.
    virtual void onStopDragDropInUE(UIBaseComponent* /*receiver*/, UIBaseComponent* /*dragged*/) {}
    virtual void onStartDragDropInUE(UIBaseComponent* /*dragged*/) {}
    virtual void onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* /*widget*/, const UETouchEvent*) {}

  protected:
    UIEditTouchListener() = default;
    virtual ~UIEditTouchListener();

  private:
    friend class TopUIEditNode;
    std::vector<TopUIEditNode*> surfaces_;  // that tell it
};

/// Hears of all surfaces. Whoever adds itself to the loader takes itself out.
class KXUIEditDecodeListener {
  public:
    virtual void onCreateSurface(TopUIEditNode* surface) = 0;  // it enters the scene
    virtual void onTouchFromUEDecode(TopUIEditNode* surface, KXUIEComponent* widget) = 0;
    virtual void onDestorySurface(TopUIEditNode* surface) = 0;  // it is dying: ask it, but don't keep it

  protected:
    ~KXUIEditDecodeListener() = default;
};

/// Hears what the player does to the UI, in words: the world passes them on to its scripts.
class UiListener {
  public:
    virtual void uiEventCallBack(std::string surfaceFile, std::string widget, std::string event) = 0;

  protected:
    ~UiListener() = default;
};
