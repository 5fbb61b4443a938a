#pragma once

namespace vaylorn {

/// The outfitting screen.
class ISecondaryMenu {
public:
    virtual ~ISecondaryMenu() = default;
    /// Closes it when it is open.
    virtual void ToggleAndActivate() = 0;
};

}  // namespace vaylorn
