#include "chart/libraries/StoryletDeckLibrary.h"

#include "engine/base/Random.h"

namespace vaylorn {

float StoryletDeckLibrary::GetRandomValue(int32_t deckId, IRandomSource& random) const {
    const auto entry = std::ranges::find(Entries, deckId, &StoryletDeckRange::DeckId);
    return entry == Entries.end() ? -1 : random.Range(entry->Minimum, entry->Maximum);
}

std::map<std::string, int32_t> ContentTableInverse::Build(ContentRepository& content) {
    std::map<std::string, int32_t> ids;
    for (const auto& [id, name] : content.GetProfileNames()) {
        // A deck may have none.
        if (!name.empty() && !ids.emplace(name, id).second)
            throw DuplicateKey("two decks are called " + name);
    }
    return ids;
}

}  // namespace vaylorn
