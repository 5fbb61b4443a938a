#include <gtest/gtest.h>

#include "content/text/RuleTexts.h"
#include "narrative/text/LineTexts.h"

namespace vaylorn {
namespace {

/// Rules and lines are tried by themselves, and still speak in the game's words.
struct GameTexts final : testing::Environment {
    void SetUp() override {
        Assets::Register<LineTexts>();
        Assets::Register<RuleTexts>();
    }
};

[[maybe_unused]] const auto* const gameTexts = testing::AddGlobalTestEnvironment(new GameTexts);

}  // namespace
}  // namespace vaylorn
