#pragma once

namespace vaylorn {

/// Describes what stands in lists.
class IEntryTextProvider {
public:
    virtual ~IEntryTextProvider() = default;
};

}  // namespace vaylorn
