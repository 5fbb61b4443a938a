#pragma once

#include <vector>

#include "engine/assets/Sprite.h"
#include "engine/base/Shared.h"

namespace vaylorn {

class Branch;
class HeldQualityViewModel;
class Quality;
class QualityEffectViewModel;
class UpgradeStageAnimator;

/// The screen on which the captain's promotions are made something of. Each promotion brings a facet: a
/// choice of the promotion's storylet, taken together with one of the options that follow from it. The option
/// sets a quality, by which the captain holds the facet. At the highest rank, points buy steps of the stats.
class IUpgradeScreenService {
public:
    using Changes = std::vector<QualityEffectViewModel>;
    /// Both are absent when the content no longer has them.
    struct GrantingPair {
        Shared<Branch> Holder;
        Shared<Branch> Option;
    };

    virtual ~IUpgradeScreenService() = default;

    /// The screen is there a frame or two later. Nothing when it is open, or on its way.
    virtual void Open() = 0;
    virtual void Close() = 0;
    virtual bool IsOpen() const = 0;
    virtual bool IsInputAllowed() const = 0;
    /// Another panel is shown.
    virtual void ReselectDefault() = 0;

    // What the captain has.

    virtual std::vector<HeldQualityViewModel> Facets() const = 0;
    virtual GrantingPair FindGrantingPair(const HeldQualityViewModel& facet) = 0;
    /// The stat that the facet did most for; absent when it did nothing for any.
    virtual Shared<Quality> FindMainStat(const HeldQualityViewModel& facet) = 0;
    virtual Ref<Sprite> GetStatIcon(const Shared<Quality>& quality) const = 0;

    // What can be had.

    /// Facets are over; stats are bought.
    virtual bool AreStatsForSale() const = 0;
    virtual bool CanTakeFacet() const = 0;
    virtual bool StatChoiceReady() const = 0;
    virtual bool HasUpgradeReady() const = 0;
    virtual std::vector<Shared<Branch>> Items() const = 0;
    virtual std::vector<Shared<Branch>> OptionsOf(const Branch& holder) const = 0;
    /// Of its outcome alone.
    virtual Changes ChangesOf(const Branch& choice) const = 0;
    /// For each option, what the facet would bring with it.
    virtual std::vector<Changes> BuildComparisons(const Branch& holder) const = 0;

    // Neither does anything that the captain has not earned.

    virtual void ApplyOption(const Branch& holder, const Branch& option) = 0;
    virtual void BuyStatStep(const Shared<Quality>& stat) = 0;

    virtual void RegisterStageAnimator(UpgradeStageAnimator& stage) = 0;
    virtual Ref<UpgradeStageAnimator> GetStageAnimator() const = 0;
};

}  // namespace vaylorn
