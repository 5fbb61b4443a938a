#include "ui/story/EntryListPanelView.h"

#include "content/CategoryCodes.h"
#include "content/storage/ResourceLoader.h"
#include "state/Gate.h"
#include "ui/CreateView.h"
#include "ui/UiHelpers.h"
#include "ui/story/QualitiesPanelView.h"

namespace vaylorn {

namespace {

const Gate& ScrollGate() {
    static const Gate gate = {&IGameState::IsScreenTransitionRunning, &IGameState::IsDeveloperMenuOpen,
                              &IGameState::IsBugReportOpen, &IGameState::IsRegionLoading,
                              &IGameState::IsSceneTransitionActive};
    return gate;
}

}  // namespace

void EntryListPanelView::Show(const std::string& title, const std::string& description, const Lines& lines) {
    _isShown = _state->IsStoryFadingOut = true;
    if (const MusicTrack& track = _music->Current().Track; !track.IsEmpty())
        _music->PlayTrack(track.Clip, true);
    _title->SetText(title);
    _description->SetText(description);
    for (const GroupMarker& marker : _markers) marker.Object->SetActive(false);
    for (const Shared<TextLineViewModel>& line : lines) {
        const auto* const change = dynamic_cast<const QualityViewModel*>(line.TryGet());
        if (!change || !change->IsQualityChange || change->QualityCategory == Categories::Hidden) continue;
        ShowMarker(change->MilestoneQualityId);
        CreateView<ChangeLineView>(*_entries).Setup(ResourceLoader::Load(change->LevelIcon, SpriteKind::Icon),
                                                    change->Text);
    }
    UiHelpers::AddClickListener(_closeButton, [this] { Close(); });
    _devices->SelectAndRemember(_closeButton->Object());
    _scroll->ResetToTop();
    _scroll->EnableStickScrolling([this] { return CanScroll(); });
}

void EntryListPanelView::ShowMarker(int32_t group) const {
    const auto marker = std::ranges::find(_markers, group, &GroupMarker::Group);
    if (group != 0 && marker != _markers.end()) marker->Object->SetActive(true);
}

void EntryListPanelView::Unbind() {
    if (std::exchange(_isShown, false)) {
        _state->IsStoryFadingOut = false;
        _state->EndScreen();
        // In port the list of its stories has opened behind the page.
        _screens->SelectFocusedTarget();
    }
    UiViewBase::Unbind();
}

bool EntryListPanelView::CanScroll() const { return ScrollGate().IsOpen(*_state); }

}  // namespace vaylorn
