#pragma once

#include "engine/render/SpriteRenderer.h"
#include "engine/ui/graphics/WorldText.h"
#include "presentation/audio/ISoundCueService.h"
#include "world/captain/ProgressionService.h"
#include "world/things/InteractableBase.h"

namespace vaylorn {

/// A spot that brings experience to whoever comes here first.
class ExplorationMarker final : public InteractableBase {
public:
    FIELDS(InteractableBase, MarkerKind, Icon, Label)

    /// 0 brings the second figure of the region, everything else the first.
    int32_t MarkerKind = 0;
    /// Stays for good.
    Ref<SpriteRenderer> Icon;
    /// Says how much it was.
    Ref<WorldText> Label;

    void Start() override;
    void OnTriggerEnter(Collider& other) override;

private:
    Service<IProgressionService> _progress{this};
    Service<ISoundCueService> _sounds{this};
};

}  // namespace vaylorn
