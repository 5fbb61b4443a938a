#pragma once

namespace vaylorn {

/// What follows when a character is lost: an heir, or one of the stored games.
class ISceneLoadingController {
public:
    virtual ~ISceneLoadingController() = default;
    virtual void BeginCreationFlow() = 0;
    /// The captain leaves the ship to an heir, who loses nothing; also in a game of one life.
    virtual void StepDown() = 0;
};

}  // namespace vaylorn
