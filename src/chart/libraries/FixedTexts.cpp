#include "chart/libraries/FixedTexts.h"

namespace vaylorn {

const NameLists& NameLists::Get() { return *Assets::Load<NameLists>("texts/Names"); }

const FlavourTextTable& FlavourTextTable::Get() { return *Assets::Load<FlavourTextTable>("texts/ShipNames"); }

std::vector<TextPair> TextPairTable::Build() { return Assets::Load<TextPairTable>("texts/EndTitles")->Pairs; }

std::string CategoryLabels::Get(int32_t category) const {
    const auto found = Labels.find(category);
    return found == Labels.end() ? "" : found->second;
}

}  // namespace vaylorn
