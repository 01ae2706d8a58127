#pragma once

#include <string>
#include <vector>

#include "Classes/ui/text/kx_text_show.h"

/// One run of an item's description.
struct TEXT_LINK {
    enum Kind : u8 { Text, Money, Experience, Item, Coupons };

    Kind lt = Text;
    int color = 0;     // 0xRRGGBB
    std::string text;  // "\n" for a line break
    int id = 0;        // what a tap leads to; 0 for nothing
    int icon = 0;
    int type = 0;
    int value = 0;  // how much
};

/// Shows the descriptions of items. Their markup stands in angle brackets, settings first and the text last:
///
///     A <color=0xff0000|flaming <id=1001|sword>>.<br><money=500|x>
///
/// Text becomes part of the block, with "id=1001|" for the link. Amounts become icons with numbers, which the caller
/// puts under the block: `if (UIComponent* const amounts = text->createOtherData(this)) addChild(amounts);`
class TextShowParse : public KXTextShow {
  public:
    static TextShowParse* node(int width, int borderWidth, const Color& borderColor);  // in the pool

    /// Adds a description. The colour is that of text without one of its own.
    void parseTxt(const std::string& text, int defaultColor);
    /// The amounts of all descriptions since the last call, as wide as the block. In the pool; null when there are
    /// none. The listener is that of items, which have no picture yet.
    UIComponent* createOtherData(ActionListener* listener);
    /// A picture of the game's atlas with a number behind it. In the pool.
    static UIComponent* createIconAndNum(int frame, int number, const std::string& group);

    [[nodiscard]] static int getDefaultColor(int n);
    /// A decimal number, or a hexadecimal one after "0x"; 0 when there is none.
    [[nodiscard]] static int stringGetInt(const std::string& text);

  private:
    std::vector<TEXT_LINK> others_;  // amounts that wait for createOtherData
};
