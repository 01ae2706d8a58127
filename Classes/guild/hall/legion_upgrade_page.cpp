/*
 * Provides the frame for pages that list things to raise: figures on top, rows made from one
 * template below. A derived page calls ShowPage with its figures and the number of rows, then
 * fillRow for each row, with a RowKind that says which widgets, captions and action belong to it.
 * UpgradeLine writes the coloured texts into a row's canvas.
 */
#include "Classes/guild/hall/legion_upgrade_page.h"

#include <cmath>

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/window/legion_get_info.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "engine/nodes/label.h"
#include "kxtek/files/ini.h"

namespace {

const PanelLayout kUpgradesLayout{"juntuan/ui_juntuan12.gui.xml", {"mc1", "my1", "jf1", "nrk", "1", "close"}};
// ShowPage indexes this table by the figure's place, so a page may pass at most four figures.
constexpr const char* kFigureLabels[] = {"mc1", "my1", "jf1", "grgx1"};
constexpr int kBrightRed = 0xFF0000;
constexpr int kBrightYellow = 0xFFFF00;
// Any other state shows neither the button nor the mark.
enum UpgradeState : u8 { kCanBeRaised = 1, kIsAtHighest };

/// Writes texts side by side into one of a canvas's three lines.
class UpgradeLine {
  public:
    // Lines start at whole units: a canvas 100 high has them at 0, 33 and 66.
    UpgradeLine(Widget canvas, int line)
        : canvas_(canvas), at_{0, std::floor(canvas.size().height / 3) * static_cast<float>(line)} {}

    UpgradeLine& add(const std::string& text, int rgb) {
        engine::Label* const label = engine::Label::create(text, "Helvetica-Bold", 22);
        label->setColor(KXUtilExt::getInstance()->getColor3B(rgb));
        label->setAnchorPoint({0, 1});
        label->setScaleY(-1);
        label->setPosition(at_);
        canvas_.add(label);
        // The next text of the chain begins 10 units after this one: a text 80 wide at 0 is
        // followed by one at 90.
        at_.x += label->getContentSize().width + 10;
        return *this;
    }

  private:
    Widget canvas_;
    engine::Point at_;
};

}  // namespace

LegionUpgradePage::LegionUpgradePage(LegionGetInfo* window) : window_(window) {}

LegionUpgradePage::~LegionUpgradePage() = default;

bool LegionUpgradePage::init() {
    if (!openPart(kUpgradesLayout)) return false;
    hideWorld();
    onTap({{"close", [this] { window_->QuitInfo(); }}});
    // This is the template that ShowPage copies, not a row of its own.
    ui["1"].hide();
    ui["nrk"].scrollVertically();
    captions_ = std::make_unique<IniSimpleToolA>();
    // The page opens without the captions too; fillRow then leaves out the line of costs.
    if (captions_->LoadFile("legion.ini") != 0) captions_.reset();
    return true;
}

std::vector<Widget> LegionUpgradePage::ShowPage(std::span<const u32> figures, std::size_t rowCount) {
    for (std::size_t i = 0; i < figures.size(); ++i) ui[kFigureLabels[i]].setText(figures[i]);
    return makeRows(ui["nrk"], ui["1"], rowCount);
}

template <std::size_t Requirements>
void LegionUpgradePage::fillRow(Widget row, const LegionUpgrade<Requirements>& entry, const RowKind& kind) const {
    row["1"].setPicture(kxStringFormat("pelkui/res/big_picture/bui/juntuan_jineng/juntuan_jnx{0%d}.png", entry.iconId),
                        /*stretch=*/false);
    // Rows of every kind come from the same template, so all marks and buttons go first, and then
    // the two that this kind names may appear.
    row.hideAll({"3", "4", "5", "6", "7", "8"});
    row[kind.button].show(entry.state == kCanBeRaised).rename(kind.action).onTap(std::bind_front(kind.raise, entry.id));
    row[kind.highestMark].show(entry.state == kIsAtHighest);

    UpgradeLine(row["2"], 0).add(entry.name, kSand).add(entry.secondText, kBrightRed);
    UpgradeLine(row["2"], 1).add(entry.thirdText, kSand);
    if (!entry.hasRequirements || !captions_) return;
    UpgradeLine costs(row["2"], 2);
    // The captions are matched by position, so captionKeys needs at least as many keys as the
    // entry has requirements. A caption "Cost " with the value 500 reads "Cost 500", yellow when
    // met and red when not.
    for (std::size_t i = 0; const auto& [value, met] : entry.requirements)
        costs.add(captions_->GetValue("Legion", kind.captionKeys[i++], "") + std::to_string(value),
                  met ? kBrightYellow : kBrightRed);
}

// The template's body is in this source file, so other files can link just the counts instantiated
// here; an entry with another number of requirements needs its own line.
template void LegionUpgradePage::fillRow(Widget, const LegionUpgrade<1>&, const RowKind&) const;
template void LegionUpgradePage::fillRow(Widget, const LegionUpgrade<3>&, const RowKind&) const;
