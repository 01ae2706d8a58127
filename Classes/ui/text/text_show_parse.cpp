/*
 * Turns descriptions with nested angle brackets into styled text and into amounts with icons.
 * Description does the cutting in its constructor: it pairs the brackets, then walks the text with
 * a stack of open modules and closes a run wherever the settings change. parseTxt joins the text
 * runs into one attributed string and puts the others aside in others_, from where createOtherData
 * takes them. So parseTxt has to come first, and several descriptions may be parsed before the
 * amounts are fetched.
 */
#include "Classes/ui/text/text_show_parse.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <iterator>
#include <string_view>
#include <utility>

#include "Classes/settings/colours.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/log.h"
#include "engine/base/utf8.h"
#include "engine/nodes/label.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"
#include "kxtek/ui/base_rect.h"

namespace {

constexpr auto kNone = std::string_view::npos;

/// What stands behind a key of the settings: numbers, each with a bar at its end.
class Numbers {
  public:
    // Without the key the search for "=" starts at the end of the settings and finds nothing, so
    // rest_ stays empty. For "color=0xff0000|" it becomes "0xff0000|".
    Numbers(std::string_view settings, std::string_view key) : key_(settings.find(key)) {
        const std::size_t equals = settings.find('=', std::min(key_, settings.size()));
        if (equals != kNone) rest_ = settings.substr(equals + 1);
    }
    explicit operator bool() const { return key_ != kNone; }
    /// Whether another one follows, and not the next key.
    [[nodiscard]] bool hasNext() const {
        // A number counts only with its bar. In "id=3|1001|money=5|" another one follows the 3,
        // but after 1001 the next piece is "money=5", whose "=" ends the list.
        return rest_.find('|') != kNone && rest_.substr(0, rest_.find('|')).find('=') == kNone;
    }
    int next() {
        const std::string_view number = rest_.substr(0, rest_.find('|'));
        // Drops the number and its bar. If the bar is missing, size() + 1 would reach beyond the
        // end, which remove_prefix doesn't allow.
        rest_.remove_prefix(std::min(number.size() + 1, rest_.size()));
        return TextShowParse::stringGetInt(std::string(number));
    }

  private:
    std::size_t key_;
    std::string_view rest_;
};

/// Cuts a description into its runs.
class Description {
  public:
    Description(std::string_view text, int defaultColor) : text_(text), defaultColor_(defaultColor) { textParse0(); }

    std::vector<TEXT_LINK> runs;

  private:
    /// A pair of brackets that is being read; the outermost one is the whole text.
    struct Module {
        TEXT_LINK settings;
        std::size_t end;
    };

    // The example in the header gives six runs: "A ", "flaming ", "sword", ".", a line break and
    // "x".
    void textParse0() {
        const std::vector<std::size_t> ends = textParse1();
        // The outermost module ends at text_.size(), so the stack runs empty when the whole text
        // is read, and that last step saves the characters still pending.
        std::vector<Module> modules{{getTEXT_LINK(), text_.size()}};
        for (std::size_t i = 0; !modules.empty();) {
            const Module& module = modules.back();
            if (i == module.end) {
                // The pending text was gathered under this module, so it is saved before pop_back
                // destroys the settings. After that the text goes on under the enclosing module.
                saveData(module.settings);
                modules.pop_back();
                ++i;
            } else if (text_.substr(i).starts_with("<br>")) {
                // Handled ahead of the modules, because this tag has an entry in ends too and
                // would otherwise show as the text "br".
                saveNextLine(module.settings);
                i += 4;
            } else if (ends[i] != kNone) {
                // What stands before the bracket still belongs to the enclosing module. The
                // reference to that one must not be used after push_back, which may move the
                // stack.
                saveData(module.settings);
                const std::size_t shown = textParse2(i + 1);
                modules.push_back({moduleParse(text_.substr(i + 1, shown - i - 1)), ends[i]});
                i = shown;
            } else {
                i = takeCharacter(i);
            }
        }
    }

    /// For each "<" its ">", if it has one.
    [[nodiscard]] std::vector<std::size_t> textParse1() const {
        // Each ">" closes the latest "<" that is still open, which is what makes nesting work. A
        // bracket without a partner keeps kNone and is shown like other characters.
        std::vector<std::size_t> ends(text_.size(), kNone);
        std::vector<std::size_t> open;
        for (std::size_t i = 0; i < text_.size(); ++i) {
            if (text_[i] == '<') open.push_back(i);
            if (text_[i] != '>' || open.empty()) continue;
            ends[open.back()] = i;
            open.pop_back();
        }
        return ends;
    }

    /// Where the shown text of a module begins: behind the last bar before any other module.
    [[nodiscard]] std::size_t textParse2(std::size_t start) const {
        // Looks no further than the next bracket, so the bars of a nested module aren't taken for
        // its own. Without a bar, npos + 1 is 0 and everything is shown text.
        const std::string_view own = text_.substr(start, text_.find_first_of("<>", start) - start);
        return start + own.rfind('|') + 1;
    }

    [[nodiscard]] TEXT_LINK moduleParse(std::string_view text) const {
        const std::string settings = toLowerCase(stringTrim(text));
        engine::logDebug("moduleText=%s", settings.c_str());
        // Starts from the default colour and zeros, so a nested module takes over nothing from the
        // one around it.
        TEXT_LINK record = getTEXT_LINK();
        if (Numbers color(settings, "color"); color) record.color = color.next();
        if (Numbers id(settings, "id"); id) {
            record.id = id.next();
            if (id.hasNext()) {
                // With two numbers the first is the type and the second the id: "id=3|1001|" gives
                // type 3 and id 1001.
                record.type = std::exchange(record.id, id.next());
                record.color = TextShowParse::getDefaultColor(record.id);
            }
        }
        if (Numbers icon(settings, "itemicon"); icon) record.icon = icon.next();
        constexpr struct {
            const char* key;
            TEXT_LINK::Kind kind;
        } kAmounts[] = {{"money", TEXT_LINK::Money}, {"coupons", TEXT_LINK::Coupons}, {"exp", TEXT_LINK::Experience}};
        for (const auto& amount : kAmounts) {
            Numbers value(settings, amount.key);
            if (!value) continue;
            record.value = value.next();
            record.lt = amount.kind;
        }
        if (Numbers item(settings, "items"); item) {
            record.lt = TEXT_LINK::Item;
            // The numbers come in this order and may stop early; the fields that are left keep
            // what they had. "items=7|12|" sets id 7 and icon 12.
            for (int* const field : {&record.id, &record.icon, &record.color, &record.value, &record.type})
                if (item.hasNext()) *field = item.next();
        }
        return record;
    }

    /// One that was cut off is left out.
    std::size_t takeCharacter(std::size_t i) {
        const engine::utf8::Character character = engine::utf8::characterAt(text_, i);
        if (character.whole) pending_ += text_.substr(i, character.size);
        return i + character.size;
    }

    /// The text so far is a run, with these settings.
    void saveData(const TEXT_LINK& settings) {
        // Keeps adjoining brackets from making empty runs. It also means that an amount needs some
        // text behind its last bar, or it leaves no run.
        if (pending_.empty()) return;
        runs.push_back(settings);
        runs.back().text = std::exchange(pending_, {});
    }

    void saveNextLine(const TEXT_LINK& settings) {
        saveData(settings);
        runs.push_back(getTEXT_LINK());
        runs.back().text.assign(1, '\n');
    }

    [[nodiscard]] TEXT_LINK getTEXT_LINK() const {
        TEXT_LINK record;
        record.color = defaultColor_;
        return record;
    }

    std::string_view text_;
    int defaultColor_;
    std::string pending_;
};

/// Adds the run's link to the look that its text has.
TextAttribute getLink(const TEXT_LINK& run) {
    TextAttribute attribute;
    // The bar ends the number, so KXUtilExt::keyGetString can read it back with the key "id=".
    if (run.id != 0) attribute.link = kxStringFormat("id={0%d}|", run.id);
    return attribute;
}

}  // namespace

TextShowParse* TextShowParse::node(int width, int borderWidth, const Color& borderColor) {
    auto* const text = engine::autoreleased(new TextShowParse);
    text->init({static_cast<float>(width), 0}, borderWidth, borderColor);
    return text;
}

void TextShowParse::parseTxt(const std::string& text, int defaultColor) {
    const Description description(text, defaultColor);
    AttributedString shown;
    for (const TEXT_LINK& run : description.runs) {
        engine::logDebug("%s lt=%d color=%d id=%d icon=%d type=%d value=%d", run.text.c_str(), run.lt, run.color,
                         run.id, run.icon, run.type, run.value);
        if (run.lt != TEXT_LINK::Text) {
            others_.push_back(run);
            continue;
        }
        const TextAttribute link = getLink(run);
        // Compares addresses, so the loop has to go by reference. If the last run is an amount,
        // checkEnd isn't called at all.
        const bool isLast = &run == &description.runs.back();
        shown.append(styledText(isLast ? checkEnd(run.text) : run.text, run.color, &link));
    }
    if (shown.length() > 0) addAttributedString(shown, TEXT_ANCHOR_LEFT);
}

// ---- Amounts ----

UIComponent* TextShowParse::createOtherData(ActionListener* /*listener*/) {
    constexpr struct {
        TEXT_LINK::Kind kind;
        const char* group;
        int frame;
    } kIcons[] = {
        {TEXT_LINK::Money, "fuben", 14}, {TEXT_LINK::Coupons, "dongtai", 111}, {TEXT_LINK::Experience, "fuben", 13}};
    constexpr float kGap = 5;
    if (others_.empty()) return nullptr;
    UIComponent* const column = UIComponent::node(static_cast<u16>(getContentSize().width), 0);
    float y = 0;
    // The exchange empties others_ before the loop, so the next call begins with new amounts only.
    for (const TEXT_LINK& other : std::exchange(others_, {})) {
        const auto icon = std::find_if(std::begin(kIcons), std::end(kIcons),
                                       [&](const auto& known) { return known.kind == other.lt; });
        // If only items were waiting, the column comes back with height 0, not as null.
        if (icon == std::end(kIcons)) continue;  // items have no picture
        UIComponent* const amount = createIconAndNum(icon->frame, other.value, icon->group);
        amount->setPosition(0, y);
        column->addChild(amount);
        // Rows start at whole numbers: a first height of 20.5 puts the second row at trunc(25.5) =
        // 25. The gap below the last row stays part of the column.
        y = std::trunc(y + amount->getContentSize().height + kGap);
    }
    column->setContentSize({column->getContentSize().width, y});
    return column;
}

UIComponent* TextShowParse::createIconAndNum(int frame, int number, const std::string& group) {
    constexpr float kNumberEnd = 160;
    engine::Size size;
    auto icon = KXUIEditDecode::getInstance()->createUIBaseRectFromAtlas(
        "atlas_game/output/game1.xml", group, static_cast<u16>(frame), UIBaseStyle::IMAGE_STYLE_BACK_4_CENTER, 8,
        &size);
    UIComponent* const amount = UIComponent::node(static_cast<u16>(size.width), static_cast<u16>(size.height));
    amount->setBaseRect(std::move(icon));
    engine::Label* const label = engine::Label::create(intToString(number), "Helvetica-Bold", 18);
    label->setColor(KXUtilExt::getInstance()->getColor3B(kSand));
    label->setScaleY(-1);
    // Anchored at its right edge, so numbers of different lengths all end at kNumberEnd and line
    // up in the column.
    label->setAnchorPoint({1, 0.5f});
    label->setPosition({kNumberEnd, amount->getContentSize().height / 2});
    amount->addChild(label);
    return amount;
}

// ---- Values ----

int TextShowParse::getDefaultColor(int n) {
    switch (n) {
        case 2:
        case 3:
        case 4:
            return 0x97ED00;
        case 5:
            return 0x0033FF;
        case 6:
            return 0xCC0000;
        case 7:
            return 0xFFCC66;
        default:
            return 0x00DE00;
    }
}

int TextShowParse::stringGetInt(const std::string& text) {
    constexpr std::string_view kDigits = "0123456789abcdefg";  // the last one counts 16
    constexpr s64 kGreatest = INT32_MAX;
    std::size_t prefix = text.find("0X");
    if (prefix == kNone) prefix = text.find("0x");
    if (prefix == kNone)
        return static_cast<int>(std::clamp<s64>(std::strtol(text.c_str(), nullptr, 10), INT32_MIN, kGreatest));
    s64 value = 0;
    // Reads what follows the prefix and ignores what precedes it: "0xff" is 15 * 16 + 15 = 255.
    // One other character, even a space at the end, makes the whole number 0.
    for (const char c : toLowerCase(std::string_view(text).substr(prefix + 2))) {
        const std::size_t digit = kDigits.find(c);
        if (digit == kNone) return 0;
        // Capped at each step, so the product fits s64 however long the text is.
        value = std::min(value * 16 + static_cast<s64>(digit), kGreatest);
    }
    return static_cast<int>(value);
}
