#pragma once

#include "content/entities/QualityRecords.h"
#include "content/holders/QualityHolder.h"

namespace vaylorn {

class CharacterRootLink;
class ContentRoot;

/// One quality as somebody holds it.
class CharacterQuality : public QualityAmount {
public:
    ENTITY_DECLARED

    /// Change points towards the next level.
    int32_t Number1 = 0;
    /// What equipment adds to the level.
    int32_t Bonus = 0;
    /// Carried along by some effects.
    Shared<vaylorn::Quality> SecondQuality;
    std::optional<int32_t> OptionalNumber;
    /// The holder's own name for it.
    std::optional<std::string> Text;
    /// The entry of the item in this slot.
    Shared<CharacterQuality> EquippedEntry;

    /// The level with equipment; every question about a level means this one.
    int32_t EffectiveAmount() const;
    /// The name as its holder knows it; with levels "Nerve 3" or "Wounds: a scratch".
    std::string NameLabel(bool withLevels) const;

    std::string_view FieldOutsideRecords() const override { return "EquippedEntry"; }
};

/// The stored record of a player character.
class Character : public IdentifiedEntity, public QualityHolder {
public:
    ENTITY_DECLARED

    Character();
    explicit Character(std::string name);

    List<Shared<CharacterQuality>> Qualities;
    List<Shared<CharacterRootLink>> RootLinks;
    std::optional<std::string> Name;
    /// A new one for each character.
    std::optional<std::string> UniqueKey;
    Shared<ContentRoot> Root;
    std::optional<int64_t> LongValue1, LongValue2;
    std::optional<std::string> Text1, Text2, Text3, Text4, Text5, Text6, Text7, Text8, Text9, Text10, Text11,
        Text12, Text13, Text14, Text15;
    int32_t Number1 = 0, Number2 = 0, Number3 = 0, Number4 = 0, Number5 = 0, Number6 = 0, Number7 = 0,
            Number8 = 0, Number9 = 0, Number10 = 0;
    bool Flag1 = false, Flag2 = true, Flag3 = true, Flag4 = true, Flag5 = true, Flag6 = false;
    int32_t Kind1 = 0, Kind2 = 0;
    DateTime CreatedAt;
    std::optional<DateTime> Date1, Date2;

    void AssignNewKey();
    bool HasTextPairA() const { return Text5 && Text6; }
    bool HasTextPairB() const { return Text8 && Text9; }
    bool HasText10() const { return Text10.has_value(); }
    bool UsesText13Only() const { return Text13 && !HasTextPairB() && !HasText10(); }
    bool HasBothTexts() const;
    bool HasAnyTextSet() const { return HasTextPairB() || HasText10() || HasTextPairA(); }
    /// `isStrict` also asks for `Number3` and `Flag1`.
    bool PassesTextCheck(bool isStrict) const;
    /// What the character is to a root: its own kind, or the kind of its link there if that is higher.
    int32_t KindForRoot(const ContentRoot& root) const;
    bool KindForRootAtLeast(const ContentRoot& root, int32_t kind) const { return KindForRoot(root) >= kind; }

    int32_t KindNumber() const override { return HolderKinds::StoredCharacter; }

    bool LosesTimesInRecords() const override { return true; }

protected:
    size_t EntryCount() const override;
    CharacterQuality& EntryAt(size_t index) const override;
    Shared<CharacterQuality> AddEntry(const Shared<Quality>& quality) override;
};

/// What a character is to one content root.
class CharacterRootLink : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    Shared<ContentRoot> Root;
    int32_t Kind = 0;
    Shared<vaylorn::Character> Character;
};

}  // namespace vaylorn
