#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/EntryViewBase.h"

namespace vaylorn {

/// A ship that is for sale.
struct ShipOffer {
    std::string Name = {};
    std::string Description = {};
    Ref<Sprite> Picture = {};
    int32_t Price = 0;
    /// For the present ship.
    int32_t TradeIn = 0;
    bool IsAffordable = false;
};

/// An offer, held against what the player has.
class StatComparisonEntryView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture, _title, _description, _price, _balance, _stats, _stat, _icons)

    void Setup(const ShipOffer& offer);
    /// How many slots of a kind it has, or another figure of its own, and how that compares.
    void AddStat(int32_t slotKind, const std::string& text, const std::string& comparison);

    void Awake() override { SoundClicks(Button); }

private:
    Ref<Image> _picture;
    Ref<Label> _title;
    Ref<Label> _description;
    Ref<Label> _price;
    Ref<Label> _balance;
    Ref<Transform> _stats;
    /// The pattern of the rows: an icon, the text and the comparison.
    Ref<GameObject> _stat;
    std::map<int32_t, Ref<Sprite>> _icons;
};

}  // namespace vaylorn
