#pragma once

namespace vaylorn {

/// Gives objects their tooltips.
class ITooltipBinder {
public:
    virtual ~ITooltipBinder() = default;
};

}  // namespace vaylorn
