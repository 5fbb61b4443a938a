#pragma once

#include "engine/base/Random.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "world/captain/ProgressionService.h"

namespace vaylorn {

class ChartDealer;
class QualityChangeText;

/// Makes the captain who comes after the lost one, with what is left. The lost one stays the current
/// character until whoever tells the succession confirms it.
class SuccessorBuilder final {
public:
    SuccessorBuilder(ICharacterProvider& characters, IKnownQualities& known, IRandomSource& random,
                     IQualityRepository& qualities, QualityChangeText& text, LevelProgression& levels,
                     IProgressionService& progression, ChartDealer& charts)
        : _characters(characters),
          _known(known),
          _random(random),
          _qualities(qualities),
          _text(text),
          _levels(levels),
          _progression(progression),
          _charts(charts) {}

    /// With the charts of `chartSource`, or new ones.
    void BeginSuccession(const Shared<CharacterEquipmentModel>& chartSource,
                         const Shared<CharacterEquipmentModel>& predecessor);
    Shared<CharacterEquipmentModel> Successor() const { return _successor; }

    /// Hands the equipment over; with `allowLoss` one piece goes down with the ship. Gives its slot.
    Shared<EquipmentSlot> TransferLoadout(CharacterEquipmentModel& predecessor, bool allowLoss);
    void EnsureScout(CharacterEquipmentModel& character);
    void EnsureWeapon(CharacterEquipmentModel& character);
    /// As many of the qualities as the allowance reaches for, from the last to the first.
    ICharacterProvider::ViewModels InheritListedQualities(const CharacterEquipmentModel& predecessor,
                                                          const std::vector<int32_t>& qualityIds);
    std::string InheritHalfPurse(const CharacterEquipmentModel& predecessor);
    std::string InheritLevel(const CharacterEquipmentModel& predecessor);
    /// Once the heir has a past and is the current character: only then is it known which guns he can work.
    /// If there is none among those aboard, he gets one that anybody can.
    void FitOut();

private:
    using ItemFinder = Ref<EquipmentItem> (ICharacterProvider::*)(CharacterEquipmentModel&) const;

    void Give(const Shared<Quality>& quality, int32_t level) const;
    void HandOverShip(const CharacterEquipmentModel& predecessor);
    /// The heir's hull is whole, and no berth empty.
    void MakeWhole() const;
    bool MayBeLost(const EquipmentSlot& slot, bool mayLoseWeapon) const;
    void EnsureItem(CharacterEquipmentModel& character, const std::vector<int32_t>& kinds,
                    const Shared<Quality>& item, ItemFinder find);

    ICharacterProvider& _characters;
    IKnownQualities& _known;
    IRandomSource& _random;
    IQualityRepository& _qualities;
    QualityChangeText& _text;
    LevelProgression& _levels;
    IProgressionService& _progression;
    ChartDealer& _charts;
    Shared<CharacterEquipmentModel> _successor;
};

}  // namespace vaylorn
