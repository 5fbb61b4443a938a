#pragma once

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/EntryViewBase.h"

namespace vaylorn {

struct ShipFigures {
    int32_t Hull = 0;
    int32_t Hold = 0;
    int32_t Berths = 0;
    /// How long a barrel lasts; 1 is the usual.
    float FuelFactor = 1;
};

/// A ship that is for sale.
struct ShipOffer {
    std::string Name = {};
    std::string Description = {};
    Ref<Sprite> Picture = {};
    int32_t Price = 0;
    /// For the present ship.
    int32_t TradeIn = 0;
    bool IsAffordable = false;
    ShipFigures Figures = {};
    ShipFigures PresentFigures = {};
};

/// An offer, held against what the player has.
class StatComparisonEntryView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture, _title, _description, _figures, _price, _balance, _stats, _stat, _icons)

    void Setup(const ShipOffer& offer, std::function<void()> chosen = {});
    /// How many slots of a kind it has, or another figure of its own, and how that compares.
    void AddStat(int32_t slotKind, const std::string& text, const std::string& comparison);

private:
    void ShowFigures(const ShipFigures& offered, const ShipFigures& present);
    /// Tells the mouse which kind of slot the row counts.
    void RegisterTooltip(GameObject& row, int32_t slotKind, const std::string& text);

    Ref<Image> _picture;
    Ref<Label> _title;
    Ref<Label> _description;
    Ref<Label> _figures;
    Ref<Label> _price;
    Ref<Label> _balance;
    Ref<Transform> _stats;
    /// The pattern of the rows: an icon, the text and the comparison.
    Ref<GameObject> _stat;
    std::map<int32_t, Ref<Sprite>> _icons;
};

}  // namespace vaylorn
