#pragma once

namespace vaylorn {

class Container;

/// Makes the frame of the interface and its texts known to files.
void RegisterScreenTypes();

/// Tooltips, notices, dialogs and descriptions.
void BindScreenServices(Container& services);

/// Makes the frame of the interface, from prefabs/ui/Interface, and binds it. It comes after all other
/// services have been bound, for it needs some, and some need it.
void CreateInterface(Container& services);

}  // namespace vaylorn
