#include "presentation/audio/SoundTypes.h"

#include "presentation/audio/AudioEnableToggle.h"
#include "presentation/audio/GameSoundEvents.h"
#include "presentation/audio/LevelMusicLibrary.h"
#include "presentation/audio/ParticleSoundLink.h"
#include "presentation/audio/RandomIntervalSoundPlayer.h"
#include "presentation/audio/SoundOnEnable.h"
#include "presentation/audio/SoundSettings.h"

namespace vaylorn {

void RegisterSoundTypes() {
    Assets::Register<LevelMusicLibrary>();
    Assets::Register<SoundSettings>();
    RegisterComponent<AudioEnableToggle>();
    RegisterComponent<GameSoundEvents>();
    RegisterComponent<LoopSoundController>();
    RegisterComponent<ParticleSoundLink>();
    RegisterComponent<RandomIntervalSoundPlayer>();
    RegisterComponent<SoundEmitter>();
    RegisterComponent<SoundOnEnable>();
    RegisterComponent<SoundPlayer>();
    RegisterComponent<SoundTriggerSmall>();
    RegisterComponent<StagedLoopEmitter>();
}

}  // namespace vaylorn
