#pragma once

#include <functional>

#include "rules/session/CharacterEquipmentModel.h"

namespace vaylorn {

/// The making of a character: its past, its name and its looks.
class IStoryletBranchesPresenter {
public:
    virtual ~IStoryletBranchesPresenter() = default;
    /// Makes the successor, or goes on with the character that is there. `finished` runs when the player has
    /// confirmed it.
    virtual void Open(const Shared<CharacterEquipmentModel>& successor, std::function<void()> finished,
                      bool withHeirs, const Shared<CharacterEquipmentModel>& character) = 0;
};

}  // namespace vaylorn
