#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

class SpriteFrameAnimation;

/// Moves on the pictures of all small animated sprites in one go, for there may be hundreds.
class FrameAnimationManager final : public Component {
public:
    FIELDS(Component)

    /// What it knows of one sprite. Times are whole milliseconds.
    struct Record {
        Ref<SpriteFrameAnimation> Owner;
        uint16_t FrameCount = 1;
        uint16_t CurrentFrame = 0;
        uint16_t RemainingMs = 1;
        uint16_t MsPerFrame = 1;
        /// To be used again.
        bool IsFree = false;
        bool IsPaused = false;
    };

    /// The one that is there; made when nobody has placed one.
    static FrameAnimationManager& Instance();

    /// Gives the record's slot. The lowest free one is used first.
    int32_t Register(const Record& record);
    // Slots that don't exist are left out.
    void Unregister(int32_t slot);
    void SetPaused(int32_t slot, bool isPaused);

    void Awake() override;
    void Update() override;

private:
    Record* Find(int32_t slot);

    std::vector<Record> _records;
    /// No record below is free.
    size_t _firstFree = 0;
};

}  // namespace vaylorn
