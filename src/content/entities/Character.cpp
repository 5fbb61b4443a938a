#include "content/entities/Character.h"

#include "content/entities/ContentRoot.h"
#include "content/entities/Quality.h"
#include "content/time/TimestampedValue.h"
#include "engine/base/Random.h"

namespace vaylorn {

DEFINE_FIELDS(CharacterQuality, QualityAmount, Number1, Bonus, SecondQuality, OptionalNumber, Text,
              EquippedEntry)
DEFINE_FIELDS(Character, IdentifiedEntity, Qualities, Name, Root, Text1, Text2, Text3, UniqueKey, LongValue1,
              LongValue2, Text4, Text5, Text6, Text7, Text8, Text9, Text10, Text11, Text12, Number1, Number2,
              Number3, Flag1, Number4, Number5, Flag2, Flag3, Flag4, Flag5, Kind1, Kind2, Flag6, Number6,
              Number7, Text13, CreatedAt, Date1, Date2, Text14, Text15, RootLinks, Number8, Number9, Number10)
DEFINE_FIELDS(CharacterRootLink, IdentifiedEntity, Root, Kind, Character)

int32_t CharacterQuality::EffectiveAmount() const {
    // Wraps around like the stored numbers.
    return static_cast<int32_t>(int64_t{Amount} + Bonus);
}

Character::Character()
    : Qualities(List<Shared<CharacterQuality>>::Empty()),
      RootLinks(List<Shared<CharacterRootLink>>::Empty()),
      CreatedAt(TimestampedValue::Shared().GetValue()) {
    AssignNewKey();
}

Character::Character(std::string name) : Character() { Name = std::move(name); }

void Character::AssignNewKey() { UniqueKey = NewGuid(); }

}  // namespace vaylorn
