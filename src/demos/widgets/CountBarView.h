#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A bar that grows with a count, up to its width in the prefab, and says how many there are of how many.
class CountBarView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _bar, _text)

    /// Once, for the bar is taken to have its full width now. The prefix stands before the count.
    void Setup(int32_t maximum, int32_t count, std::string_view prefix) {
        _fullSize = _bar->Rect().Size();
        _maximum = maximum;
        _prefix = prefix;
        SetCount(count);
    }
    void SetCount(int32_t count) {
        const float share = _maximum > 0 ? static_cast<float>(count) / static_cast<float>(_maximum) : 0;
        _bar->Rect().SetSize({std::clamp(share, 0.0f, 1.0f) * _fullSize.X, _fullSize.Y});
        _text->SetText(_prefix + std::to_string(count) + " / " + std::to_string(_maximum));
    }

private:
    Ref<Image> _bar;
    Ref<Label> _text;

    Vec2F _fullSize;
    int32_t _maximum = 0;
    std::string _prefix;
};

}  // namespace vaylorn
