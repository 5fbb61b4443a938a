#pragma once

// For source files only: it brings the JSON library.

#include "engine/base/JsonVisitors.h"

namespace vaylorn {

/// Offers of a market that nobody can use, and circles of trade that make rich without leaving port. `ships`
/// are the qualities that a yard sells.
std::vector<std::string> FaultsOfMarket(const JsonNode& market, const std::set<int32_t>& ships);

}  // namespace vaylorn
