#pragma once

#include "engine/ui/CanvasGroup.h"
#include "ui/scrolling/GamepadScrollController.h"
#include "ui/widgets/QualityRowView.h"

namespace vaylorn {

/// The character's sheet: name, picture and four measures, above sections with everything else.
class QualityRowsView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _picture, _rows, _scroll, _sections, _group)

    using Measures = std::array<std::reference_wrapper<const HeldQualityViewModel>, 4>;

    /// Without a picture the present one stays.
    void Setup(std::string_view title, const Ref<Sprite>& picture, const Measures& measures);
    /// Of a measure, from the upper left, by rows.
    Selectable& Measure(size_t index) const { return *_rows.at(index)->Object().Get<Selectable>(); }
    Transform& SectionParent() const { return *_sections; }
    GamepadScrollController& Scroll() const { return *_scroll; }
    CanvasGroup& Group() const { return *_group; }

private:
    Ref<Label> _title;
    Ref<Image> _picture;
    std::vector<Ref<QualityRowView>> _rows;
    Ref<GamepadScrollController> _scroll;
    Ref<Transform> _sections;
    Ref<CanvasGroup> _group;
};

}  // namespace vaylorn
