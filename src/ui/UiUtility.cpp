#include "ui/UiUtility.h"

#include "engine/input/Controls.h"
#include "engine/render/WorldPainter.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/layout/Layout.h"
#include "ui/scrolling/ScrollRectTweener.h"

namespace vaylorn {

namespace {

/// Entries whose distances differ by less are on one line.
constexpr float sameLine = 1;
/// A gliding list covers its way in this time, or most of it.
constexpr float glideTime = 0.06f;
/// What sums of places are off by.
constexpr float rounding = 0.01f;

/// The rectangle as the viewport sees it.
RectF AreaIn(const ScrollView& view, const RectTransform& rect) {
    return Transformed(view.Viewport().ToWorld().Inverse() * rect.ToWorld(), rect.Rect());
}

/// Where the view has to be for a place that is now that far above its upper end to lie there.
float PositionAfter(const ScrollView& view, float distance) {
    const float hidden = view.ContentBounds().Height - view.Viewport().Height();
    return hidden > 0 ? view.VerticalPosition() + distance / hidden : 1;
}

/// An entry whose control is switched off is a picture, and leads nowhere.
bool HasControl(const Ref<INavigableEntry>& entry) {
    return entry->Owner() && entry->GetSelectable() && entry->GetSelectable()->IsActiveAndEnabled();
}

bool CanBeSelected(const Ref<INavigableEntry>& entry) {
    return HasControl(entry) && entry->GetSelectable()->IsInteractable();
}

template <class Test>
NavigableEntries EntriesOf(const ScrollView& view, const Test& test) {
    NavigableEntries entries = view.Content()->Object().GetAllInChildren<INavigableEntry>();
    std::erase_if(entries, [&](const Ref<INavigableEntry>& entry) { return !test(entry); });
    return entries;
}

}  // namespace

void UiUtility::SetExplicitNavigation(Selectable& control, const Ref<Selectable>& left,
                                      const Ref<Selectable>& right, const Ref<Selectable>& up,
                                      const Ref<Selectable>& down) {
    const auto orItself = [&](const Ref<Selectable>& target) { return target ? target : control; };
    Navigation navigation;
    navigation.Mode = NavigationMode::Explicit;
    navigation.Up = orItself(up);
    navigation.Down = orItself(down);
    // On a slider left and right change its value.
    if (!dynamic_cast<const Slider*>(&control)) {
        navigation.Left = orItself(left);
        navigation.Right = orItself(right);
    }
    control.SetNavigation(navigation);
}

void UiUtility::LinkListVertical(const Selectables& controls, bool horizontal) {
    const auto length = static_cast<int32_t>(controls.size());
    Ref<Selectable> previous;
    for (int32_t i = NextActiveIndex(controls, 0, true); i < length;) {
        const Ref<Selectable>& control = controls[i];
        i = NextActiveIndex(controls, i + 1, true);
        const Ref<Selectable> next = i < length ? controls[i] : nullptr;
        if (horizontal) {
            SetExplicitNavigation(*control, previous, next, nullptr, nullptr);
        } else {
            SetExplicitNavigation(*control, nullptr, nullptr, previous, next);
        }
        previous = control;
    }
}

void UiUtility::LinkVertical(const Selectables& first, const Selectables& second, bool vertical) {
    LinkToNearest(first, second, true, vertical);
    LinkToNearest(second, first, false, vertical);
}

void UiUtility::LinkRows(const std::vector<Selectables>& rows) {
    const Selectables* above = nullptr;
    for (const Selectables& row : rows) {
        const bool isShown = std::ranges::any_of(
            row, [](const Ref<Selectable>& control) { return control && control->Object().IsActiveSelf(); });
        if (!isShown) continue;
        LinkListVertical(row, true);
        if (above) LinkVertical(*above, row);
        above = &row;
    }
}

std::vector<Selectables> UiUtility::InRows(const Selectables& cells, size_t columns) {
    std::vector<Selectables> rows;
    for (size_t i = 0; i < cells.size(); ++i) {
        if (i % columns == 0) rows.emplace_back();
        rows.back().push_back(cells[i]);
    }
    return rows;
}

void UiUtility::LinkToNearest(const Selectables& from, const Selectables& to, bool forward, bool vertical) {
    for (size_t i = 0; i < from.size(); ++i) {
        const int32_t nearest = from[i] ? NearestActiveIndex(to, static_cast<int32_t>(i)) : -1;
        if (nearest < 0) continue;
        Navigation targets = from[i]->Navigation();
        (vertical ? (forward ? targets.Down : targets.Up) : (forward ? targets.Right : targets.Left)) =
            to[nearest];
        SetExplicitNavigation(*from[i], targets.Left, targets.Right, targets.Up, targets.Down);
    }
}

int32_t UiUtility::NearestActiveIndex(const Selectables& controls, int32_t index) {
    const auto length = static_cast<int32_t>(controls.size());
    const auto isThere = [&](int32_t i) { return i >= 0 && i < length && controls[i]; };
    for (int32_t distance = 0; distance <= std::max(index, length - index); ++distance) {
        if (isThere(index - distance)) return index - distance;
        if (isThere(index + distance)) return index + distance;
    }
    return -1;
}

int32_t UiUtility::NextActiveIndex(const Selectables& controls, int32_t start, bool forward) {
    const auto length = static_cast<int32_t>(controls.size());
    int32_t index = std::max(start, forward ? 0 : -1);
    while (index >= 0 && index < length && !controls[index]) index += forward ? 1 : -1;
    return std::min(index, length);
}

std::optional<float> UiUtility::PositionToShow(const ScrollView& view, const RectTransform& target,
                                               float room) {
    Layout::Update();
    const RectF window = view.Viewport().Rect();
    const RectF area = AreaIn(view, target);
    const float above = area.YMax() - window.YMax();
    const float below = window.Y - area.Y;
    if (above <= rounding && below <= rounding) return std::nullopt;
    const bool alignsTop = above > rounding || area.Height > window.Height;
    return Clamp01(PositionAfter(view, alignsTop ? above + room : -below - room));
}

void UiUtility::ScrollIntoView(ScrollView& view, const RectTransform& target) {
    if (const auto position = PositionToShow(view, target)) ScrollToNormalized(view, *position);
}

void UiUtility::BringIntoView(const GameObject& control) {
    const Ref<ScrollView> list = control.GetInParents<ScrollView>();
    const Ref<RectTransform> rect = control.Get<RectTransform>();
    if (list && rect && list->Content()) ScrollIntoView(*list, *rect);
}

bool UiUtility::IsScrolledAway(const GameObject& control) {
    const Ref<ScrollView> list = control.GetInParents<ScrollView>();
    const Ref<RectTransform> rect = control.Get<RectTransform>();
    return list && rect && !OverlapsViewport(*list, *rect);
}

void UiUtility::ScrollToNormalized(ScrollView& view, float position) {
    ScrollRectTweener::Of(view).ScrollTo(Clamp01(position));
}

void UiUtility::ScrollHelper(ScrollView& view, const RectTransform& child) {
    ScrollToNormalized(view, NormalizedPositionForChild(view, child));
}

int32_t UiUtility::GlideToSelected(ScrollView& view, const Selectables& controls, int32_t inRow) {
    const auto selected = std::ranges::find_if(
        controls, [](const Ref<Selectable>& control) { return control && control->IsSelected(); });
    if (selected == controls.end()) return -1;
    const auto index = static_cast<int32_t>(selected - controls.begin());
    // Below a pointer it stays where it is, or clicks would miss.
    if (Controls::LastUsedDevice() == DeviceKind::Mouse) return index;
    const int32_t lastRow = (static_cast<int32_t>(controls.size()) - 1) / inRow;
    const float target =
        lastRow > 0 ? 1 - static_cast<float>(index / inRow) / static_cast<float>(lastRow) : 1;
    const float way = Clamp01(Time::UnscaledDelta() / glideTime);
    view.SetVerticalPosition(Lerp(view.VerticalPosition(), target, way));
    return index;
}

float UiUtility::NormalizedPositionForChild(const ScrollView& view, const RectTransform& child) {
    Layout::Update();
    return PositionAfter(view, AreaIn(view, child).YMax() - view.Viewport().Rect().YMax());
}

float UiUtility::NormalizedPositionForEnd(const ScrollView& view, const RectTransform& child) {
    Layout::Update();
    return PositionAfter(view, AreaIn(view, child).Y - view.Viewport().Rect().Y);
}

float UiUtility::NormalizedPositionForPoint(const ScrollView& view, Vec2F worldPoint) {
    Layout::Update();
    const Vec2F point = view.Viewport().ToWorld().Inverse().Apply(worldPoint);
    return PositionAfter(view, point.Y - view.Viewport().Rect().YMax());
}

bool UiUtility::OverlapsViewport(const ScrollView& view, const RectTransform& rect) {
    const RectF window = view.Viewport().Rect();
    const RectF area = AreaIn(view, rect);
    return area.YMax() >= window.Y && area.Y <= window.YMax();
}

bool UiUtility::IsEntryAboveViewport(const INavigableEntry& entry, const ScrollView& view) {
    return AreaIn(view, *entry.Owner()).Y > view.Viewport().Rect().YMax();
}

bool UiUtility::IsEntryBelowViewport(const INavigableEntry& entry, const ScrollView& view) {
    return AreaIn(view, *entry.Owner()).YMax() < view.Viewport().Rect().Y;
}

float UiUtility::DistanceFromViewportCentre(const ScrollView& view, const INavigableEntry& entry) {
    return std::abs(AreaIn(view, *entry.Owner()).Center().Y - view.Viewport().Rect().Center().Y);
}

NavigableEntries UiUtility::GetVisibleEntries(const ScrollView& view, bool includeNonInteractable) {
    return EntriesOf(view, [&](const Ref<INavigableEntry>& entry) {
        return (includeNonInteractable ? HasControl(entry) : CanBeSelected(entry)) &&
               OverlapsViewport(view, *entry->Owner());
    });
}

NavigableEntries UiUtility::GetVisibleNavigableEntries(const ScrollView& view) {
    NavigableEntries entries = GetVisibleEntries(view, true);
    std::erase_if(entries, [](const Ref<INavigableEntry>& entry) {
        return entry->GetSelectable()->Navigation().Mode != NavigationMode::Explicit;
    });
    return entries;
}

Selectables UiUtility::GetVisibleExplicitSelectables(const ScrollView& view) {
    Selectables controls;
    for (const Ref<INavigableEntry>& entry : GetVisibleNavigableEntries(view)) {
        controls.push_back(entry->GetSelectable());
    }
    return controls;
}

NavigableEntries UiUtility::GetEntriesBelowViewport(const ScrollView& view) {
    NavigableEntries entries = EntriesOf(view, [&](const Ref<INavigableEntry>& entry) {
        return CanBeSelected(entry) && IsEntryBelowViewport(*entry, view);
    });
    std::ranges::stable_sort(entries, std::greater(), [](const Ref<INavigableEntry>& entry) {
        return entry->Owner()->WorldPosition().Y;
    });
    return entries;
}

Ref<INavigableEntry> UiUtility::FindEntryNearestCentre(const ScrollView& view,
                                                       const NavigableEntries& entries,
                                                       const Ref<GameObject>& current) {
    constexpr float infinity = std::numeric_limits<float>::infinity();
    Ref<INavigableEntry> best;
    float bestAside = infinity;
    float bestDistance = infinity;
    for (const Ref<INavigableEntry>& entry : entries) {
        const float distance = DistanceFromViewportCentre(view, *entry);
        const float aside =
            current ? std::abs(entry->Owner()->WorldPosition().X - current->GetTransform().WorldPosition().X)
                    : infinity;
        const bool isOnSameLine = current && std::abs(bestDistance - distance) <= sameLine;
        if (isOnSameLine ? aside + sameLine >= bestAside : distance >= bestDistance) continue;
        best = entry;
        bestAside = aside;
        if (!isOnSameLine) bestDistance = distance;
    }
    return best;
}

void UiUtility::SelectEntryOnScroll(const ScrollView& view, bool upwards) {
    const NavigableEntries entries = GetVisibleEntries(view, false);
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (entries.empty()) {
        if (selected && selected->GetTransform().IsBelow(view.GetTransform())) UiSelection::Select(nullptr);
        return;
    }
    const Ref<INavigableEntry> best = FindEntryNearestCentre(view, entries, selected);
    if (&best->Owner()->Object() == selected.TryGet()) return;
    if (selected) {
        const float way = best->Owner()->WorldPosition().Y - selected->GetTransform().WorldPosition().Y;
        if (upwards ? way < 0 : way > 0) return;
    }
    UiSelection::Select(best->GetSelectable()->Object());
}

bool UiUtility::SelectFirstVisibleEntry(const ScrollView& view) {
    const NavigableEntries entries = GetVisibleEntries(view, false);
    const auto topmost = std::ranges::max_element(
        entries, {}, [](const Ref<INavigableEntry>& entry) { return entry->Owner()->WorldPosition().Y; });
    return topmost != entries.end() && UiSelection::Select((*topmost)->GetSelectable()->Object());
}

bool UiUtility::SelectFirstEntryBelowViewport(const ScrollView& view) {
    const NavigableEntries entries = GetEntriesBelowViewport(view);
    return !entries.empty() && UiSelection::Select(entries.front()->GetSelectable()->Object());
}

}  // namespace vaylorn
