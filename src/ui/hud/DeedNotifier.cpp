#include "ui/hud/DeedNotifier.h"

#include "content/storage/ResourceLoader.h"
#include "ui/CreateView.h"

namespace vaylorn {

void DeedNotifier::Initialize() {
    Dispose();
    std::set<int32_t> watched;
    for (const DeedEntry& deed : _library.GetLinkedEntries(_qualities)) {
        if (!deed.TracksRequiredQualities) continue;
        for (const SerializedQualityRequirement& needed : deed.Requirements) watched.insert(needed.QualityId);
    }
    const auto isWatched = [watched](const Shared<CharacterQuality>& entry) {
        return entry->Quality && watched.contains(entry->Quality->Id);
    };
    _subscriptions.Add(_changes.QualityChanges().Where(isWatched).Subscribe([this] { CheckDeeds(); }));
    _subscriptions.Add(_state.IsSceneTransitionActive.Subscribe([this](bool isActive) {
        if (isActive) ResetView();
    }));
    CheckDeeds();
    // What was open to the character before is no news.
    ResetView();
}

void DeedNotifier::CheckDeeds() {
    const Shared<CharacterEquipmentModel> character = _characters.Current();
    if (!character) return;
    for (const DeedEntry& deed : _library.GetLinkedEntries(_qualities)) {
        const List<int32_t>& handled =
            deed.UsesAltList ? character->HandledDeedsAlt : character->HandledDeeds;
        if (std::ranges::count(handled, deed.QualityId) > 0) continue;
        const bool isOpen = deed.MatchesUnowned(*character);
        if (isOpen) Tell(deed);
        if (isOpen || deed.IsOwnedBy(*character)) handled.Add(deed.QualityId);
    }
}

void DeedNotifier::Tell(const DeedEntry& deed) {
    if (!deed.Quality) return;
    if (!_toast) _toast = CreateView<NotificationToastView>(_mainView.NoticesRoot());
    _toast->Show({.Text = deed.Quality->Name.value_or(""),
                  .Icon = ResourceLoader::Load(deed.Quality->Text4.value_or(""), SpriteKind::Icon)});
}

void DeedNotifier::ResetView() {
    if (_toast) _toast->Clear();
}

}  // namespace vaylorn
