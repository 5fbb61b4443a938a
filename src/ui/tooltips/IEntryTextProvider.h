#pragma once

#include <string>

namespace vaylorn {

class HeldQualityViewModel;
class Quality;

/// Describes what stands in lists: for tooltips and detail panels.
class IEntryTextProvider {
public:
    virtual ~IEntryTextProvider() = default;

    virtual std::string DescribeQuality(const Quality& quality) = 0;
    virtual std::string Describe(const HeldQualityViewModel& entry) = 0;
    /// The colour for a gain or a loss, as the start of a marked text.
    virtual std::string SignMarker(int32_t value) const = 0;
};

}  // namespace vaylorn
