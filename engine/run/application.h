#pragma once

namespace engine {

/// What the program above gives the host. All calls come on the GL thread.
class Application {
  public:
    Application();
    virtual ~Application();
    /// The one application, or null.
    [[nodiscard]] static Application* get();

    /// Once, when the first GL surface exists. False ends the program.
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidEnterBackground() {}
    virtual void applicationWillEnterForeground() {}
    /// After the scheduler of each frame, also while the director is paused.
    virtual void onFrame() {}
    /// At the end, when the director has released its scenes.
    virtual void applicationWillTerminate() {}

    void setLowMemory(bool low) { lowMemory_ = low; }
    [[nodiscard]] bool isLowMemory() const { return lowMemory_; }

  private:
    bool lowMemory_ = false;
};

}  // namespace engine
