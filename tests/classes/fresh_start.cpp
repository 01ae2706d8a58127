// What the game keeps for the life of its process must not reach from one test to the next, in whatever order they run.

#include <gtest/gtest.h>

#include "Classes/store/lasting.h"
#include "Classes/store/resource_data.h"

namespace {

class FreshStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        *ResourceData::getInstnce() = ResourceData();
        LastingBase::end(Lifetime::Player);
        LastingBase::end(Lifetime::Role);
    }
};

[[maybe_unused]] const bool kTestsStartFresh = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    return true;
}();

}  // namespace
