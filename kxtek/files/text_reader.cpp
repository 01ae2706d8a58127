/*
 * Takes typed values off the front of a comma text. Each getter of TextDeserialize reads through
 * getNext and leaves the reader behind the value's comma, so values must be asked for in the order
 * in which they were written. The reader's position is the only state that moves.
 */
#include "kxtek/files/text_reader.h"

#include <algorithm>

#include "kxtek/base/strings.h"

namespace {

/// Values while there is text: a count in a file proves nothing.
template <class Value>
std::vector<Value> getList(TextReader& reader, Value (*get)(TextReader&)) {
    std::vector<Value> values;
    // Stops at the end of the text whatever the count says: 1000 with three booleans left gives
    // three.
    for (int count = TextDeserialize::getInt(reader); count > 0 && reader.remain() > 0; --count)
        values.push_back(get(reader));
    return values;
}

}  // namespace

bool TextReader::read(char& out) {
    if (remain() == 0) return false;
    out = text_[static_cast<std::size_t>(position_++)];
    return true;
}

bool TextReader::readLen(int count, std::string& out) {
    if (remain() == 0) return false;
    // A negative length, such as the -1 for what is no integer, takes nothing.
    count = std::clamp(count, 0, remain());
    out = text_.substr(static_cast<std::size_t>(position_), static_cast<std::size_t>(count));
    position_ += count;
    return true;
}

void TextReader::setPosition(int position) { position_ = std::clamp(position, 0, static_cast<int>(text_.size())); }

std::string TextDeserialize::getNext(TextReader& reader) {
    std::string field;
    // The comma is taken but not kept; a last field without one ends with the text.
    for (char c; reader.read(c) && c != ',';) field += c;
    return field;
}

std::string TextDeserialize::getString(TextReader& reader) {
    std::string text;
    char separator;
    // For "5,a,b,c," getInt takes "5,", readLen the five bytes "a,b,c", and read the comma behind
    // them.
    if (reader.readLen(getInt(reader), text)) reader.read(separator);
    return text;
}

bool TextDeserialize::getBoolean(TextReader& reader) { return stringToBool(getNext(reader)); }
s8 TextDeserialize::getByte(TextReader& reader) { return static_cast<s8>(getInt(reader)); }
s16 TextDeserialize::getShort(TextReader& reader) { return static_cast<s16>(getInt(reader)); }
s32 TextDeserialize::getInt(TextReader& reader) { return stringToInt(getNext(reader)); }
float TextDeserialize::getFloat(TextReader& reader) { return stringToFloat(getNext(reader)); }
double TextDeserialize::getDouble(TextReader& reader) { return stringToDouble(getNext(reader)); }
std::vector<std::string> TextDeserialize::getStrings(TextReader& reader) { return getList(reader, &getString); }
std::vector<bool> TextDeserialize::getBooleans(TextReader& reader) { return getList(reader, &getBoolean); }
