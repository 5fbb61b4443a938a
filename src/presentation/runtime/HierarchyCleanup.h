#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// A component whose object goes back to where it was lent from instead of being destroyed.
class IReleasable {
public:
    virtual ~IReleasable() = default;
    virtual void Release() = 0;
};

class HierarchyCleanup {
public:
    static void DestroyChildObjects(const Transform& transform);
    /// The same, but children that can be released are.
    static void DestroyChildren(const Transform& transform);
    /// Logs the way to the object and its components.
    static void DescribeHierarchy(const Transform& transform);
};

}  // namespace vaylorn
