#include "presentation/runtime/HierarchyCleanup.h"

#include <ranges>

#include "engine/objects/World.h"

namespace vaylorn {

void HierarchyCleanup::DestroyChildObjects(const Transform& transform) {
    for (const Ref<Transform>& child : std::views::reverse(transform.Children())) {
        if (child) World::Get().Destroy(child->Object());
    }
}

void HierarchyCleanup::DestroyChildren(const Transform& transform) {
    for (const Ref<Transform>& child : std::views::reverse(transform.Children())) {
        if (!child) continue;
        if (const Ref<IReleasable> releasable = child->Object().Get<IReleasable>()) {
            releasable->Release();
        } else {
            World::Get().Destroy(child->Object());
        }
    }
}

void HierarchyCleanup::DescribeHierarchy(const Transform& transform) {
    std::string text = transform.Object().Path() + "\nComponents:";
    for (const auto& component : transform.Object().Components()) {
        text += "\n- " + std::string(component->ClassName());
    }
    Log::Info(text);
}

}  // namespace vaylorn
