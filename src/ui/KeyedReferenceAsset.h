#pragma once

#include "engine/assets/Sprite.h"

namespace vaylorn {

/// The signs of an interface in one file. Those of screens and of stores can be asked for by name.
class KeyedReferenceAsset final : public Asset {
public:
    FIELDS(Asset, Outfitting, Character, Journal, Hold, Previous, Next, Close, Lock, Fuel, Supplies, Hull,
           Crew, Met, Unmet)

    Ref<Sprite> Outfitting, Character, Journal, Hold;
    Ref<Sprite> Previous, Next, Close, Lock;
    Ref<Sprite> Fuel, Supplies, Hull, Crew;
    Ref<Sprite> Met, Unmet;

    /// Empty for any other name.
    Ref<Sprite> Get(std::string_view key) const {
        const std::pair<std::string_view, Ref<Sprite>> named[] = {{"Outfitting", Outfitting},
                                                                  {"Character", Character},
                                                                  {"Journal", Journal},
                                                                  {"Hold", Hold},
                                                                  {"Fuel", Fuel},
                                                                  {"Supplies", Supplies},
                                                                  {"Hull", Hull},
                                                                  {"Crew", Crew}};
        const auto found = std::ranges::find(named, key, [](const auto& entry) { return entry.first; });
        return found == std::end(named) ? nullptr : found->second;
    }
};

}  // namespace vaylorn
