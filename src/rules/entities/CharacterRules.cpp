#include "content/entities/ContentRoot.h"
#include "content/entities/EntityLists.h"

namespace vaylorn {

namespace {

bool IsFilled(const std::optional<std::string>& text) { return text && !text->empty(); }

}  // namespace

bool Character::HasBothTexts() const { return IsFilled(Text1) && IsFilled(Text3); }

bool Character::PassesTextCheck(bool isStrict) const {
    return HasBothTexts() && (!isStrict || (Number3 != 0 && Flag1));
}

int32_t Character::KindForRoot(const ContentRoot& root) const {
    for (const auto& link : RootLinks) {
        if (link->Root->Id == root.Id) return std::max(Kind1, link->Kind);
    }
    return Kind1;
}

size_t Character::EntryCount() const { return Qualities ? Qualities.Count() : 0; }

CharacterQuality& Character::EntryAt(size_t index) const { return *Qualities[index]; }

Shared<CharacterQuality> Character::AddEntry(const Shared<Quality>& quality) {
    Qualities.Add(NewForQuality<CharacterQuality>(quality));
    return Qualities[Qualities.Count() - 1];
}

}  // namespace vaylorn
