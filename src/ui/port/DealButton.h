#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// The face of a button that closes a deal. It only looks off while there is no deal to close: the button
/// itself stays on, for the gamepad finds its way to an offer by it.
class DealButton final : public Component {
public:
    FIELDS(Component, _label, _face)

    void SetLabel(std::string_view text) { _label->SetText(text); }
    bool IsReady() const { return _isReady; }
    void SetReady(bool isReady) {
        constexpr float faint = 0.5f;
        _isReady = isReady;
        _face->SetAlpha(isReady ? 1 : faint);
    }

private:
    Ref<Label> _label;
    Ref<CanvasGroup> _face;

    bool _isReady = true;
};

}  // namespace vaylorn
