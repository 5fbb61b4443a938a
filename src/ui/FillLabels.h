#pragma once

#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// Writes the texts of a table into a view, each into the first label at or below the object that its key
/// names: "Panel/Title". Throws `DataError` for a key that names none.
inline void FillLabels(const Transform& view, const std::map<std::string, std::string>& texts) {
    for (const auto& [path, text] : texts) {
        const Ref<Transform> place = view.FindChild(path);
        const Ref<Label> label = place ? place->GetInChildren<Label>(true) : nullptr;
        if (!label) throw DataError(view.Object().Name + " has no label at \"" + path + "\"");
        label->SetText(text);
    }
}

}  // namespace vaylorn
