#pragma once

#include "engine/input/Controls.h"
#include "engine/reactive/ReactiveProperty.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiUtility.h"
#include "ui/UiViewBase.h"
#include "ui/menus/MenuTexts.h"

namespace vaylorn {

/// Something that the player can do, with a button for what works it on each device.
class KeyRowView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _label, _keyboard, _mouse, _gamepad)

    void SetLabel(const std::string& label) { _label->SetText(label); }
    Button& Cell(DeviceKind device) const;
    void SetKeys(DeviceKind device, const std::string& keys);

private:
    Ref<Label> _label;
    Ref<Button> _keyboard;
    Ref<Button> _mouse;
    Ref<Button> _gamepad;
};

/// Shows what works each action, and lets the player change it. Changes hold and are kept at once. Whatever
/// the key worked before is named.
class InputMappingScreen final : public UiViewBase {
public:
    FIELDS(UiViewBase, _content, _notice)

    /// It waits for a button of the gamepad, whichever that is.
    ReactiveProperty<bool> AsksForButton;

    void Build();
    /// After the keys were changed by others than the player here.
    void Refresh();
    /// The buttons, from the top down.
    std::vector<Selectables> Grid() const;

    void Update() override;
    void OnDisable() override { StopListening(); }

private:
    struct Row {
        KeyRowText Text;
        Ref<KeyRowView> View;
    };

    void AddHeading(const std::string& text);
    void ShowKeys();
    void Listen(const Row& row, DeviceKind device);
    void StopListening();
    void Assign(const Row& row, Binding chosen);
    /// What the choice meant for the others.
    static std::string Describe(const KeyChoice& choice);
    static std::string KeysFor(const KeyRowText& row, DeviceKind device);
    static std::vector<Binding> BindingsOf(const KeyRowText& row, DeviceKind device);

    Ref<GameObject> _content;
    Ref<Label> _notice;

    std::vector<Row> _rows;
    Subscription _listening;
    /// In real time, or else nobody waits.
    std::optional<double> _deadline;
};

}  // namespace vaylorn
