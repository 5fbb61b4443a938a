#pragma once

#include "engine/objects/Component.h"
#include "game/IContentService.h"

namespace vaylorn {

/// The first object of the game: sets going what everything else needs.
class Boot final : public Component {
public:
    FIELDS(Component)

    void Construct(IContentService& content) { _content = &content; }
    void Awake() override { _content->StartAll(); }

private:
    IContentService* _content = nullptr;
};

}  // namespace vaylorn
