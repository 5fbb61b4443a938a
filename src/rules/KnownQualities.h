#pragma once

#include "rules/jobs/Repositories.h"

namespace vaylorn {

/// The qualities that the code itself knows. A quality that the content lacks is absent.
class IKnownQualities {
public:
    virtual ~IKnownQualities() = default;

    /// One of the captain's four stats.
    static bool IsAttributeQuality(int32_t id) { return id >= 131138 && id <= 131141; }
    /// The groups whose members the title watches.
    std::vector<Shared<Quality>> TrackedQualities() const {
        return {Quality131168(), Quality131171(), Quality131170(), Quality131169(), Quality131172()};
    }

#define VAYLORN_KNOWN_QUALITY(id) \
    Shared<Quality> Quality##id() const { return Find(id); }

    // The voyage.
    VAYLORN_KNOWN_QUALITY(132055)  // current day
    VAYLORN_KNOWN_QUALITY(140391)  // barrels of fuel
    VAYLORN_KNOWN_QUALITY(138755)  // out of fuel
    VAYLORN_KNOWN_QUALITY(131243)  // burn rate of the engine
    VAYLORN_KNOWN_QUALITY(132088)  // supplies
    VAYLORN_KNOWN_QUALITY(138993)  // out of supplies
    VAYLORN_KNOWN_QUALITY(139613)  // the crew starves
    VAYLORN_KNOWN_QUALITY(132096)  // reserve supplies
    VAYLORN_KNOWN_QUALITY(132186)  // reserve supplies eaten
    VAYLORN_KNOWN_QUALITY(140466)  // terror, 0 to 100
    VAYLORN_KNOWN_QUALITY(131232)  // level of the music, 1 to 5
    VAYLORN_KNOWN_QUALITY(137747)  // third chart service
    VAYLORN_KNOWN_QUALITY(139004)  // hostile ships or beasts are near
    VAYLORN_KNOWN_QUALITY(134553)  // the port's menu holds the captain
    VAYLORN_KNOWN_QUALITY(135094)  // opens gated entries
    VAYLORN_KNOWN_QUALITY(137375)  // hides scene objects from level 2 on

    // The ship.
    VAYLORN_KNOWN_QUALITY(131240)  // slot that the ship itself lies in
    VAYLORN_KNOWN_QUALITY(131237)  // hull
    VAYLORN_KNOWN_QUALITY(132352)  // most hull
    VAYLORN_KNOWN_QUALITY(131235)  // crew
    VAYLORN_KNOWN_QUALITY(132353)  // most crew
    VAYLORN_KNOWN_QUALITY(132788)  // capacity of the hold
    VAYLORN_KNOWN_QUALITY(132796)  // load of the hold
    VAYLORN_KNOWN_QUALITY(139870)  // ends overdrive while held
    VAYLORN_KNOWN_QUALITY(140457)  // overdrive runs
    VAYLORN_KNOWN_QUALITY(131234)  // default weapon
    VAYLORN_KNOWN_QUALITY(133598)  // default scout
    VAYLORN_KNOWN_QUALITY(140436)  // default special item
    VAYLORN_KNOWN_QUALITY(132086)  // group of the scouts
    VAYLORN_KNOWN_QUALITY(133236)  // scouting costs no supplies
    VAYLORN_KNOWN_QUALITY(133108)  // worn items that the captain can't use

    // The captain.
    VAYLORN_KNOWN_QUALITY(131137)  // money
    VAYLORN_KNOWN_QUALITY(131138)  // first of the four stats
    VAYLORN_KNOWN_QUALITY(131139)  // second
    VAYLORN_KNOWN_QUALITY(131140)  // third
    VAYLORN_KNOWN_QUALITY(131141)  // fourth
    VAYLORN_KNOWN_QUALITY(133106)  // first pool of experience
    VAYLORN_KNOWN_QUALITY(133107)  // second pool of experience
    VAYLORN_KNOWN_QUALITY(132996)  // level reached
    VAYLORN_KNOWN_QUALITY(131233)  // levels applied so far
    VAYLORN_KNOWN_QUALITY(137433)  // level applied, 0 to 20
    VAYLORN_KNOWN_QUALITY(131221)  // raised when the captain is created
    VAYLORN_KNOWN_QUALITY(131182)  // holds the parts of names
    VAYLORN_KNOWN_QUALITY(133214)  // badge of the radial menu
    VAYLORN_KNOWN_QUALITY(133639)  // opens the tutorial
    VAYLORN_KNOWN_QUALITY(138603)  // the prologue runs
    VAYLORN_KNOWN_QUALITY(138815)  // the prologue has run
    VAYLORN_KNOWN_QUALITY(133856)  // turned over when a session is loaded
    VAYLORN_KNOWN_QUALITY(474)     // never listed among effects

    // Groups.
    VAYLORN_KNOWN_QUALITY(131168)
    VAYLORN_KNOWN_QUALITY(131169)
    VAYLORN_KNOWN_QUALITY(131170)
    VAYLORN_KNOWN_QUALITY(131171)
    VAYLORN_KNOWN_QUALITY(131172)

    // Where the captain has been.
    VAYLORN_KNOWN_QUALITY(136733)  // regions
    VAYLORN_KNOWN_QUALITY(136734)
    VAYLORN_KNOWN_QUALITY(136735)
    VAYLORN_KNOWN_QUALITY(136736)
    VAYLORN_KNOWN_QUALITY(139624)  // docks visited, by kind
    VAYLORN_KNOWN_QUALITY(139625)
    VAYLORN_KNOWN_QUALITY(139626)
    VAYLORN_KNOWN_QUALITY(139627)
    VAYLORN_KNOWN_QUALITY(137432)  // mark and date of places of the fourth kind
    VAYLORN_KNOWN_QUALITY(137084)

    // What achievements are given for.
    VAYLORN_KNOWN_QUALITY(137555)
    VAYLORN_KNOWN_QUALITY(135650)
    VAYLORN_KNOWN_QUALITY(135651)
    VAYLORN_KNOWN_QUALITY(135652)
    VAYLORN_KNOWN_QUALITY(135653)
    VAYLORN_KNOWN_QUALITY(139041)
    VAYLORN_KNOWN_QUALITY(139003)
    VAYLORN_KNOWN_QUALITY(139480)
    VAYLORN_KNOWN_QUALITY(139481)
    VAYLORN_KNOWN_QUALITY(135639)
    VAYLORN_KNOWN_QUALITY(139617)
    VAYLORN_KNOWN_QUALITY(139618)
    VAYLORN_KNOWN_QUALITY(139619)
    VAYLORN_KNOWN_QUALITY(139620)
    VAYLORN_KNOWN_QUALITY(139621)
    VAYLORN_KNOWN_QUALITY(139629)
    VAYLORN_KNOWN_QUALITY(132633)
    VAYLORN_KNOWN_QUALITY(137782)
    VAYLORN_KNOWN_QUALITY(135568)
    VAYLORN_KNOWN_QUALITY(137034)
    VAYLORN_KNOWN_QUALITY(137042)
    VAYLORN_KNOWN_QUALITY(137043)
    VAYLORN_KNOWN_QUALITY(136768)
    VAYLORN_KNOWN_QUALITY(136769)
    VAYLORN_KNOWN_QUALITY(131218)
    VAYLORN_KNOWN_QUALITY(134260)
    VAYLORN_KNOWN_QUALITY(138532)
    VAYLORN_KNOWN_QUALITY(139420)
    VAYLORN_KNOWN_QUALITY(133340)
    VAYLORN_KNOWN_QUALITY(133341)
    VAYLORN_KNOWN_QUALITY(133342)
    VAYLORN_KNOWN_QUALITY(133345)
    VAYLORN_KNOWN_QUALITY(133346)
    VAYLORN_KNOWN_QUALITY(133347)
    VAYLORN_KNOWN_QUALITY(133348)
    VAYLORN_KNOWN_QUALITY(139160)
    VAYLORN_KNOWN_QUALITY(139484)

    // Kept for stories to come.
    VAYLORN_KNOWN_QUALITY(137081)
    VAYLORN_KNOWN_QUALITY(137082)
    VAYLORN_KNOWN_QUALITY(137083)
    VAYLORN_KNOWN_QUALITY(137376)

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
