#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "presentation/audio/SoundSettings.h"
#include "ui/EntryViewBase.h"

namespace vaylorn {

/// A button with a picture and a text.
class IconButtonView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _icon, _label)

    Ref<Sprite> Icon() const { return _icon->Sprite(); }
    void SetIcon(const Ref<Sprite>& icon) { _icon->SetSprite(icon); }
    std::string Label() const { return _label->Text(); }
    void SetLabel(std::string_view text) { _label->SetText(text); }

    void Awake() override {
        Listen(Clicks(), [this] { Sounds().PlayCue(Sounds().CueTable().UI.IconClick); });
    }

private:
    Ref<Image> _icon;
    Ref<vaylorn::Label> _label;
};

}  // namespace vaylorn
