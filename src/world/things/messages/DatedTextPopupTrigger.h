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

    void OnTriggerEnter(Collider& other) override;

private:
    Service<ICharacterProvider> _characters{this};
    Service<IKnownQualities> _known{this};
    bool _wasShown = false;
};

}  // namespace vaylorn
