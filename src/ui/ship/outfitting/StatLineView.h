#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/ShowHideBehaviour.h"
#include "ui/UiUtility.h"
#include "ui/scrolling/GamepadScrollController.h"
#include "ui/widgets/LabelButtonItemView.h"

namespace vaylorn {

/// A figure of the ship under its caption, with a bar if it has a limit. It can be selected for its tooltip.
class ShipFigure final : public Component {
public:
    FIELDS(Component, Caption, Value, Fill, Control)

    Ref<Label> Caption;
    Ref<Label> Value;
    Ref<Image> Fill;
    Ref<Selectable> Control;
};

/// The outfitting screen: the ship's name, the captain's money and the figures that matter for fitting her
/// out, with room below for slots, deliveries and what lies in the hold.
class StatLineView final : public ShowHideBehaviour {
public:
    FIELDS(ShowHideBehaviour, _title, _subtitle, _count, _purse, _hold, _hull, _stats, _fuelFactor, _scroll,
           _group, _detail, _prospectHeading, _prospects, _itemHeading, _items, _hint, _buttons, _papers,
           _discard)
    struct Stat {
        std::string Name;
        int32_t Level = 0;
    };

    void Setup(const std::string& title, const std::string& subtitle, std::function<bool()> scrollGate);
    void SetTexts(const std::string& title, const std::string& subtitle);
    void SetCount(int32_t money) { _count->SetText(std::to_string(money)); }
    /// Hidden without room. It warns when there is too much in it.
    void SetHold(int32_t current, int32_t maximum);
    void SetHull(int32_t current, int32_t maximum);
    void SetStats(const std::array<Stat, 4>& stats);
    /// How long fuel lasts; 1 is usual.
    void SetFuelFactor(float value);

    /// Hears of each control that is selected; at once of the one that is.
    void SetSelectionCallback(std::function<void(GameObject&)> callback);
    /// The discard screen has not lain over it for a whole frame.
    bool IsStale() const;

    Transform& DetailParent() const { return *_detail; }
    Transform& ProspectParent() const { return *_prospects; }
    Transform& ItemParent() const { return *_items; }
    Button& PapersButton() const { return _papers->Button(); }
    Button& DiscardButton() const { return _discard->Button(); }
    /// From the top down.
    std::vector<Selectables> TopSelectables() const;
    CanvasGroup& Group() const { return *_group; }
    GamepadScrollController& Scroll() const { return *_scroll; }

    void Update() override;

private:
    void ShowGauge(ShipFigure& gauge, const std::string& count, int32_t current, int32_t maximum);
    void ShowFigure(ShipFigure& figure, const std::string& caption, const std::string& note);
    void CheckSelection();

    Ref<Label> _title;
    Ref<Label> _subtitle;
    Ref<Label> _count;
    Ref<GameObject> _purse;
    Ref<ShipFigure> _hold;
    Ref<ShipFigure> _hull;
    std::vector<Ref<ShipFigure>> _stats;
    Ref<ShipFigure> _fuelFactor;
    Ref<GamepadScrollController> _scroll;
    Ref<CanvasGroup> _group;
    Ref<Transform> _detail;
    Ref<Label> _prospectHeading;
    Ref<Transform> _prospects;
    Ref<Label> _itemHeading;
    Ref<Transform> _items;
    Ref<Label> _hint;
    /// For the pointer; the gamepad has prompts.
    Ref<GameObject> _buttons;
    Ref<LabelButtonItemView> _papers;
    Ref<LabelButtonItemView> _discard;

    Service<IGameState> _state{this};
    std::function<void(GameObject&)> _selected;
    Ref<GameObject> _lastSelected;
    int64_t _coveredFrame = 0;
};

}  // namespace vaylorn
