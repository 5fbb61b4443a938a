#include "content/entities/Quality.h"

#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Storylet.h"

namespace vaylorn {

DEFINE_FIELDS(Quality, NamedEntity, Possessions, Flag1, Text1, Text2, Text3, Text4, Text5, Text6, MaxLevel,
              Text7, Number1, UsesChangePoints, PointsCap, Text8, Flag2, Text9, Number2, OptionalNumber1,
              Root, Number3, Flag3, Group, QualityLink1, QualityLink2, Flag4, Flag5, Amounts, Text10,
              QualityLink3, StoryletLink, ChallengeKind, ChallengeScaler, Number6, Number7, Category, Text11,
              Text12, Text13, Text14, Text15)
DEFINE_FIELDS(QualityNestedPossession, CharacterQuality, LinkedQuality)

Quality::Quality() : Quality("", true, "", "", 0, 0) {}

Quality::Quality(std::string name, bool flag5, std::string text3, std::string text2, int32_t number6,
                 int32_t number7)
    : Quality(0) {
    Name = std::move(name);
    Flag5 = flag5;
    Text3 = std::move(text3);
    Text2 = std::move(text2);
    Number6 = number6;
    Number7 = number7;
    UsesChangePoints = number7 == 1;
    PointsCap = 50;
    ChallengeScaler = 60;
    Number2 = 2;
    Possessions = List<Shared<QualityNestedPossession>>::Empty();
    Amounts = List<Shared<QualityAmount>>::Empty();
}

Quality::Quality(int32_t id) : Text6(DefaultHeading) { Id = id; }

}  // namespace vaylorn
