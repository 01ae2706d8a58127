#pragma once

#include "Classes/ui/kit/widget.h"

struct SkillDetailInfo;
struct SkillInfo;

/// The pop-up of the skill panel that tells about one skill. A handle on that layout, which the panel owns.
class SkillTip {
  public:
    SkillTip() = default;
    /// Hides it, and gives it its bar of experience.
    explicit SkillTip(Widget surface);

    [[nodiscard]] Widget widgets() const { return detailSurface_; }
    void show(const SkillInfo& skill, const SkillDetailInfo& detail) const;
    void showExperience() const;  // that the hero has now
    /// The experience that was spent flies from the bar to the arrow.
    void showSkillUp() const;

  private:
    void showLevels(const SkillInfo& skill, const SkillDetailInfo& detail) const;
    void showRequirements(bool open, const SkillDetailInfo& detail) const;
    void showMark(int number, bool shown, bool met) const;
    void showSkillExpEffect(const engine::Point& start, const engine::Point& end, float delay) const;  // one dot

    Widget detailSurface_;
    Widget expPanel_;
};
