#pragma once

#include <cstdint>

namespace vaylorn {

/// The store's achievements, as the game comes upon what they are given for.
class IAchievementService {
public:
    virtual ~IAchievementService() = default;
    /// By its number. Again as often as one likes: only the first time counts.
    virtual void Unlock(int32_t achievement) = 0;
    /// After terror has risen high.
    virtual void CheckFlagQuality() = 0;
    /// After a dock was seen for the first time.
    virtual void ProgressDockStats() = 0;
    /// In another region.
    virtual void CheckQuartet() = 0;
};

}  // namespace vaylorn
