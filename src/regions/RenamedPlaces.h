#pragma once

#include "chart/RegionChart.h"

namespace vaylorn {

struct RenamedPlace : Described {
    FIELDS(Described, Region, OldName, NewName)
    std::string Region;
    std::string OldName;
    std::string NewName;
};

/// Places that had other names once, so that characters who were stored there are still found:
/// data/RenamedPlaces.
class RenamedPlaces final : public Asset {
public:
    FIELDS(Asset, Places)

    static const RenamedPlaces& Get() { return *Assets::Load<RenamedPlaces>("data/RenamedPlaces"); }

    std::vector<RenamedPlace> Places;

    void Repair(ChartRingData& charts) const;
};

}  // namespace vaylorn
