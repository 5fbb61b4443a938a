#include "world/things/messages/DatedTextPopupTrigger.h"

#include "engine/objects/World.h"
#include "presentation/GameUtilities.h"
#include "world/things/VesselContact.h"

namespace vaylorn {

void DatedTextPopupTrigger::OnTriggerEnter(Collider& other) {
    if (_wasShown || !Label || !IsVessel(other)) return;
    std::string text = Label->Text;
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!text.empty() && !PlainText && character) {
        text = GameUtilities::FormatGameDateWith(text, character->GetEffectiveLevel(_known->Day()));
    }
    // Where it lies the vessel may sail over it, or the instruments may cover it.
    _wasShown = (GoesAlong && Show(other.GetTransform(), text)) ||
                Show(other.GetTransform(), text, Label->GetTransform().WorldPosition());
    if (_wasShown) WhenFinished([this] { World::Get().Destroy(Object()); });
}

}  // namespace vaylorn
