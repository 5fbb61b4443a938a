#pragma once

#include "chart/libraries/EquipmentLibrary.h"
#include "chart/libraries/FixedTexts.h"
#include "engine/wiring/Container.h"
#include "rules/KnownQualities.h"
#include "ui/tooltips/IEntryTextProvider.h"
#include "world/captain/ICharacterProvider.h"

namespace vaylorn {

/// What a weapon can do, as descriptions tell it.
struct WeaponFigures {
    int32_t Damage = 0;
    int32_t Projectiles = 1;
    /// Seconds between two shots.
    float Pause = 0;
    int32_t Energy = 0;
    int32_t Range = 0;
};

/// An item that is a weapon.
class IWeaponItem {
public:
    virtual ~IWeaponItem() = default;
    virtual WeaponFigures Figures() const = 0;
};

class EntryTextProvider final : public IEntryTextProvider {
public:
    /// Asks for its services when it describes something: every view needs this one, also the message that
    /// the content can't be loaded.
    explicit EntryTextProvider(Container& services) : _services(services) {}

    std::string DescribeQuality(const Quality& quality) override;
    std::string Describe(const HeldQualityViewModel& entry) override;
    std::string SignMarker(int32_t value) const override;

private:
    struct Effect {
        Shared<Quality> Target;
        int32_t Amount;
    };

    /// `counted` says whose load is told; it may be absent.
    std::string Compose(const std::string& description, int32_t id, const std::vector<Effect>& effects,
                        const Quality* counted);
    std::string DescribeEffects(const std::vector<Effect>& effects) const;
    std::string EffectLabel(const Quality& quality) const;
    std::string DescribeLoad(const Quality& quality) const;
    std::string DescribeItem(const EquipmentItem& item) const;
    std::string DescribeRequirements(const EquipmentItem& item) const;

    template <class Service>
    Service& Get() const {
        return _services.Resolve<Service>();
    }

    Container& _services;
};

}  // namespace vaylorn
