#pragma once

namespace vaylorn {

/// What follows when a character is lost: an heir, or one of the stored games.
class ISceneLoadingController {
public:
    virtual ~ISceneLoadingController() = default;
    virtual void BeginCreationFlow() = 0;
};

}  // namespace vaylorn
