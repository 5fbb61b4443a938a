#pragma once

#include "content/storage/ContentRepository.h"
#include "engine/assets/Assets.h"

namespace vaylorn {

class IRandomSource;

/// The values that a deck can bring.
struct StoryletDeckRange : Described {
    FIELDS(Described, DeckId, Minimum, Maximum)
    int32_t DeckId = 0;
    float Minimum = 0;
    float Maximum = 0;
};

class StoryletDeckLibrary final : public Asset {
public:
    FIELDS(Asset, Entries)

    /// The first one for a deck counts.
    std::vector<StoryletDeckRange> Entries;

    /// −1 for a deck without a range.
    float GetRandomValue(int32_t deckId, IRandomSource& random) const;
};

/// Decks by name, for people who fill in the ranges.
struct ContentTableInverse {
    /// Throws `DuplicateKey` for a name that two decks have.
    static std::map<std::string, int32_t> Build(ContentRepository& content);
};

}  // namespace vaylorn
