#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/EntryViewBase.h"
#include "ui/UiHelpers.h"

namespace vaylorn {

/// A place with stories; the exchange; a stall of the market; the one that sells ships; the store.
enum class LocationMenuEntryKind { Venue, Header, Storylet, SpecialStorylet, Gated };
ENUM_NAMES(LocationMenuEntryKind, Venue, Header, Storylet, SpecialStorylet, Gated)

/// Somewhere to go in a port.
class LocationMenuEntryView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _icon, _text, _note, _icons)

    void SetKind(LocationMenuEntryKind kind) { _icon->SetSprite(_icons.at(kind)); }
    /// The object is called so, too: recorded players click by name.
    void SetText(const std::string& text) {
        _text->SetText(text);
        Object().Name = text;
    }
    /// What there is, or what keeps the player out.
    void SetNote(const std::string& text) { UiHelpers::ShowOrHide(*_note, text); }

    void Awake() override { SoundClicks(Button); }

private:
    Ref<Image> _icon;
    Ref<Label> _text;
    Ref<Label> _note;
    std::map<LocationMenuEntryKind, Ref<Sprite>> _icons;
};

}  // namespace vaylorn
