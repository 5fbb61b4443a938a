#include "engine/audio/AudioListener.h"

namespace vaylorn {

namespace {

std::vector<Ref<AudioListener>> listeners;

}  // namespace

Ref<AudioListener> AudioListener::Current() { return listeners.empty() ? nullptr : listeners.back(); }

void AudioListener::OnEnable() { listeners.emplace_back(*this); }

void AudioListener::OnDisable() { std::erase(listeners, Ref<AudioListener>(*this)); }

}  // namespace vaylorn
