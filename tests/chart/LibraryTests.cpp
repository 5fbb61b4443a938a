#include "chart/libraries/ContentLibraries.h"
#include "chart/libraries/DeedLibrary.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "chart/libraries/FixedIdTables.h"
#include "chart/libraries/FixedTexts.h"
#include "chart/libraries/GamepadIconLibrary.h"
#include "chart/libraries/LevelProgression.h"
#include "chart/libraries/PlayerShipLibrary.h"
#include "chart/libraries/StoryletDeckLibrary.h"
#include "chart/libraries/TierColors.h"
#include "engine/base/Json.h"
#include "rules/session/CharacterEquipmentModel.h"
#include "support/Content.h"
#include "support/EngineTest.h"
#include "support/SampleWorldTest.h"
#include "world/captain/SessionCharacter.h"
#include "world/things/scouts/Scouts.h"
#include "world/vessel/fittings/CharacterStatLookup.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Qualities : IQualityRepository {
    Shared<Quality> Get(int32_t id) override { return Known[id]; }
    List<Shared<Quality>> GetAll() override { return nullptr; }
    Shared<Quality> GetByKey(const std::string&) override { return nullptr; }

    std::map<int32_t, Shared<Quality>> Known;
};

class LibraryTest : public EngineTest {
protected:
    LibraryTest() {
        for (const int32_t id : {1, 2, 3}) qualities.Known[id] = MakeQuality(id);
        Hold(character, qualities.Known[1], 5);
    }

    Qualities qualities;
    Character character;
};

TEST_F(LibraryTest, StoredBoundsAndEffectsMeanWhatTheySay) {
    const struct {
        std::optional<int32_t> Given;
        int32_t Stored;
        std::optional<int32_t> Meant;
    } cases[] = {{std::nullopt, -1, std::nullopt},
                 {3, 3, 3},
                 {0, 0, 0},
                 {-4, 4, 4},
                 {INT32_MIN, INT32_MAX, INT32_MAX}};
    for (const auto& [given, stored, meant] : cases) {
        const SerializedQualityRequirement requirement(5, given, std::nullopt);
        EXPECT_EQ(requirement.MinLevel, stored);
        EXPECT_EQ(requirement.ToRuntime()->LowerBound, meant);
        EXPECT_EQ(requirement.ToRuntime()->UpperBound, std::nullopt);
        EXPECT_EQ(requirement.ToRuntime()->Quality->Id, 5);
    }
    SerializedQualityEffect effect;
    Json::Read(R"({"QualityId": 2, "Value": 4, "Operation": "SetTo"})", effect);
    EXPECT_EQ(effect.ToRuntime(qualities)->SetTo, 4);
    effect.Operation = EffectOperation::ChangeBy;
    EXPECT_EQ(effect.ToRuntime(qualities)->Amount, 4);
    EXPECT_EQ(effect.ToRuntime(qualities)->SetTo, std::nullopt);

    SerializedExpressionRequirement expression;
    expression.QualityId = 1;
    expression.MaxExpression = "[level:1] + 1";
    EXPECT_EQ(expression.ToRuntime(character)->UpperBound, 6);
    EXPECT_EQ(expression.ToRuntime(character)->LowerBound, std::nullopt);
}

TEST_F(LibraryTest, AHolderAsksForWhatItsRequirementsSay) {
    BoostProfile item;
    EXPECT_TRUE(item.CanBeUsedBy(character));
    item.SetRequirement(*qualities.Known[1], 6, std::nullopt);
    EXPECT_FALSE(item.CanBeUsedBy(character));
    item.SetRequirement(*qualities.Known[1], 5, 5);
    EXPECT_TRUE(item.CanBeUsedBy(character));
    EXPECT_EQ(item.Requirements.size(), 1u);
    item.SetRequirement(*qualities.Known[2], 1, std::nullopt);
    EXPECT_FALSE(item.CanBeUsedBy(character));
    EXPECT_TRUE(item.RemoveRequirement(*qualities.Known[2]));
    EXPECT_FALSE(item.RemoveRequirement(*qualities.Known[2]) || item.HasRequirement(*qualities.Known[2]));
    EXPECT_TRUE(item.HasRequirement(*qualities.Known[1]) && item.CanBeUsedBy(character));
}

TEST_F(LibraryTest, TheCatalogueHoldsWhatTheContentKnows) {
    EquipmentLibrary library;
    for (const int32_t id : {3, 9, 1}) {
        EquipmentItem& item = World::Get().Create("Item").Add<EquipmentItem>();
        item.QualityId = id;
        library.Items.emplace_back(item);
    }
    const LogCapture log;
    EquipmentCatalog catalog(library, qualities);
    EXPECT_THAT(catalog.All(), ElementsAre(library.Items[0], library.Items[2]));
    EXPECT_EQ(catalog.Get(1)->Quality, qualities.Known[1]);
    EXPECT_FALSE(catalog.Get(9));
    EXPECT_THAT(log.Text(), HasSubstr("has no quality: 9"));
}

TEST_F(LibraryTest, ADeedIsOpenUntilItIsOwned) {
    DeedLibrary library;
    Json::Read(R"({"Entries": [{"QualityId": 2, "Requirements": [{"QualityId": 1, "MinLevel": 5}]},
                               {"QualityId": 3, "Requirements": [{"QualityId": 1, "MinLevel": 6}]},
                               {"QualityId": 1}]})",
               library);
    const std::vector<DeedEntry>& deeds = library.GetLinkedEntries(qualities);
    std::vector<bool> open;
    for (const DeedEntry& deed : deeds) open.push_back(deed.MatchesUnowned(character));
    EXPECT_THAT(open, ElementsAre(true, false, false));
    EXPECT_TRUE(deeds[2].IsOwnedBy(character));

    const Shared<Quality> old = std::exchange(qualities.Known[2], MakeQuality(2));
    EXPECT_EQ(library.GetLinkedEntries(qualities)[0].Quality.TryGet(), old.TryGet());
    library.ResetLinkedEntries();
    EXPECT_EQ(library.GetLinkedEntries(qualities)[0].Quality.TryGet(), qualities.Known[2].TryGet());
}

TEST_F(LibraryTest, ButtonsHaveTheIconsOfTheirPlaces) {
    std::deque<Sprite> sprites(10);
    GamepadIconLibrary library;
    for (Sprite& sprite : sprites) library.Icons.emplace_back(sprite);
    EXPECT_EQ(library.GetByKey(28), Ref(sprites[9]));
    EXPECT_FALSE(library.GetByKey(27));
    EXPECT_FALSE(library.GetAt(-1));
    EXPECT_THROW(library.GetByKey(5), KeyNotFound);
}

TEST_F(LibraryTest, TiersHaveColoursAndDecksHaveRanges) {
    WriteAsset("data/Tiers.json", R"({"type": "TierColors", "Entries": [{"Tier": 2, "Tint": "#8FC7A2"}]})");
    WriteAsset("data/Twice.json", R"({"type": "TierColors", "Entries": [{"Tier": 2}, {"Tier": 2}]})");
    Assets::Register<TierColors>();
    const Ref<TierColors> tiers = Assets::Load<TierColors>("data/Tiers");
    EXPECT_EQ(tiers->GetColorTag(2), "<color=#8FC7A2>");
    EXPECT_EQ(tiers->GetColorTag(7), "<color=#FFFFFF>");
    EXPECT_THROW(Assets::Load<TierColors>("data/Twice"), DataError);

    StoryletDeckLibrary decks;
    decks.Entries.resize(2);
    decks.Entries[0].DeckId = decks.Entries[1].DeckId = 5;
    decks.Entries[0].Minimum = decks.Entries[0].Maximum = 2.5f;
    EXPECT_EQ(decks.GetRandomValue(5, GameRandom::Shared()), 2.5f);
    EXPECT_EQ(decks.GetRandomValue(6, GameRandom::Shared()), -1);
}

TEST_F(LibraryTest, UnknownShipsAreTakenForTheFirst) {
    PlayerShipLibrary ships;
    const CharacterStatLookup lookup(ships);
    {
        const LogCapture capture;
        EXPECT_FALSE(lookup.GetPicture(7));
        EXPECT_THAT(capture.Text(), HasSubstr("picture of the ship 7"));
        EXPECT_EQ(lookup.GetSlotCount(7, 70004), 0);
    }
    Json::Read(R"({"Entries": [{"QualityId": 7, "PrefabName": "Sloop", "Slots": {"70004": 2}},
                               {"QualityId": 8, "PrefabName": "Hulk"}]})",
               ships);
    EXPECT_EQ(lookup.GetPrefabName(8), "Hulk");
    EXPECT_EQ(lookup.GetPrefabName(9), "Sloop");
    EXPECT_EQ(lookup.GetSlotCount(9, 70004), 2);
    EXPECT_EQ(lookup.GetSlotCount(7, 70011), 0);
}

TEST_F(LibraryTest, ATemplateGivesQualitiesAndWhatLiesInSlots) {
    const Shared<Quality> slot = qualities.Known[3];
    const Shared<Quality> ship = qualities.Known[2];
    slot->Flag3 = true;
    slot->Number7 = ship->Number7 = 2;
    ship->QualityLink1 = slot;
    SessionCharacter start;
    Json::Read(R"({"Qualities": [{"QualityId": 3, "Value": 1, "ItemId": 2}, {"QualityId": 9, "Value": 1},
                                 {"QualityId": 1, "Value": 40}]})",
               start);
    const LogCapture log;
    CharacterEquipmentModel captain;
    start.ApplyTo(captain, qualities);
    EXPECT_EQ(captain.GetLevel(qualities.Known[1]), 40);
    EXPECT_EQ(captain.GetEntry(slot)->EquippedEntry->Quality, ship);
    EXPECT_THAT(log.Text(), HasSubstr("there is no quality 9"));
}

TEST_F(LibraryTest, AComponentThatIsGoneHasNoObject) {
    GameObject& object = World::Get().Create("Gun");
    const Ref<Component> component = object.Add<EquipmentItem>();
    EXPECT_EQ(ContentLibraries::SafeGetGameObject(component), Ref(object));
    World::Get().Clear();
    const LogCapture log;
    EXPECT_FALSE(ContentLibraries::SafeGetGameObject(component));
    EXPECT_EQ(log.Lines.size(), 1u);
}

/// What the code counts on in the tables of the sample world.
TEST_F(SampleWorldTest, KeepsWhatTheLibrariesNeed) {
    const NameLists& names = NameLists::Get();
    ASSERT_EQ(names.FirstNames.size(), 290u);
    ASSERT_EQ(names.SecondNames.size(), 286u);
    EXPECT_EQ(names.FirstNames[10], names.FirstNames[11]);
    EXPECT_EQ(names.SecondNames[250], names.SecondNames[251]);
    std::set<std::string> different(names.FirstNames.begin(), names.FirstNames.end());
    different.insert(names.SecondNames.begin(), names.SecondNames.end());
    EXPECT_EQ(different.size(), 290u + 286u - 2u);
    const std::vector<std::string>& lines = FlavourTextTable::Get().Lines;
    EXPECT_EQ(std::set<std::string>(lines.begin(), lines.end()).size(), 65u);
    EXPECT_EQ(TextPairTable::Build().size(), 43u);

    const std::vector<LevelRecord>& levels = Assets::Load<LevelProgression>("data/Levels")->Levels;
    ASSERT_EQ(levels.size(), 20u);
    int32_t reached = 0;
    for (const LevelRecord& level : levels) {
        EXPECT_EQ(level.Level, &level - levels.data() + 1);
        EXPECT_EQ(level.Threshold, reached);
        reached += level.Span;
    }
    EXPECT_EQ(levels.back().Threshold, FixedIdTables::UpgradePriceSums.back());

    const Ref<CategoryLabels> labels = Assets::Load<CategoryLabels>("texts/EquipmentKinds");
    const Ref<PlayerShipLibrary> ships = Assets::Load<PlayerShipLibrary>("data/Ships");
    ASSERT_THAT(ships->Entries, testing::Not(IsEmpty()));
    for (int32_t kind = 70004; kind <= 70010; ++kind) {
        EXPECT_NE(labels->Get(kind), "") << kind;
        EXPECT_TRUE(ships->Entries[0].Slots.contains(kind)) << kind;
    }
    EXPECT_EQ(labels->Get(70011), "");

    const std::vector<Ref<EquipmentItem>>& items = Assets::Load<EquipmentLibrary>("data/Equipment")->Items;
    const Ref<Scout> scout = Assets::Load<ScoutLibrary>("data/Scouts")->Scouts.at(0);
    EXPECT_TRUE(std::any_of(items.begin(), items.end(),
                            [&](const auto& item) { return item->QualityId == scout->QualityId; }));
    CharacterTemplates templates;
    EXPECT_TRUE(templates.Get(8596) && templates.Get(9563));
    EXPECT_FALSE(templates.Get(1));
}

}  // namespace
}  // namespace vaylorn
