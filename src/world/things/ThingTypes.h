#pragma once

namespace vaylorn {

class Container;

/// Makes this folder's components and assets known to files.
void RegisterThingTypes();
/// What uses, shows and teaches things in the world.
void BindThingServices(Container& services);

}  // namespace vaylorn
