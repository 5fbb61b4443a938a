#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

namespace vaylorn {

/// Throws `FormatError` for an expression that its author can't have meant, though the game makes something
/// of it: "[level:131138] x 2" would be the level alone. What `NarrativeRuleEvaluator` understands passes.
void CheckExpression(std::string_view text, const std::function<bool(int32_t id)>& isQuality);

}  // namespace vaylorn
