#include "content/storage/ContentRepository.h"

#include "content/entities/ContentGroup.h"
#include "content/entities/Quality.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"

namespace vaylorn {

template <class T>
const ContentRepository::Names& ContentRepository::NamesOf(std::optional<Names>& kept) const {
    if (!kept) {
        Names names;
        for (const Shared<T>& entity : _store.Load<T>(std::string(TypeName<T>())))
            names.emplace(entity->Id, entity->Name.value_or(""));
        kept = std::move(names);
    }
    return *kept;
}

const ContentRepository::Names& ContentRepository::GetQualityNames() {
    return NamesOf<Quality>(QualityNames);
}
const ContentRepository::Names& ContentRepository::GetContextNames() {
    return NamesOf<StoryContext>(ContextNames);
}
const ContentRepository::Names& ContentRepository::GetGroupNames() {
    return NamesOf<ContentGroup>(GroupNames);
}

const ContentRepository::Names& ContentRepository::GetProfileNames() {
    if (!ProfileNames) {
        Names names;
        for (const Shared<Storylet>& storylet : _store.Load<Storylet>("Storylet")) {
            const Shared<ContentProfile>& profile = storylet->Profile;
            if (profile) names.emplace(profile->Id, profile->Text1.value_or(""));
        }
        ProfileNames = std::move(names);
    }
    return *ProfileNames;
}

}  // namespace vaylorn
