#include "chart/libraries/FixedIdTables.h"
#include "chart/libraries/StoryletDeckLibrary.h"
#include "content/CategoryCodes.h"
#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/Market.h"
#include "content/entities/QualityMilestone.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Venture.h"
#include "content/storage/ContentRepository.h"
#include "engine/platform/StoreClient.h"
#include "narrative/AchievementEntries.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/QualityChangeText.h"
#include "narrative/viewmodels/StoryletViewModels.h"
#include "rules/KnownQualities.h"
#include "rules/challenges/DiceRoller.h"
#include "state/IGameState.h"
#include "support/LogCapture.h"
#include "support/SampleWorldTest.h"
#include "world/captain/IAchievementService.h"
#include "world/captain/SessionCharacter.h"
#include "world/vessel/fittings/IEquipmentService.h"

namespace vaylorn {
namespace {

/// From there on the ids are those of other authors, who may want it otherwise.
constexpr int32_t firstForeignId = 500000;

/// All scenes, prefabs and data assets as one text.
std::string ReadThingsOfTheWorld() {
    std::string all;
    for (const std::string& file : Assets::Files()) {
        if (file.ends_with(".json") && !file.starts_with("content/")) all += Assets::ReadFile(file);
    }
    return all;
}

class ShippedContentTest : public SampleGameTest {
protected:
    ShippedContentTest() {
        Services.Resolve<ICharacterTemplateSource>().Get(8596)->ApplyTo(*Captain, Qualities);
        GoTo(107259);
    }
    ~ShippedContentTest() override { DiceRoller::Instance().ClearForcedResult(); }

    void GoTo(int32_t place) const {
        Captain->CurrentContext = Contexts.Get(place);
        Captain->CurrentGroup = Captain->CurrentContext->Group;
    }
    int32_t Level(int32_t quality) const { return Captain->GetEffectiveLevelByKey(quality); }
    bool IsOnOffer(int32_t storylet) const {
        const List<Shared<Storylet>> offers = Storylets.AvailableStorylets(*Captain);
        return std::any_of(offers.begin(), offers.end(),
                           [&](const auto& one) { return one->Id == storylet; });
    }
    /// Plays one choice of the storylet and gives the outcome's id.
    int32_t Play(int32_t storylet, int32_t choice) const {
        if (Captain->CurrentStorylet != Storylets.Get(storylet)) {
            EXPECT_TRUE(Captain->TryBeginStorylet(Storylets.Get(storylet)).Success) << storylet;
        }
        for (const Shared<Branch>& branch : Storylets.AvailableBranches(storylet, *Captain)) {
            if (branch->Id == choice) branch->Choose(*Captain);
        }
        const int32_t outcome = Captain->CurrentStorylet->Id;
        Captain->CompleteStorylet();
        return outcome;
    }

    IStoryletRepository& Storylets = Services.Resolve<IStoryletRepository>();
    IStoryContextRepository& Contexts = Services.Resolve<IStoryContextRepository>();
    IQualityRepository& Qualities = Services.Resolve<IQualityRepository>();
    const Shared<CharacterEquipmentModel> Captain = MakeShared<CharacterEquipmentModel>();
};

TEST_F(ShippedContentTest, EveryStoryletCanBeReachedAndEveryChoicePlayed) {
    std::set<int32_t> reached(FixedStorylets::All.begin(), FixedStorylets::All.end());
    for (const Shared<Quality>& item : Qualities.GetAll()) {
        if (item->StoryletLink) reached.insert(item->StoryletLink->Id);
    }
    const std::function<void(const Shared<Storylet>&)> play = [&](const Shared<Storylet>& storylet) {
        if (storylet->StoryletLink) reached.insert(storylet->StoryletLink->Id);
        if (storylet->HasNoBranches()) return;
        for (const Shared<Branch>& branch : storylet->Branches) {
            for (const int32_t dice : {1, 100}) {
                const LogCapture log;
                DiceRoller::Instance().SetForcedResult(dice);
                Captain->BeginStorylet(storylet, true);
                EXPECT_TRUE(Captain->CurrentStorylet == storylet) << storylet->Id << " doesn't open";
                branch->Choose(*Captain);
                EXPECT_FALSE(Captain->CurrentStorylet == storylet)
                    << "the choice " << branch->Id << " leads nowhere";
                EXPECT_EQ(log.Text(), "") << "what the choice " << branch->Id << " logs";
                Captain->CurrentStorylet = nullptr;
            }
            for (const Shared<Storylet>& outcome : branch->AllOutcomes()) play(outcome);
        }
    };
    for (const Shared<Storylet>& storylet : Storylets.GetAll()) {
        if (storylet->Context2) GoTo(storylet->Context2->Id);
        play(storylet);
        const std::string kind = storylet->Profile->Text1.value_or("");
        if (storylet->Profile->Number2 == 10 || kind == "sailing") reached.insert(storylet->Id);
        if (kind == IStoryletRepository::ProfileKeyText && storylet->Kind1 == 10)
            reached.insert(storylet->Id);
    }
    const std::string things = ReadThingsOfTheWorld();
    for (const Shared<Storylet>& storylet : Storylets.GetAll()) {
        const bool isOfAThing = things.find(std::to_string(storylet->Id)) != std::string::npos;
        EXPECT_TRUE(isOfAThing || reached.contains(storylet->Id)) << "nothing leads to " << storylet->Id;
    }
}

TEST_F(ShippedContentTest, TheStoriesRaiseWhatEachAchievementAsksFor) {
    LocalStoreClient& store = dynamic_cast<LocalStoreClient&>(Services.Resolve<IStoreClient>());
    Services.Resolve<IGameState>().IsPlatformClientReady = store.Start();
    Services.Resolve<ICharacterProvider>().SetCurrent(Captain);
    auto& achievements = Services.Resolve<IAchievementService>();
    achievements.SubscribeAll();

    // Each gain is taken again and again, until it has closed the way to its own choice.
    constexpr int32_t often = 100;
    const auto isClosed = [&](const auto& owner) {
        return owner.Requirements && std::ranges::any_of(owner.Requirements, [&](const auto& requirement) {
                   return requirement->UpperBound && !requirement->UpperBoundHolds(Captain.TryGet());
               });
    };
    std::set<int32_t> officersPosts;
    const auto gain = [&](const QualityEffect& effect) {
        const Shared<Quality> quality = effect.Quality;
        if (quality->Category == Categories::Officer) officersPosts.insert(quality->QualityLink1->Id);
        if (effect.AmountExpression || effect.SetToExpression) {
            Captain->ChangeQuality(quality, 1);
        } else if (effect.SetTo ? *effect.SetTo > Level(quality->Id) : effect.Amount > 0) {
            Captain->MatchEntry(effect);
        }
    };
    const std::function<void(const Storylet&, const Storylet&)> play = [&](const auto& top,
                                                                           const auto& page) {
        if (page.HasNoBranches()) return;
        for (const Shared<Branch>& branch : page.Branches) {
            for (const Shared<Storylet>& outcome : branch->AllOutcomes()) {
                for (int32_t times = 0; times < often; ++times) {
                    for (const Shared<StoryletEffect>& effect : outcome->Effects) gain(*effect);
                    if (isClosed(top) || isClosed(*branch)) break;
                }
                play(top, *outcome);
            }
        }
    };
    for (const Shared<Storylet>& storylet : Storylets.GetAll()) play(*storylet, *storylet);

    achievements.SubscribeAll();
    achievements.CheckAll();
    achievements.ProgressAtTurningPoint();
    achievements.ProgressDebtFree();
    achievements.CheckOwnFlag();
    for (const AchievementEntry& entry : AchievementEntries) {
        // These two are for what the captain wears and where the vessel has been.
        if (entry.Number == Achievement::FiveOfficers || entry.Number == Achievement::AllWaters) continue;
        EXPECT_TRUE(store.HasAchievement(std::string(entry.ApiName))) << "no story earns " << entry.ApiName;
    }
    EXPECT_EQ(officersPosts.size(), 5u) << "officers who share a post don't count together";
}

TEST_F(ShippedContentTest, ACaptainFindsOutAboutTheWreck) {
    EXPECT_TRUE(IsOnOffer(300600));
    EXPECT_FALSE(IsOnOffer(300630));
    const int32_t money = Level(131137), learning = Level(131140);

    // A lost challenge teaches a little and leads nowhere.
    DiceRoller::Instance().SetForcedResult(100);
    EXPECT_EQ(Play(300600, 300603), 300604);
    EXPECT_GT(Level(131140), learning);
    EXPECT_TRUE(IsOnOffer(300600));

    EXPECT_EQ(Play(300600, 300601), 300602);
    EXPECT_EQ(Level(131137), money - 20);
    EXPECT_FALSE(IsOnOffer(300600));
    EXPECT_TRUE(IsOnOffer(300630));

    EXPECT_EQ(Play(300720, 300721), 300722);
    EXPECT_TRUE(IsOnOffer(300610));
    EXPECT_EQ(Play(300610, 300611), 300612);
    ASSERT_TRUE(Captain->HasCurrentStorylet()) << "the log's last page leads on";
    EXPECT_EQ(Play(300620, 300621), 300622);
    EXPECT_EQ(Level(200020), 1);
    EXPECT_EQ(Qualities.Get(200021)->DescribeLevel(Level(200021)), "[done]You know why she stayed.");
}

TEST_F(ShippedContentTest, AnEndFulfilsTheWishForItAndNoOther) {
    constexpr int32_t fortune = 200032, edge = 200033;
    for (const auto& [choice, fulfilled, other] :
         {std::tuple(310705, fortune, edge), std::tuple(310703, edge, fortune)}) {
        for (const auto& [quality, level] : std::map<int32_t, int32_t>{{200052, 3},
                                                                       {210010, 1},
                                                                       {210011, 0},
                                                                       {131137, 3000},
                                                                       {137747, 2},
                                                                       {fortune, 1},
                                                                       {edge, 1}}) {
            Captain->SetQualityValue(Qualities.Get(quality), level);
        }
        Play(310700, choice);
        EXPECT_EQ(Level(fulfilled), 0) << choice;
        EXPECT_EQ(Level(other), 1) << choice;
    }
}

TEST_F(ShippedContentTest, ACaptainIsAddressedAsChosen) {
    const auto& texts = Services.Resolve<QualityChangeText>();
    const Shared<Quality> form = Qualities.Get(IKnownQualities::NamePartsId);
    for (const auto& [level, words] : {std::pair(0, "Captain, they say"),
                                       {1, "Captain, they say"},
                                       {3, "Madam, she say"},
                                       {4, "Sir, he say"},
                                       {6, "Doctor, they say"}}) {
        Captain->SetQualityValue(form, level);
        EXPECT_EQ(texts.ProcessText("{sir}, {they} say", Captain.TryGet()), words);
    }
}

TEST_F(ShippedContentTest, EveryStoryOfAPortHasSomethingToChoose) {
    Services.Resolve<ICharacterProvider>().SetCurrent(Captain);
    const auto& texts = Services.Resolve<QualityChangeText>();
    for (const Shared<Storylet>& storylet : Storylets.GetAll()) {
        if (storylet->Profile->Number2 != 10) continue;
        // What may hide a choice, each just below, at and above its bounds.
        std::map<int32_t, std::set<int32_t>> levels;
        for (const Shared<Branch>& branch : storylet->Branches) {
            if (!branch->Requirements) continue;
            for (const Shared<BranchRequirement>& requirement : branch->Requirements) {
                if (requirement->Flag1) continue;
                for (const auto& bound : {requirement->ResolveLowerBound(Captain.TryGet()),
                                          requirement->ResolveUpperBound(Captain.TryGet())}) {
                    for (int32_t off = -1; bound && off <= 1; ++off)
                        levels[requirement->Quality->Id].insert(std::max(0, *bound + off));
                }
            }
        }
        const std::function<void(decltype(levels)::const_iterator)> tryAll = [&](auto quality) {
            if (quality != levels.end()) {
                for (const int32_t level : quality->second) {
                    Captain->SetQualityValue(Qualities.Get(quality->first), level);
                    tryAll(std::next(quality));
                }
            } else if (storylet->RequirementsMet(Captain.TryGet())) {
                EXPECT_FALSE(
                    StoryletViewModel(*storylet, *Captain, texts, BranchList::Visible).Branches->empty())
                    << storylet->Id << " is offered to a captain from whom all its choices are hidden";
            }
        };
        tryAll(levels.begin());
    }
}

TEST_F(ShippedContentTest, AChanceDoesNotComeAgainAtOnce) {
    const auto prepare = [&](const Storylet& storylet) {
        GoTo(106858);
        for (const Shared<StoryletRequirement>& requirement : storylet.Requirements) {
            const auto upper = requirement->ResolveUpperBound(Captain.TryGet());
            const auto lower = requirement->ResolveLowerBound(Captain.TryGet());
            Captain->SetQualityValue(requirement->Quality, lower ? *lower : upper.value_or(0));
        }
        EXPECT_TRUE(storylet.RequirementsMet(Captain.TryGet())) << storylet.Id;
    };
    for (const Shared<Storylet>& storylet : Storylets.GetAll()) {
        if (storylet->Profile->Text1 != "sailing" || storylet->Id >= firstForeignId) continue;
        if (storylet->Flag4) {
            prepare(*storylet);
            EXPECT_TRUE(Captain->TryBeginStorylet(storylet).Success) << storylet->Id;
            Captain->LeaveStorylet();
            EXPECT_FALSE(storylet->RequirementsMet(Captain.TryGet()))
                << storylet->Id << " may come again at once, when it was left";
        }
        for (const Shared<Branch>& branch : storylet->Branches) {
            prepare(*storylet);
            Captain->BeginStorylet(storylet, true);
            branch->Choose(*Captain);
            Captain->CompleteStorylet();
            EXPECT_FALSE(storylet->RequirementsMet(Captain.TryGet()))
                << storylet->Id << " may come again at once, after the choice " << branch->Id;
        }
    }
}

TEST_F(ShippedContentTest, WhatIsToldInWordsNeverGoesOnInNumbers) {
    for (const Shared<Quality>& quality : Qualities.GetAll()) {
        // The level of a region says where the captain is, and is never told of.
        const bool isTold =
            quality->Number7 != Quality::CountedKind && quality->Category != Categories::Region;
        if (!isTold || !quality->FindConditionalText(1, false)) continue;
        EXPECT_TRUE(quality->MaxLevel && quality->FindConditionalText(*quality->MaxLevel, false))
            << quality->Name.value_or("") << " has no words for its highest level";
    }
}

TEST_F(ShippedContentTest, NothingIsBoughtWhereSomebodyPaysMoreForIt) {
    constexpr int32_t crowns = 131137;
    const auto price = [](const std::optional<std::string>& text) {
        return ParseInt(text.value_or("")).value_or(0);
    };
    for (const Shared<StoryContext>& port : Contexts.GetAll()) {
        if (!port->Market || port->Id >= firstForeignId) continue;
        // By good, the least that it costs here and the most that is paid for it.
        std::map<std::string, std::pair<int32_t, int32_t>> prices;
        const auto note = [&](const Quality& good, int32_t cost, int32_t paid) {
            auto& [least, most] =
                prices.try_emplace(*good.Name, std::numeric_limits<int32_t>::max(), 0).first->second;
            if (cost > 0) least = std::min(least, cost);
            most = std::max(most, paid);
        };
        for (const Shared<MarketStall>& stall : port->Market->Stalls) {
            for (const Shared<MarketOffer>& offer : stall->Offers) {
                if (offer->SecondQuality->Id == crowns) note(*offer->Quality, offer->Number1, offer->Number2);
            }
        }
        for (const Shared<QualityMilestone>& bargain :
             Services.Resolve<IQualityMilestoneRepository>().GetAll()) {
            if (bargain->Text1 == port->Group->Name && bargain->Id < firstForeignId)
                note(*bargain->Quality, price(bargain->Text3), 0);
        }
        for (const Shared<Venture>& prospect : Services.Resolve<IVentureRepository>().GetAll()) {
            if (prospect->Context == port && prospect->Id < firstForeignId)
                note(*prospect->Quality, 0, price(prospect->Text3));
        }
        for (const auto& [good, range] : prices)
            EXPECT_LE(range.second, range.first)
                << *port->Group->Name << " sells " << good << " for less than somebody there pays for it";
    }
}

TEST_F(ShippedContentTest, AuthorsFindNamesById) {
    ContentRepository names(Services.Resolve<IEntityStore>());
    EXPECT_EQ(names.GetQualityNames().at(131137), "Crowns");
    EXPECT_EQ(names.GetProfileNames().at(3), "sailing");
    EXPECT_EQ(ContentTableInverse::Build(names).at("sailing"), 3);
}

class EquipmentSlotTest : public ShippedContentTest {
protected:
    EquipmentSlotTest() {
        State.IsVesselDocked.Set(true);
        Services.Resolve<ICharacterProvider>().SetCurrent(Captain);
    }
    Shared<EquipmentSlot> Slot(int32_t kind, int32_t grade = 1) const {
        for (const Shared<EquipmentSlot>& slot : Captain->EquipmentSlots) {
            if (slot->SlotKindId == kind && slot->Grade == grade) return slot;
        }
        return nullptr;
    }
    void SailIn(int32_t ship) {
        Captain->ChangeQuality(Qualities.Get(ship), 1);
        EXPECT_TRUE(Captain->Equip(Qualities.Get(ship), true).IsSuccess());
        Slots.Initialize();
    }

    IGameState& State = Services.Resolve<IGameState>();
    IEquipmentService& Slots = Services.Resolve<IEquipmentService>();
};

TEST_F(EquipmentSlotTest, ItemsAreFittedInPortAndOnlyWhereTheyBelong) {
    const Quality& harpoon = *Qualities.Get(131234);
    ASSERT_TRUE(Slots.EquipEntityById(harpoon, false).IsSuccess());
    const auto holder = Slot(EquipmentSlot::LightWeapon, 2);
    EXPECT_TRUE(holder->Item) << "this ship has only the second mount";
    EXPECT_EQ(Slots.CountEquipped(*Captain, 131234), 1);
    EXPECT_FALSE(Slots.EquipEntityById(harpoon, false).IsSuccess()) << "there is only one";
    EXPECT_FALSE(Slots.EquipEntityById(*Qualities.Get(131137), false).IsSuccess());

    State.IsVesselDocked.Set(false);
    EXPECT_FALSE(Slots.Unequip(holder).IsSuccess());
    State.IsVesselDocked.Set(true);
    EXPECT_TRUE(Slots.Unequip(holder).IsSuccess());
    Captain->ChangeQuality(Qualities.Get(131234), 2);
    EXPECT_EQ(Slots.GetUnequippedItems(*Captain).size(), 4u) << "three harpoon guns and a gull";

    Captain->ChangeQuality(Qualities.Get(140436), 1);
    EXPECT_TRUE(Slots.EquipEntityById(*Qualities.Get(140436), false).IsSuccess());
    EXPECT_TRUE(Slots.GetSpecialItem());
    EXPECT_FALSE(Slots.Unequip(Slot(EquipmentSlot::SpecialItem)).IsSuccess());
}

TEST_F(EquipmentSlotTest, TheSlotsFollowTheShip) {
    const auto count = [&](int32_t kind) {
        const auto slots = Captain->GetAvailableSlots();
        return std::count_if(slots.begin(), slots.end(),
                             [&](const auto& s) { return s->SlotKindId == kind; });
    };
    EXPECT_EQ(count(70005), 1);
    SailIn(200002);
    EXPECT_EQ(count(70005), 3);
    EXPECT_EQ(count(EquipmentSlot::AnyWeapon), 2);
    SailIn(200001);
    EXPECT_EQ(count(70005), 1);

    Captain->EquipmentSlots.Clear();
    Captain->EquipmentSlots.Add(MakeShared<EquipmentSlot>(EquipmentSlot::AnyWeapon, 2));
    Slots.EnsureDefaultSlots();
    EXPECT_EQ(Captain->EquipmentSlots.Count(), Slots.DefaultLayout().size());
    EXPECT_EQ(Captain->EquipmentSlots[1]->Grade, 1);
}

}  // namespace
}  // namespace vaylorn
