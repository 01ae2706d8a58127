#pragma once

#include <gtest/gtest.h>

#include <random>
#include <string>

/// Feeds a reader with a small valid file in every length that is too short, and with some thousand copies in which
/// one to four bytes are wrong. It may accept or refuse them; the sanitizers watch what it touches.
/// `read` takes the bytes and says whether it accepted them. Less than `needed` bytes must be refused.
template <class Read>
void feedDamaged(const std::string& valid, std::size_t needed, Read read) {
    ASSERT_TRUE(read(valid)) << "the file itself is valid";
    for (std::size_t length = 0; length < valid.size(); ++length) {
        const bool accepted = read(valid.substr(0, length));
        if (length < needed) EXPECT_FALSE(accepted) << "cut to " << length << " of " << valid.size() << " bytes";
    }
    std::mt19937 random(20);  // NOLINT: the same damage in every run
    for (int i = 0; i < 3000; ++i) {
        std::string damaged = valid;
        for (unsigned flips = 1 + random() % 4; flips > 0; --flips)
            damaged[random() % damaged.size()] ^= static_cast<char>(1 + random() % 255);
        read(damaged);
    }
}
