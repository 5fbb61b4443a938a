#pragma once

#include "engine/base/Fields.h"

namespace vaylorn {

/// Cuts every reference of the object, of all objects that it leads to, and so on, so that circles among them
/// are freed. Whoever owns linked entities calls it when they are no longer needed.
void ClearLinks(Described& object);

/// The same for every entry of a list.
template <class T>
void ClearLinks(const List<Shared<T>>& entities) {
    for (const Shared<T>& entity : entities) {
        if (entity) ClearLinks(*entity);
    }
}

}  // namespace vaylorn
