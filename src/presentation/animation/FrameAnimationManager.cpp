#include "presentation/animation/FrameAnimationManager.h"

#include "engine/objects/World.h"
#include "presentation/animation/SpriteFrameAnimation.h"

namespace vaylorn {

namespace {

/// Longer frames count as this one.
constexpr float longestStepMs = 1000;

Ref<FrameAnimationManager> instance;

}  // namespace

FrameAnimationManager& FrameAnimationManager::Instance() {
    if (!instance) {
        GameObject& object = World::Get().Create("Frame animations");
        World::Get().KeepAcrossScenes(object);
        object.Add<FrameAnimationManager>();
    }
    return *instance;
}

void FrameAnimationManager::Awake() { instance = *this; }

int32_t FrameAnimationManager::Register(const Record& record) {
    const auto start = _records.begin() + static_cast<ptrdiff_t>(_firstFree);
    const auto place = std::find_if(start, _records.end(), [](const Record& known) { return known.IsFree; });
    const auto slot = place - _records.begin();
    if (place == _records.end()) {
        _records.push_back(record);
    } else {
        *place = record;
    }
    _firstFree = static_cast<size_t>(slot) + 1;
    return static_cast<int32_t>(slot);
}

FrameAnimationManager::Record* FrameAnimationManager::Find(int32_t slot) {
    return slot >= 0 && slot < std::ssize(_records) ? &_records[static_cast<size_t>(slot)] : nullptr;
}

void FrameAnimationManager::Unregister(int32_t slot) {
    Record* const record = Find(slot);
    if (!record) return;
    record->Owner = nullptr;
    record->IsFree = true;
    _firstFree = std::min(_firstFree, static_cast<size_t>(slot));
}

void FrameAnimationManager::SetPaused(int32_t slot, bool isPaused) {
    if (Record* const record = Find(slot)) record->IsPaused = isPaused;
}

void FrameAnimationManager::Update() {
    const int32_t step = TruncateToInt(std::clamp(Time::Delta() * 1000, 0.0f, longestStepMs));
    for (Record& record : _records) {
        if (record.IsFree || record.IsPaused) continue;
        int32_t left = record.RemainingMs - step;
        const bool isNew = left <= 0;
        for (; left <= 0; left += record.MsPerFrame) {
            record.CurrentFrame = static_cast<uint16_t>((record.CurrentFrame + 1) % record.FrameCount);
        }
        record.RemainingMs = static_cast<uint16_t>(left);
        if (isNew && record.Owner) record.Owner->SetFrame(record.CurrentFrame);
    }
}

}  // namespace vaylorn
