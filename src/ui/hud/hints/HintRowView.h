#pragma once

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
        _heading->SetText(hint.Heading);
        _body->SetText(GameUtilities::ReplaceActionTokens(hint.Body, *_input) + suffix);
    }

private:
    Ref<Label> _heading;
    Ref<Label> _body;

    Service<IInputDeviceService> _input{this};
};

}  // namespace vaylorn
