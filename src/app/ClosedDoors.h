#pragma once

#include "game/SceneFlow.h"
#include "ui/creation/ISceneLoadingController.h"
#include "ui/creation/IStoryletBranchesPresenter.h"
#include "ui/ship/ISecondaryMenu.h"

namespace vaylorn {

/// Answers for the screens that are not there yet: nothing opens. An interface leaves this file when its real
/// service comes.
class ClosedDoors final : public ISecondaryMenu {
public:
    void ToggleAndActivate() override {}
};

/// A character stays as it was made, and a lost one leads back to the title.
class ClosedCreation final : public IStoryletBranchesPresenter, public ISceneLoadingController {
public:
    void Open(const Shared<CharacterEquipmentModel>&, std::function<void()> finished, bool,
              const Shared<CharacterEquipmentModel>&) override {
        finished();
    }
    void BeginCreationFlow() override { EnterScene(SceneNames::Title); }
};

}  // namespace vaylorn
