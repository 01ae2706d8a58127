#pragma once

#include "kxtek/base/int_types.h"

class NetDataPackage;

/// What a result other than 0, in the head of a message, says of its body. It depends on the code alone, so that the
/// world and all panels take a message the same way.
enum class ResultMeans : u8 {
    Text,    // a refusal: the body is one text, which the player is told once
    Silent,  // a refusal that nobody is told of
    Data,    // nothing: the body is as ever
    Values,  // each number something of its own, for the hearers to judge
};

/// A code that the table doesn't know means Text.
[[nodiscard]] ResultMeans resultMeans(u16 code);
/// Whether the message brings its text or nothing in place of its usual body. The hearers of its code never read it.
[[nodiscard]] bool isRefusal(const NetDataPackage& message);
