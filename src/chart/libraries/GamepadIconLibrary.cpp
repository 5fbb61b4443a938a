#include "chart/libraries/GamepadIconLibrary.h"

#include "engine/input/Controls.h"

namespace vaylorn {

Ref<Sprite> GamepadIconLibrary::GetAt(int32_t index) const {
    if (index < 0 || static_cast<size_t>(index) >= Icons.size()) return nullptr;
    return Icons[static_cast<size_t>(index)];
}

Ref<Sprite> GamepadIconLibrary::GetByKey(int32_t action) const {
    static const Dictionary<int32_t, int32_t> places = {{0, 0}, {28, 9}, {27, 10}, {17, 15}, {41, 11}};
    return GetAt(places.At(action));
}

Ref<Sprite> GamepadIconLibrary::GetForAction(int32_t action) const {
    const std::optional<Binding> button = Controls::FirstOf(action, DeviceKind::Gamepad);
    const auto picture = button ? Buttons.find(button->Element.Name()) : Buttons.end();
    return picture == Buttons.end() ? NoButton : picture->second;
}

}  // namespace vaylorn
