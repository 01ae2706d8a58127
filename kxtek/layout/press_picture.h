#pragma once

#include "engine/base/object.h"

namespace engine {
class Sprite;
}  // namespace engine
class KXUIEComponent;
class UIBaseRect;

/// The picture of a frame, laid over the middle of a pressed widget. It stands in the widget's parent, one above the
/// widget, and goes with this object.
class PressPicture {
  public:
    PressPicture();
    ~PressPicture();
    PressPicture(const PressPicture&) = delete;
    PressPicture& operator=(const PressPicture&) = delete;

    /// Takes the place of an earlier one. False, and there is none, when the frame isn't a picture file: pieces of
    /// image sets have no picture of their own.
    bool lay(const KXUIEComponent& widget, const UIBaseRect* frame, int tag);
    void shrink();  // over 0.05 s
    /// Out of sight, as small as after shrink().
    void hide();
    /// Shows, swells, falls back and goes, over 0.1 s.
    void springAway();
    void remove();
    /// Whether it lies there.
    [[nodiscard]] bool isLaid() const;

  private:
    engine::Ref<engine::Sprite> sprite_;
};
