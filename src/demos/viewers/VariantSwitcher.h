#pragma once

#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

struct VariantEntry : Described {
    FIELDS(Described, Title, Info, Prefab)
    std::string Title;
    std::string Info;
    Ref<GameObject> Prefab;
};

/// Shows one of some prefabs at a time, with a few words about it. It needs one at least.
class VariantSwitcher final : public Component {
public:
    FIELDS(Component, Entries, Slider)
    CALLS(Component, Next, Previous, OnSliderChanged)

    // The names of the objects with its labels.
    static constexpr const char* InfoObject = "VariantInfo";
    static constexpr const char* TitleObject = "VariantTitle";

    std::vector<VariantEntry> Entries;
    /// May be missing.
    Ref<vaylorn::Slider> Slider;

    /// In the middle of the world. `Next` and `Previous` go on from where they were, not from here.
    void Show(int32_t index);
    void Next() { Step(1); }
    void Previous() { Step(-1); }
    void OnSliderChanged();

    void Start() override;

private:
    int32_t Count() const;
    void Step(int32_t step);
    void Replace(const VariantEntry& entry);

    Ref<Label> _info;
    Ref<Label> _title;
    Ref<GameObject> _current;
    int32_t _index = 0;
};

}  // namespace vaylorn
