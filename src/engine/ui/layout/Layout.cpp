#include "engine/ui/layout/Layout.h"

#include "engine/base/Log.h"
#include "engine/ui/InterfaceComponent.h"

namespace vaylorn {

namespace {

/// Each round lays out what the one before it has changed; more than these never come to rest.
constexpr int mostRounds = 20;

std::vector<Ref<RectTransform>> waiting;
std::vector<Ref<RectTransform>> present;
bool isUpdating = false;

template <class Test>
bool AnyPart(const std::vector<InterfaceComponent*>& parts, const Test& test) {
    return std::ranges::any_of(parts, [&](const auto* part) { return part->IsAlive() && test(*part); });
}

template <class Visit>
void ForEachPart(const std::vector<InterfaceComponent*>& parts, const Visit& visit) {
    for (size_t i = 0; i < parts.size(); ++i) {
        if (parts[i]->IsAlive()) visit(*parts[i]);
    }
}

}  // namespace

void Layout::Update() {
    if (std::exchange(isUpdating, true)) return;
    for (int round = 0; !waiting.empty(); ++round) {
        if (round == mostRounds) {
            Log::Warning("the layout never comes to rest; one of its objects is " +
                         (waiting[0] ? waiting[0]->Object().Path() : "destroyed"));
        }
        std::swap(waiting, present);
        for (const Ref<RectTransform>& top : present) {
            if (!top) continue;
            top->_layout.IsQueued = false;
            if (round >= mostRounds || !top->Object().IsActive()) continue;
            Guarded([&] { return top->Object().Path(); }, [&] { Settle(*top); });
        }
        present.clear();
    }
    isUpdating = false;
}

void Layout::MarkChanged(RectTransform& rect) {
    // What a child needs is part of what a group needs, up to the first that no group arranges.
    RectTransform* top = &rect;
    while (true) {
        top->_layout.IsMeasured = {};
        top->_layout.IsArranged = {};
        RectTransform* const parent = top->ParentRect();
        if (!parent || !ArrangesChildren(*parent)) break;
        top = parent;
    }
    const bool hasWork =
        AnyPart(top->_parts, [](const auto& part) { return part.FitsItself() || part.ArrangesChildren(); });
    if (hasWork && !std::exchange(top->_layout.IsQueued, true)) waiting.emplace_back(*top);
}

void Layout::MarkResized(RectTransform& rect, Axis axis) {
    rect._layout.IsArranged[static_cast<size_t>(axis)] = false;
    if (axis == Axis::Y) return;
    // Another width gives texts another height, and with them all groups above.
    constexpr size_t y = static_cast<size_t>(Axis::Y);
    for (RectTransform* level = &rect; level; level = level->ParentRect()) {
        if (level != &rect && !ArrangesChildren(*level)) break;
        level->_layout.IsMeasured[y] = false;
        level->_layout.IsArranged[y] = false;
    }
}

bool Layout::ArrangesChildren(const RectTransform& rect) {
    return AnyPart(rect._parts, [](const auto& part) { return part.ArrangesChildren(); });
}
bool Layout::FollowsParent(const RectTransform& rect) {
    return AnyPart(rect._parts, [](const auto& part) { return part.FollowsParent(); });
}
bool Layout::IgnoresGroup(const RectTransform& rect) {
    return AnyPart(rect._parts, [](const auto& part) { return part.IgnoresGroup(); });
}

void Layout::Settle(RectTransform& top) {
    for (const Axis axis : {Axis::X, Axis::Y}) {
        Measure(top, axis);
        Arrange(top, axis);
    }
}

void Layout::Measure(RectTransform& rect, Axis axis) {
    const auto index = static_cast<size_t>(axis);
    if (std::exchange(rect._layout.IsMeasured[index], true)) return;
    if (ArrangesChildren(rect)) {
        rect.ForEachChildRect([&](RectTransform& child) {
            if (child.Object().IsActiveSelf()) Measure(child, axis);
        });
    }
    rect._layout.Wishes[index] = Combine(rect, axis);
}

LayoutWish Layout::Combine(const RectTransform& rect, Axis axis) {
    LayoutWish combined;
    std::array<int32_t, 3> priorities{};
    ForEachPart(rect._parts, [&](InterfaceComponent& part) {
        const LayoutWish wish = part.Wish(axis);
        const int32_t priority = part.WishPriority();
        const auto take = [&](float said, float& known, int32_t& knownPriority) {
            if (said < 0 || (known >= 0 && priority < knownPriority)) return;
            known = known >= 0 && priority == knownPriority ? std::max(said, known) : said;
            knownPriority = priority;
        };
        take(wish.Minimum, combined.Minimum, priorities[0]);
        take(wish.Preferred, combined.Preferred, priorities[1]);
        take(wish.Flexible, combined.Flexible, priorities[2]);
    });
    if (combined.Minimum < 0 && combined.Preferred < 0) combined.Minimum = Along(axis, rect.GivenSize());
    combined.Minimum = std::max(combined.Minimum, 0.0f);
    combined.Preferred = std::max(combined.Preferred, combined.Minimum);
    combined.Flexible = std::max(combined.Flexible, 0.0f);
    return combined;
}

void Layout::Arrange(RectTransform& rect, Axis axis) {
    const auto index = static_cast<size_t>(axis);
    if (rect._layout.IsArranged[index]) return;
    ForEachPart(rect._parts, [&](InterfaceComponent& part) {
        if (part.FitsItself()) part.Fit(axis);
    });
    rect._layout.IsArranged[index] = true;
    if (!ArrangesChildren(rect)) return;
    ForEachPart(rect._parts, [&](InterfaceComponent& part) { part.Arrange(axis); });
    rect.ForEachChildRect([&](RectTransform& child) {
        if (child.Object().IsActiveSelf()) Arrange(child, axis);
    });
}

}  // namespace vaylorn
