#pragma once

#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

/// Walks a text byte by byte.
class TextReader {
  public:
    explicit TextReader(std::string text) : text_(std::move(text)) {}

    /// False at the end, with `out` unchanged.
    bool read(char& out);
    /// `count` bytes or all that are left; false when none is.
    bool readLen(int count, std::string& out);
    void setPosition(int position);  // kept inside the text
    [[nodiscard]] int remain() const { return static_cast<int>(text_.size()) - position_; }

    // Only kept: nothing in the game calls these.
    void skip(int count) { setPosition(position_ + count); }
    [[nodiscard]] int position() const { return position_; }

  private:
    std::string text_;
    int position_ = 0;
};

/// Values of a comma text: each ends with a ",", and a string has its length in front, so that it may hold
/// commas. "5,a,b,c,2,T,f," is the string "a,b,c" and a list of two booleans. Numbers follow the rules of
/// strings.h: -1 for what is no integer, 0 for what is no other number and for an empty field.
class TextDeserialize {
  public:
    static std::string getNext(TextReader& reader);  // a field as it stands
    static std::string getString(TextReader& reader);
    static s32 getInt(TextReader& reader);

    // Only kept: nothing in the game calls these.
    static bool getBoolean(TextReader& reader);
    static s8 getByte(TextReader& reader);
    static s16 getShort(TextReader& reader);
    static s32 getLong(TextReader& reader) { return getInt(reader); }
    static float getFloat(TextReader& reader);
    static double getDouble(TextReader& reader);
    static std::vector<std::string> getStrings(TextReader& reader);
    static std::vector<bool> getBooleans(TextReader& reader);
};
