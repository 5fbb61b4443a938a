#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

class Quality;
class QualityViewModel;

/// A quality under which others are told of.
class InfoEntryView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _description, _icon, _facets)

    void Setup(const QualityViewModel& change);
    /// Nothing has become of it itself.
    void Setup(const Quality& quality);
    int32_t QualityId() const { return _qualityId; }
    Transform& FacetContainer() const { return *_facets; }

private:
    void Show(std::string_view title, std::string_view description, const std::string& icon);

    Ref<Label> _title;
    /// Hidden while it is empty.
    Ref<Label> _description;
    Ref<Image> _icon;
    Ref<Transform> _facets;

    int32_t _qualityId = 0;
};

}  // namespace vaylorn
