#include <gmock/gmock.h>

#include "engine/base/Random.h"

namespace {

/// Each test has the same dice every time, whatever ran before it.
struct SameDice final : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { vaylorn::GameRandom::Shared().Seed(1); }
};

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new SameDice);
    return RUN_ALL_TESTS();
}
