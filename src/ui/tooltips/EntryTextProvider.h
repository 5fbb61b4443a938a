#pragma once

#include "ai/weapons/IWeaponItem.h"
#include "chart/libraries/EquipmentLibrary.h"
#include "chart/libraries/FixedTexts.h"
#include "engine/wiring/Container.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "ui/tooltips/IEntryTextProvider.h"

namespace vaylorn {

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
