#pragma once

namespace vaylorn {

/// The screen on which the captain's promotions are made something of.
class IUpgradeScreenService {
public:
    virtual ~IUpgradeScreenService() = default;
    virtual void Open() = 0;
};

}  // namespace vaylorn
