#pragma once

#include "engine/base/Random.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// A row of a bar chart: two figures of one thing.
class ChartRow final : public Component {
public:
    FIELDS(Component, _icon, _name, _caption, _firstBar, _secondBar)

    /// The bars are parts of the whole width.
    void Setup(const std::string& name, const Ref<Sprite>& icon, Colour colour, float first, float second);

private:
    Ref<Image> _icon;
    Ref<Label> _name;
    Ref<Label> _caption;
    Ref<RectTransform> _firstBar;
    Ref<RectTransform> _secondBar;
};

/// Fills a chart with rows by chance, to see what it looks like.
class ChartRowFiller final : public Component {
public:
    FIELDS(Component, _container, _rowIcon, _rowCount, _rowLabel, _row)
    CALLS(Component, Fill, Clear)

    void Fill();
    void Clear();

private:
    Ref<Transform> _container;
    Ref<Sprite> _rowIcon;
    int32_t _rowCount = 0;
    std::string _rowLabel;
    Ref<ChartRow> _row;

    Service<IRandomSource> _random{this};
};

}  // namespace vaylorn
