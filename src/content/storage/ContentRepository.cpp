#include "content/storage/ContentRepository.h"

#include "content/entities/ContentGroup.h"
#include "content/entities/Quality.h"
#include "content/entities/Storylet.h"

namespace vaylorn {

const ContentRepository::Names& ContentRepository::GetQualityNames() {
    if (!_qualityNames) {
        Names names;
        for (const Shared<Quality>& quality : _store.Load<Quality>("Quality")) {
            names.emplace(quality->Id, quality->Name.value_or(""));
        }
        _qualityNames = std::move(names);
    }
    return *_qualityNames;
}

const ContentRepository::Names& ContentRepository::GetProfileNames() {
    if (!_profileNames) {
        Names names;
        for (const Shared<Storylet>& storylet : _store.Load<Storylet>("Storylet")) {
            const Shared<ContentProfile>& profile = storylet->Profile;
            if (profile) names.emplace(profile->Id, profile->Text1.value_or(""));
        }
        _profileNames = std::move(names);
    }
    return *_profileNames;
}

void ContentRepository::Reset() {
    _qualityNames.reset();
    _profileNames.reset();
}

}  // namespace vaylorn
