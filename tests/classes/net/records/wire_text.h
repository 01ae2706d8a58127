#pragma once

#include <sstream>
#include <string>

/// A packet body made from its description, with none of the client's code. A test writes the description where a
/// function takes a WireText. Its words:
///   1 2 4 8 s    an integer of that many bytes, or a text, with a value of its own
///   4=17 s=abc   the same with this value
///   4/2          arrives in 4 bytes, the record keeps the low 2
///   1! 1!17      the record doesn't keep it
///   +17 +        isn't sent, the record has it (an empty text) all the same
///   3x( ... )    the words in brackets three times
struct WireText {
    WireText(const std::string& text) { append(text); }
    WireText(const char* text) : WireText(std::string(text)) {}

    std::string bytes;
    std::string values;  // what the record should hold, each followed by a space

  private:
    void append(const std::string& text) {
        std::istringstream words(text);
        for (std::string word; words >> word;) {
            if (word.size() > 2 && word.substr(word.size() - 2) == "x(") {
                const std::string group = groupFrom(words);
                for (int i = std::stoi(word); i > 0; --i) append(group);
            } else {
                appendValue(word);
            }
        }
    }

    static std::string groupFrom(std::istringstream& words) {
        std::string group;
        int depth = 1;
        for (std::string word; words >> word;) {
            if (word.back() == '(') ++depth;
            if (word == ")" && --depth == 0) break;
            group += word + ' ';
        }
        return group;
    }

    void appendValue(const std::string& word) {
        const char mark = word.size() > 1 ? word[1] : ' ';
        const std::string given = word.size() > 2 ? word.substr(2) : "";
        if (word[0] == '+') {
            values += word.substr(1) + ' ';
        } else if (word[0] == 's') {
            const std::string text = given.empty() ? "text" + std::to_string(++number_) : given;
            appendBytes(text.size(), 2);
            bytes += text + '\x45';
            if (mark != '!') values += text + ' ';
        } else {
            const int width = word[0] - '0';
            const bool fixed = (mark == '=' || mark == '!') && !given.empty();
            const unsigned long long value = fixed ? std::stoull(given) : next(width);
            appendBytes(value, width);
            if (mark != '!') values += std::to_string(low(value, mark == '/' ? std::stoi(given) : width)) + ' ';
        }
    }

    /// A value whose every byte differs from its neighbours, and none is negative: a wrong width can't go unseen.
    unsigned long long next(int width) {
        ++number_;
        unsigned long long value = 0;
        for (int i = 0; i < width; ++i) value |= ((number_ + i * 37) % 126 + 2) << (8 * i);
        return value;
    }

    void appendBytes(unsigned long long value, int width) {
        for (int i = 0; i < width; ++i) bytes += static_cast<char>(value >> (8 * i));
    }

    static unsigned long long low(unsigned long long value, int width) {
        return width >= 8 ? value : value & ((1ull << (8 * width)) - 1);
    }

    unsigned long long number_ = 0;
};
