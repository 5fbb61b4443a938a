#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/QualityChangeText.h"
#include "presentation/input/IInputDeviceService.h"
#include "ui/scrolling/GamepadScrollController.h"
#include "ui/upgrades/UpgradeChoiceView.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IUpgradeScreenService.h"

namespace vaylorn {

/// One way to take a facet, with all that facet and option bring together.
class BranchOptionView final : public UpgradeChoiceView {
public:
    FIELDS(UpgradeChoiceView, _title, _text, _icons)

    void Setup(const Branch& option, const Branch& facet, std::function<void()> click);
    int32_t BranchId() const { return _id; }

protected:
    void Choose() override;

private:
    Ref<Label> _title;
    Ref<Label> _text;
    Ref<Transform> _icons;

    Service<IUpgradeScreenService> _upgrades{this};
    Service<ICharacterProvider> _characters{this};
    Service<QualityChangeText> _wording{this};
    Service<IGameState> _state{this};
    int32_t _id = 0;
    std::function<void()> _click;
};

/// A facet with the options that are open to the captain.
class StoryletBranchesView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _description, _picture, _scroll, _list)
    using Chosen = std::function<void(const Shared<Branch>&)>;

    /// Gives the last entry; empty when there is no option.
    Ref<Selectable> Setup(const Branch& facet, Chosen chosen, const Ref<Selectable>& below,
                          std::function<bool()> scrollGate);

    void Unbind() override;

private:
    void ShowFacet(const Branch& facet);
    void ChooseBranch(const Shared<Branch>& option);

    Ref<Label> _title;
    Ref<Label> _description;
    Ref<Image> _picture;
    Ref<GamepadScrollController> _scroll;
    Ref<Transform> _list;

    Service<IUpgradeScreenService> _upgrades{this};
    Service<ICharacterProvider> _characters{this};
    Service<QualityChangeText> _wording{this};
    Service<IInputDeviceManager> _devices{this};
    Service<IInputDeviceService> _input{this};
    std::vector<Ref<BranchOptionView>> _entries;
    Chosen _chosen;
};

}  // namespace vaylorn
