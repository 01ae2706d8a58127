#pragma once

#include <string>
#include <vector>

#include "engine/base/object.h"
#include "engine/nodes/layer.h"

namespace engine {
class Action;
}  // namespace engine

/// A column of lines for a flipped layer: it comes up from below and goes out at the top, once.
/// Only kept: nothing in the game uses it.
class DownloadAside : public engine::Layer {
  public:
    /// In the pool.
    static DownloadAside* daWithWidthHeight(const std::vector<std::string>& lines, float width, float height);
    ~DownloadAside() override;

    /// The movement; another one plays from the next restart on.
    [[nodiscard]] engine::Action* getMoveSeq() const { return moveSeq_.get(); }
    void setMoveSeq(engine::Action* movement);
    void restartPlay();

    void visit() override;

  private:
    DownloadAside(const std::vector<std::string>& lines, float width, float height);

    engine::Ref<engine::Node> column_;
    engine::Ref<engine::Action> moveSeq_;
};
