#pragma once

namespace vaylorn {

class Container;

/// Makes the views and texts of the story screen known to files.
void RegisterStoryTypes();

void BindStoryServices(Container& services);

}  // namespace vaylorn
