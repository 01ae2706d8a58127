/*
 * Turns a font's text form into its fields; size 16 stands unless exactly three pieces replace it.
 */
#include "kxtek/ui/text/font.h"

#include <vector>

#include "kxtek/base/strings.h"

KXFont::KXFont(const std::string& text) : size_(16) {
    const std::vector<std::string> pieces = stringSplit(text, ",", 3);
    if (pieces.size() == 3) *this = {pieces[0], stringToInt(pieces[1]), stringToInt(pieces[2])};
}
