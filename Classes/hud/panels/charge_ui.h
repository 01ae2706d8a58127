#pragma once

#include <string>
#include <vector>

#include "engine/nodes/node.h"

namespace engine {
class ProgressTimer;
class Sprite;
}  // namespace engine

/// The bar of a charge, a channel or a gathering, for a parent whose y points down. Missing pictures are left out.
class ChargeUI : public engine::Node {
  public:
    enum Type { kPlain = 0, kChannel = 1, kShrinking = 2, kUpright = 3, kSmall = 4 };

    // In the pool. Unknown types count as plain.
    /// An upright bar stands over the hero, wherever it is asked for.
    static ChargeUI* getChargeUI(float x, float y, int type, const std::string& name);
    static ChargeUI* getMonstChargeUI(int type, const std::string& name);

    void setPercentage(int percentage);
    /// What is gathered, and how much of it: above the bar and behind it.
    void addGatherLabels(const std::string& name, const std::string& amount);
    /// It fades, with a flash unless it is full. After two seconds it goes and lets the hero be steered again.
    void doFinish();

    // Only kept: nothing in the game calls this.
    [[nodiscard]] int getPercentage() const { return percentage_; }

  private:
    explicit ChargeUI(Type type);
    engine::Node* addLabel(const std::string& text, const engine::Point& anchor, const engine::Point& place);
    void setNameShow(const std::string& name);
    void fill(engine::Sprite& bar, engine::Sprite& shine) const;
    void flash();
    void finishCharge();

    const Type type_;
    int percentage_ = 0;
    // Its own nodes: the first three, or the last.
    engine::Sprite* background_ = nullptr;
    engine::Sprite* bar_ = nullptr;
    engine::Sprite* shine_ = nullptr;
    engine::ProgressTimer* uprightBar_ = nullptr;
    std::vector<engine::Node*> labels_;
};
