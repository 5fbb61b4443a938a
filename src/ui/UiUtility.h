#pragma once

#include "engine/ui/controls/ScrollView.h"
#include "ui/INavigableEntry.h"

namespace vaylorn {

/// Controls in the order in which they lie; gaps are passed over.
using Selectables = std::vector<Ref<Selectable>>;
using NavigableEntries = std::vector<Ref<INavigableEntry>>;

/// Leads the selection of the gamepad from control to control, and scrolls to it.
class UiUtility {
public:
    // Navigation. Without a target the selection stays where it is.

    static void SetExplicitNavigation(Selectable& control, const Ref<Selectable>& left,
                                      const Ref<Selectable>& right, const Ref<Selectable>& up,
                                      const Ref<Selectable>& down);
    /// A column, or a row when `horizontal` is set.
    static void LinkListVertical(const Selectables& controls, bool horizontal = false);
    /// Two rows, the first above the second, or two columns side by side: each control leads to the nearest
    /// one of the other.
    static void LinkVertical(const Selectables& first, const Selectables& second, bool vertical = true);
    /// Rows from the top down, of one control or several; hidden rows are passed over.
    static void LinkRows(const std::vector<Selectables>& rows);
    /// Those of a grid, row by row.
    static std::vector<Selectables> InRows(const Selectables& cells, size_t columns);
    /// One of the two directions.
    static void LinkToNearest(const Selectables& from, const Selectables& to, bool forward, bool vertical);
    /// −1 when there is none; of two equally near ones the lower.
    static int32_t NearestActiveIndex(const Selectables& controls, int32_t index);
    /// Beyond the end, −1 or the length, when there is none.
    static int32_t NextActiveIndex(const Selectables& controls, int32_t start, bool forward);

    // Scrolling. 1 is the top, 0 the bottom.

    /// Nothing when the target is in full view.
    static void ScrollIntoView(ScrollView& view, const RectTransform& target);
    /// In the list that it stands in, if any.
    static void BringIntoView(const GameObject& control);
    /// Nothing of it can be seen in its list.
    static bool IsScrolledAway(const GameObject& control);
    /// Where the view has to be to show the target with some room beyond it; nothing when it is in full view.
    static std::optional<float> PositionToShow(const ScrollView& view, const RectTransform& target,
                                               float room = 0);
    static void ScrollToNormalized(ScrollView& view, float position);
    static void ScrollHelper(ScrollView& view, const RectTransform& child);
    /// In each frame, for lists that glide along with the selection: the first control has the view at its
    /// top, the last one at its bottom. `inRow` of them stand side by side. Gives the place of the selected
    /// one; −1 when it is none of them.
    static int32_t GlideToSelected(ScrollView& view, const Selectables& controls, int32_t inRow = 1);
    /// Where the view has to be for the child to be at its top.
    static float NormalizedPositionForChild(const ScrollView& view, const RectTransform& child);
    /// For its end to be at the view's lower edge.
    static float NormalizedPositionForEnd(const ScrollView& view, const RectTransform& child);
    static float NormalizedPositionForPoint(const ScrollView& view, Vec2F worldPoint);

    // Entries, by where they lie in the view.

    /// Also when only a part of it can be seen.
    static bool OverlapsViewport(const ScrollView& view, const RectTransform& rect);
    static bool IsEntryAboveViewport(const INavigableEntry& entry, const ScrollView& view);
    static bool IsEntryBelowViewport(const INavigableEntry& entry, const ScrollView& view);
    static float DistanceFromViewportCentre(const ScrollView& view, const INavigableEntry& entry);
    static NavigableEntries GetVisibleEntries(const ScrollView& view, bool includeNonInteractable);
    /// Only those whose neighbours somebody has chosen; `GetVisibleExplicitSelectables` gives their controls.
    static NavigableEntries GetVisibleNavigableEntries(const ScrollView& view);
    static Selectables GetVisibleExplicitSelectables(const ScrollView& view);
    /// From the top down.
    static NavigableEntries GetEntriesBelowViewport(const ScrollView& view);
    /// Empty without entries. On one line, the one that is nearest to the current selection sideways.
    static Ref<INavigableEntry> FindEntryNearestCentre(const ScrollView& view,
                                                       const NavigableEntries& entries,
                                                       const Ref<GameObject>& current);
    /// Keeps the selection in view while the player scrolls; it never goes against the direction.
    static void SelectEntryOnScroll(const ScrollView& view, bool upwards);
    static bool SelectFirstEntryBelowViewport(const ScrollView& view);
    /// The topmost one; false when none can be seen.
    static bool SelectFirstVisibleEntry(const ScrollView& view);
};

}  // namespace vaylorn
