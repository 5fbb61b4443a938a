#pragma once

namespace vaylorn {

/// Tells the player of deeds that are open to the character for the first time.
class IDeedNotifier {
public:
    virtual ~IDeedNotifier() = default;
    /// At each start of the world.
    virtual void Initialize() = 0;
    /// For deeds that wait for a moment that the code chooses.
    virtual void CheckDeeds() = 0;
    /// What has not been shown yet never will be.
    virtual void ResetView() = 0;
    virtual void Dispose() = 0;
};

}  // namespace vaylorn
