#pragma once

#include "engine/input/Controls.h"
#include "engine/ui/graphics/Label.h"
#include "presentation/GameUtilities.h"
#include "ui/UiViewBase.h"
#include "world/hints/Tutorial.h"

namespace vaylorn {

/// A hint with its heading, as high as its text needs.
class HintRowView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _heading, _body)

    void Setup(const Tutorial& hint, const std::string& suffix = "") {
        Unbind();
        _heading->SetText(hint.Heading);
        const auto tell = [this, text = hint.Body, suffix] {
            _body->SetText(GameUtilities::ReplaceActionTokens(text, *_input) + suffix);
        };
        tell();
        // The player may give a key to something else.
        Listen(Controls::Changed(), tell);
    }

private:
    Ref<Label> _heading;
    Ref<Label> _body;

    Service<IInputDeviceService> _input{this};
};

}  // namespace vaylorn
