#pragma once

#include "engine/reactive/ReactiveProperty.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"
#include "ui/widgets/IconTextItemView.h"
#include "world/captain/ProgressionService.h"

namespace vaylorn {

/// Which panel the upgrade screen shows.
enum class UpgradeScreenMode { Main, Items, Options, StatChoice };

/// How far the captain has come since the last promotion that was taken up. It stands still at the highest
/// rank.
class LevelProgressView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _fill, _text, _complete)

    void Start() override;

private:
    void Refresh();

    Ref<Image> _fill;
    Ref<Label> _text;
    Ref<Label> _complete;

    Service<IQualityChangeSource> _changes{this};
    Service<IProgressionService> _progression{this};
    Service<IKnownQualities> _known{this};
};

/// The points that a captain of the highest rank can spend.
class PointsCounterView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _text)

    void Start() override;

private:
    void SetPoints(int32_t points);

    Ref<Label> _text;

    Service<IQualityChangeSource> _changes{this};
    Service<IProgressionService> _progression{this};
};

/// The side of the upgrade screen: the captain's four stats as they change, and the way to the next rank or
/// the points beyond the last.
class StatsPanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _heading, _name, _stats, _values, _belowLevel, _atLevel, _outsideOptions)

    void Follow(const ReactiveProperty<UpgradeScreenMode>& mode);

private:
    void ShowStats();
    void Refresh();

    Ref<Label> _heading;
    /// Of the captain; only beside the main panel.
    Ref<Label> _name;
    std::vector<Ref<IconTextItemView>> _stats;
    std::vector<Ref<Label>> _values;
    Ref<GameObject> _belowLevel;
    Ref<GameObject> _atLevel;
    Ref<GameObject> _outsideOptions;

    Service<IQualityChangeSource> _changes{this};
    Service<ICharacterProvider> _characters{this};
    Service<IKnownQualities> _known{this};
    UpgradeScreenMode _mode = UpgradeScreenMode::Main;
};

}  // namespace vaylorn
