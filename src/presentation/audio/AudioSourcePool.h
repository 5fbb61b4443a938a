#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/wiring/Pool.h"
#include "presentation/audio/AudioSourceUtilities.h"

namespace vaylorn {

/// Sources on objects of their own, which outlast all scenes.
class AudioSourcePool final {
public:
    static constexpr size_t MadeAhead = 10;
    AudioSourcePool() { _pool.Fill(MadeAhead); }

    /// Silent, with no clip or group, heard alike everywhere.
    Ref<AudioSource> Take() {
        const Ref<AudioSource> source = _pool.Take();
        source->Object().SetActive(true);
        return source;
    }
    /// Ends its sound.
    void Return(const Ref<AudioSource>& source) { _pool.Return(source); }
    size_t FreeCount() const { return _pool.FreeCount(); }

private:
    static Ref<AudioSource> Make() {
        GameObject& object = World::Get().Create("Sound");
        World::Get().KeepAcrossScenes(object);
        return object.Add<AudioSource>();
    }
    static void Reset(AudioSource& source) {
        source.Object().SetActive(false);
        source.Clip = nullptr;
        AudioSourceUtilities::CopyAudioSource(AudioSource(), source);
    }

    Pool<AudioSource> _pool{Make, Reset};
};

}  // namespace vaylorn
