#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/QualityChangeText.h"
#include "rules/KnownQualities.h"
#include "ui/upgrades/UpgradeChoiceView.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IUpgradeScreenService.h"

namespace vaylorn {

/// A facet on offer: its picture, the stat that it serves, and up to two that its options serve.
class StoryletEntryView final : public UpgradeChoiceView {
public:
    FIELDS(UpgradeChoiceView, _picture, _name, _statIcon, _optionIcons, _group)

    /// It comes in after the delay; both in seconds.
    void Setup(const Branch& facet, float delay, float fade, std::function<void()> click);
    int32_t StoryletId() const { return _id; }

protected:
    void Choose() override;

private:
    Routine Appear(float delay, float fade);

    Ref<Image> _picture;
    Ref<Label> _name;
    Ref<Image> _statIcon;
    std::vector<Ref<Image>> _optionIcons;
    Ref<CanvasGroup> _group;

    Service<IUpgradeScreenService> _upgrades{this};
    Service<ICharacterProvider> _characters{this};
    Service<QualityChangeText> _wording{this};
    int32_t _id = 0;
    std::function<void()> _click;
};

/// What a facet brings with one of its options, on a line: anything else first, then up to two stats with
/// their icons.
class RequirementLinesView final : public Component {
public:
    FIELDS(Component, _firstText, _firstIcon, _secondText, _secondIcon)

    void Show(const IUpgradeScreenService::Changes& changes);

private:
    Ref<Label> _firstText;
    Ref<Image> _firstIcon;
    Ref<Label> _secondText;
    Ref<Image> _secondIcon;
};

/// The facets on offer side by side, and below them what the chosen one is.
class StoryletListsView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _heading, _strip, _hint, _detail, _title, _text, _firstLines, _or, _secondLines,
           _minimumDelay, _maximumDelay, _fadeTime)
    using Chosen = std::function<void(const Shared<Branch>&)>;

    /// Gives the last entry; empty when nothing is on offer.
    Ref<Selectable> Setup(Chosen chosen, const Ref<Selectable>& below);

private:
    void ChooseItem(const Shared<Branch>& facet);

    Ref<Label> _heading;
    Ref<Transform> _strip;
    /// Until one is chosen.
    Ref<Label> _hint;
    Ref<GameObject> _detail;
    Ref<Label> _title;
    Ref<Label> _text;
    Ref<RequirementLinesView> _firstLines;
    Ref<Label> _or;
    Ref<RequirementLinesView> _secondLines;
    // In seconds.
    float _minimumDelay = 0.2f;
    float _maximumDelay = 0.5f;
    float _fadeTime = 1.2f;

    Service<IUpgradeScreenService> _upgrades{this};
    Service<ICharacterProvider> _characters{this};
    Service<IInputDeviceManager> _devices{this};
    Service<IKnownQualities> _known{this};
    Service<QualityChangeText> _wording{this};
    std::vector<Ref<StoryletEntryView>> _entries;
    Chosen _chosen;
};

}  // namespace vaylorn
