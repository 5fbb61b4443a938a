#pragma once

#include <cstdint>

namespace vaylorn {

/// The store's achievements, as the game comes upon what they are given for.
class IAchievementService {
public:
    virtual ~IAchievementService() = default;
    /// Watches the world from now on, until `DisposeAll`.
    virtual void SubscribeAll() = 0;
    virtual void DisposeAll() = 0;
    /// The character goes on in a world that is entered anew.
    virtual void ProgressDebtFree() = 0;
    /// By its number. Again as often as one likes: only the first time counts.
    virtual void Unlock(int32_t achievement) = 0;
    /// After an outcome was shown.
    virtual void CheckAll() = 0;
    /// The captain begins again, steps down or turns back.
    virtual void ProgressAtTurningPoint() = 0;
    /// After terror has risen high.
    virtual void CheckOwnFlag() = 0;
    /// After a dock was seen for the first time.
    virtual void ProgressDockStats() = 0;
    /// In another region.
    virtual void CheckAllWaters() = 0;
};

}  // namespace vaylorn
