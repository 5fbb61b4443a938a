#include "world/things/messages/AmbientMessageQueue.h"

#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/reactive/RxHelpers.h"
#include "presentation/GameUtilities.h"
#include "presentation/audio/SoundSettings.h"
#include "world/things/messages/WorldTextPopup.h"

namespace vaylorn {

namespace {

constexpr size_t popupsMadeAhead = 2;
/// One bell calls for the whole message; the rest of it only says that there is more.
constexpr float sequelVolume = 0.3f;

Ref<WorldTextPopup> MakePopup() {
    return World::Get().Instantiate(Assets::Load<WorldTextPopup>("prefabs/things/Message"));
}

}  // namespace

AmbientMessageQueue::AmbientMessageQueue(ICharacterProvider& characters, IGameConfiguration& configuration,
                                         IGameState& state, IVesselProvider& vessels,
                                         ISoundCueService& sounds, IKnownQualities& known)
    : _characters(characters),
      _configuration(configuration),
      _state(state),
      _vessels(vessels),
      _sounds(sounds),
      _known(known),
      _popups(MakePopup, [](WorldTextPopup& popup) { popup.Object().SetActive(false); }) {}

void AmbientMessageQueue::Initialise() {
    Release();
    _popups.Fill(popupsMadeAhead);
    _transition = RxHelpers::WhereSelect(
        _state.IsSceneTransitionActive, [this] { Release(); }, true);
    _regions = RxHelpers::WhereSelect(
        _state.IsRegionLoading, [this] { LeaveRegion(); }, true);
}

void AmbientMessageQueue::LeaveRegion() {
    _waiting.clear();
    for (const Ref<WorldTextPopup>& popup : std::exchange(_shown, {})) _popups.Return(popup);
}

void AmbientMessageQueue::Release() {
    _transition.Dispose();
    _regions.Dispose();
    _routine.Stop();
    _waiting.clear();
    _lastShownFrame = -1;
}

Ref<WorldTextPopup> AmbientMessageQueue::Show(const std::vector<std::string>& lines, bool alreadyDated,
                                              const Ref<AudioClip>& sound,
                                              const std::function<bool()>& holds) {
    std::vector<Message> messages;
    for (const std::string& line : lines) {
        if (!line.empty()) messages.push_back({line, alreadyDated, sound, holds, false, !messages.empty()});
    }
    if (messages.empty()) return nullptr;
    const bool isOne = messages.size() == 1;
    if (isOne && _lastShownFrame < Time::Frame()) return ShowNow(messages.front());

    for (Message& message : messages) {
        message.IsPatient = !isOne;
        _waiting.push_back(std::move(message));
    }
    if (!_routine.IsRunning()) _routine = RunRoutine(ShowWaiting(), this, "the messages at the vessel");
    return nullptr;
}

Routine AmbientMessageQueue::ShowWaiting() {
    while (!_waiting.empty()) {
        if (_lastShownFrame == Time::Frame()) {
            // Whoever is waiting then may have gone, or another text may have come first.
            co_yield NextFrame();
            continue;
        }
        const Message message = _waiting.front();
        if (message.Holds && !message.Holds()) {
            _waiting.pop_front();
            continue;
        }
        const bool isShown = bool(ShowNow(message));
        if (isShown || !message.IsPatient) _waiting.pop_front();
        const float pause = isShown && message.IsPatient ? PauseBetween() : 0;
        if (pause > 0) {
            co_yield Seconds{pause};
        } else {
            co_yield NextFrame();
        }
    }
}

float AmbientMessageQueue::PauseBetween() const {
    return _configuration.PopupFadeTime * 2 + _configuration.PopupHoldTime - _configuration.MessageOverlap;
}

Ref<WorldTextPopup> AmbientMessageQueue::ShowNow(const Message& message) {
    std::string text = message.Text;
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!message.IsDated && character) {
        text = GameUtilities::FormatGameDateWith(text, character->GetEffectiveLevel(_known.Day()));
    }
    const Ref<WorldTextPopup> popup = _popups.Take();
    popup->Object().SetActive(true);
    if (!popup->Show(_vessels.VesselTransform(), text)) {
        _popups.Return(popup);
        return nullptr;
    }
    popup->ShowWhile(message.Holds);
    _shown.push_back(popup);
    popup->WhenFinished([this, popup] {
        std::erase(_shown, popup);
        _popups.Return(popup);
    });
    _lastShownFrame = Time::Frame();
    const Ref<AudioSource> bell =
        _sounds.PlayClip(message.Sound ? message.Sound : _sounds.CueTable().General.Message);
    if (bell && message.IsSequel) bell->Volume = sequelVolume;
    return popup;
}

}  // namespace vaylorn
