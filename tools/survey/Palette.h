#pragma once

#include "engine/assets/Texture.h"

namespace vaylorn {

/// As a PNG of at most 64 colours: a chart is drawn in few inks, and so its file is a fraction of the usual
/// one.
std::string EncodeInFewColours(const Texture& picture);

/// Whether anybody who looks at the chart would see them differ.
bool LookAlike(const Texture& a, const Texture& b);

}  // namespace vaylorn
