#pragma once

#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "world/things/messages/WorldTextPopup.h"

namespace vaylorn {

/// A text that waits for the vessel, is read once, and goes.
class DatedTextPopupTrigger final : public WorldTextPopup {
public:
    FIELDS(WorldTextPopup, PlainText)

    /// Without the date.
    bool PlainText = false;

    void Construct(ICharacterProvider& characters, IKnownQualities& known) {
        _characters = &characters;
        _known = &known;
    }
    void OnTriggerEnter(Collider& other) override;

private:
    ICharacterProvider* _characters = nullptr;
    IKnownQualities* _known = nullptr;
    bool _wasShown = false;
};

}  // namespace vaylorn
