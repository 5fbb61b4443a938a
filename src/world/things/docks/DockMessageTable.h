#pragma once

#include "presentation/GameUtilities.h"

namespace vaylorn {

/// What is said to those who come near a dock for the first time.
class DockMessageTable final : public Asset {
public:
    FIELDS(Asset, Messages)
    std::vector<MessageEntry> Messages;
};

}  // namespace vaylorn
