#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/gl/image.h"

/// Compares with a PNG kept below the tests folder: `EXPECT_TRUE(looksLike(*picture(), "engine/gl/blending.png"))`.
/// No channel of any pixel may differ by more than the tolerance. When they differ, or when nothing is kept yet, the
/// new picture is written as "*.new.png" into the working folder, which is build/test under ./test; look at it and put
/// it in the place of the kept one when it is right.
[[nodiscard]] testing::AssertionResult looksLike(const engine::Image& picture, const std::string& keptFile,
                                                 int tolerance = 4);
