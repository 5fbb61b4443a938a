#pragma once

#include "content/storage/Repositories.h"

namespace vaylorn {

/// The qualities that the code itself knows. A quality that the content lacks is absent.
class IKnownQualities {
public:
    virtual ~IKnownQualities() = default;

    /// One of the captain's four stats.
    static bool IsAttributeQuality(int32_t id) { return id >= GunneryId && id <= NerveId; }
    /// The groups whose members the title watches.
    std::vector<Shared<Quality>> TrackedQualities() const {
        return {GoodsGroup(), ReputationGroup(), StoriesGroup(), PeopleGroup(), OdditiesGroup()};
    }

/// A getter by the word, one by the number, and the number as `HullId`.
#define VAYLORN_KNOWN_QUALITY(id, Word)               \
    static constexpr int32_t Word##Id = id;           \
    Shared<Quality> Word() const { return Find(id); } \
    Shared<Quality> Quality##id() const { return Word(); }

    // The voyage.
    VAYLORN_KNOWN_QUALITY(132055, Day)
    VAYLORN_KNOWN_QUALITY(140391, Fuel)  // barrels of fuel
    VAYLORN_KNOWN_QUALITY(138755, OutOfFuel)
    VAYLORN_KNOWN_QUALITY(131243, BurnRate)  // burn rate of the engine
    VAYLORN_KNOWN_QUALITY(132088, Supplies)
    VAYLORN_KNOWN_QUALITY(138993, OutOfSupplies)
    VAYLORN_KNOWN_QUALITY(139613, StarvingCrew)
    VAYLORN_KNOWN_QUALITY(132096, ReserveSupplies)
    VAYLORN_KNOWN_QUALITY(132186, ReserveSuppliesEaten)
    VAYLORN_KNOWN_QUALITY(140466, Terror)            // terror, 0 to 100
    VAYLORN_KNOWN_QUALITY(131232, MusicLevel)        // level of the music, 1 to 5
    VAYLORN_KNOWN_QUALITY(137747, Soundings)         // third chart service
    VAYLORN_KNOWN_QUALITY(139004, HostileCompany)    // hostile ships or beasts are near
    VAYLORN_KNOWN_QUALITY(134553, Ashore)            // the port's menu holds the captain
    VAYLORN_KNOWN_QUALITY(135094, HarbourPass)       // opens gated entries
    VAYLORN_KNOWN_QUALITY(137375, BehindTheScenery)  // hides scene objects from level 2 on

    // The ship.
    VAYLORN_KNOWN_QUALITY(131240, ShipSlot)  // slot that the ship itself lies in
    VAYLORN_KNOWN_QUALITY(131237, Hull)
    VAYLORN_KNOWN_QUALITY(132352, MostHull)
    VAYLORN_KNOWN_QUALITY(131235, Crew)
    VAYLORN_KNOWN_QUALITY(132353, MostCrew)
    VAYLORN_KNOWN_QUALITY(132788, HoldCapacity)
    VAYLORN_KNOWN_QUALITY(132796, HoldLoad)
    VAYLORN_KNOWN_QUALITY(139870, SmotheredFurnace)  // ends overdrive while held
    VAYLORN_KNOWN_QUALITY(140457, OverdriveRuns)
    VAYLORN_KNOWN_QUALITY(200005, ShipIsLost)  // until another one sails
    VAYLORN_KNOWN_QUALITY(131234, DefaultWeapon)
    VAYLORN_KNOWN_QUALITY(133598, DefaultScout)
    VAYLORN_KNOWN_QUALITY(140436, DefaultSpecialItem)
    VAYLORN_KNOWN_QUALITY(132086, ScoutGroup)
    VAYLORN_KNOWN_QUALITY(133236, FreeScouting)   // scouting costs no supplies
    VAYLORN_KNOWN_QUALITY(133108, UnusableItems)  // worn items that the captain can't use

    // The captain.
    VAYLORN_KNOWN_QUALITY(131137, Money)
    VAYLORN_KNOWN_QUALITY(131138, Gunnery)
    VAYLORN_KNOWN_QUALITY(131139, Cunning)
    VAYLORN_KNOWN_QUALITY(131140, Learning)
    VAYLORN_KNOWN_QUALITY(131141, Nerve)
    VAYLORN_KNOWN_QUALITY(133106, Experience)         // first pool of experience
    VAYLORN_KNOWN_QUALITY(133107, FurtherExperience)  // second pool of experience
    VAYLORN_KNOWN_QUALITY(132996, Rank)               // level reached
    VAYLORN_KNOWN_QUALITY(131233, RanksTakenUp)       // levels applied so far
    VAYLORN_KNOWN_QUALITY(137433, Seniority)          // level applied, 0 to 20
    VAYLORN_KNOWN_QUALITY(131221, SignedOn)           // raised when the captain is created
    VAYLORN_KNOWN_QUALITY(131182, NameParts)          // holds the parts of names
    VAYLORN_KNOWN_QUALITY(133214, QuickMenuBadge)
    VAYLORN_KNOWN_QUALITY(133639, OpensTutorial)
    VAYLORN_KNOWN_QUALITY(138603, PrologueRuns)
    VAYLORN_KNOWN_QUALITY(138815, PrologueHasRun)
    VAYLORN_KNOWN_QUALITY(133856, LoadToggle)  // turned over when a session is loaded
    VAYLORN_KNOWN_QUALITY(474, NeverListed)    // never listed among effects

    // Groups.
    VAYLORN_KNOWN_QUALITY(131168, GoodsGroup)
    VAYLORN_KNOWN_QUALITY(131169, PeopleGroup)
    VAYLORN_KNOWN_QUALITY(131170, StoriesGroup)
    VAYLORN_KNOWN_QUALITY(131171, ReputationGroup)
    VAYLORN_KNOWN_QUALITY(131172, OdditiesGroup)

    // Where the captain has been.
    VAYLORN_KNOWN_QUALITY(136736, HomeWaters)  // regions
    VAYLORN_KNOWN_QUALITY(136733, TheSlack)
    VAYLORN_KNOWN_QUALITY(136734, FarWaters)
    VAYLORN_KNOWN_QUALITY(136735, TheShallows)
    VAYLORN_KNOWN_QUALITY(139624, QuaysVisited)  // docks visited, by kind
    VAYLORN_KNOWN_QUALITY(139625, StationsVisited)
    VAYLORN_KNOWN_QUALITY(139626, WrecksVisited)
    VAYLORN_KNOWN_QUALITY(139627, FarQuaysVisited)
    VAYLORN_KNOWN_QUALITY(137432, KnownInFarWaters)  // mark and date of places of the fourth kind
    VAYLORN_KNOWN_QUALITY(137084, DayOfFarArrival)

    // What achievements are given for.
    VAYLORN_KNOWN_QUALITY(137555, QuietCourse)
    VAYLORN_KNOWN_QUALITY(135650, FriendOfTariffOffice)
    VAYLORN_KNOWN_QUALITY(135651, FriendOfPilots)
    VAYLORN_KNOWN_QUALITY(135652, FriendOfGullKeepers)
    VAYLORN_KNOWN_QUALITY(135653, FriendOfNobody)
    VAYLORN_KNOWN_QUALITY(139041, SongOfThePatience)
    VAYLORN_KNOWN_QUALITY(139003, SongOfTarAndOnions)
    VAYLORN_KNOWN_QUALITY(139480, SongOfTheQueenInTin)
    VAYLORN_KNOWN_QUALITY(139481, SongOfNineFathoms)
    VAYLORN_KNOWN_QUALITY(135639, OutOfHomeWaters)
    VAYLORN_KNOWN_QUALITY(139617, HundredDays)
    VAYLORN_KNOWN_QUALITY(139618, NameAshore)
    VAYLORN_KNOWN_QUALITY(139619, ThousandLeagues)
    VAYLORN_KNOWN_QUALITY(139620, FullHold)
    VAYLORN_KNOWN_QUALITY(139621, MasterOfOneTrade)
    VAYLORN_KNOWN_QUALITY(139629, ShipwrightsFavourite)
    VAYLORN_KNOWN_QUALITY(132633, SongOfTheLamp)
    VAYLORN_KNOWN_QUALITY(137782, SongOfTheHarbourmaster)
    VAYLORN_KNOWN_QUALITY(135568, SongOfLowWater)
    VAYLORN_KNOWN_QUALITY(137034, LetterFromNorth)
    VAYLORN_KNOWN_QUALITY(137042, LetterFromSouth)
    VAYLORN_KNOWN_QUALITY(137043, LetterFromHome)
    VAYLORN_KNOWN_QUALITY(136768, EndedInTin)
    VAYLORN_KNOWN_QUALITY(136769, EndedInInk)
    VAYLORN_KNOWN_QUALITY(131218, Survivor)
    VAYLORN_KNOWN_QUALITY(134260, HeirApparent)
    VAYLORN_KNOWN_QUALITY(138532, DebtsForgiven)
    VAYLORN_KNOWN_QUALITY(139420, OldSalt)
    VAYLORN_KNOWN_QUALITY(133340, AnchorToken)
    VAYLORN_KNOWN_QUALITY(133341, BellToken)
    VAYLORN_KNOWN_QUALITY(133342, CandleToken)
    VAYLORN_KNOWN_QUALITY(133345, DoorKeyToken)
    VAYLORN_KNOWN_QUALITY(133346, EyeglassToken)
    VAYLORN_KNOWN_QUALITY(133347, FeatherToken)
    VAYLORN_KNOWN_QUALITY(133348, GloveToken)
    VAYLORN_KNOWN_QUALITY(139160, OwnFlag)
    VAYLORN_KNOWN_QUALITY(139484, AdmiraltyStanding)

    // Kept for stories to come.
    VAYLORN_KNOWN_QUALITY(137081, UntoldStory)
    VAYLORN_KNOWN_QUALITY(137082, SecondUntoldStory)
    VAYLORN_KNOWN_QUALITY(137083, ThirdUntoldStory)
    VAYLORN_KNOWN_QUALITY(137376, LastUntoldStory)

#undef VAYLORN_KNOWN_QUALITY

protected:
    virtual Shared<Quality> Find(int32_t id) const = 0;
};

/// Asks the content each time.
class KnownQualities final : public IKnownQualities {
public:
    explicit KnownQualities(IQualityRepository& qualities) : _qualities(qualities) {}

protected:
    Shared<Quality> Find(int32_t id) const override { return _qualities.Get(id); }

private:
    IQualityRepository& _qualities;
};

}  // namespace vaylorn
