#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// Shows one of several texts and opens a list to choose another one. The list is an inactive object below
/// its own, with a button in it that serves as the pattern of the items.
class Dropdown : public Selectable, public IClickHandler, public ISubmitHandler, public ICancelHandler {
public:
    FIELDS(Selectable, _options, _value, _caption, _list, _item, _changed.Calls)

    const std::vector<std::string>& Options() const { return _options; }
    void SetOptions(std::vector<std::string> options);
    /// The index of the chosen option.
    int32_t Value() const { return _value; }
    /// Brought into the range of the options; tells when it changes.
    void SetValue(int32_t value);
    void SetValueSilently(int32_t value);
    ControlEvent<int32_t>& Changed() { return _changed; }
    Ref<Label> Caption() const { return _caption; }

    bool IsOpen() const { return !_items.empty(); }
    /// The texts in the open list, in the order of the options; none while it is closed.
    std::vector<Ref<Label>> ItemLabels() const;
    void Open();
    void Close();

    void OnEnable() override;
    void Update() override;
    void OnDisable() override;
    void OnDestroy() override { _changed.Complete(); }
    void OnPointerClick(const PointerEvent& event) override;
    void OnSubmit() override;
    void OnCancel() override { Close(); }

private:
    void ShowCaption() const;
    void AddItem(int32_t option);

    std::vector<std::string> _options;
    int32_t _value = 0;
    Ref<Label> _caption;
    Ref<GameObject> _list;
    Ref<Button> _item;
    std::vector<Ref<Button>> _items;
    ControlEvent<int32_t> _changed;
};

}  // namespace vaylorn
