#pragma once

#include "engine/assets/Assets.h"

namespace vaylorn {

/// One text in a file of its own, for those who write the game's data.
class StringDefaultAsset final : public Asset {
public:
    FIELDS(Asset, Text)

    std::string Text = "Nothing has been written here yet.";
};

}  // namespace vaylorn
