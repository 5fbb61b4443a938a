#pragma once

// For source files only: it brings the JSON library.

#include "engine/assets/Assets.h"
#include "engine/base/JsonVisitors.h"

namespace vaylorn {

/// Reads the JSON file of an asset; references in it are paths of other assets.
class AssetReader : public JsonReader {
public:
    AssetReader(const JsonNode& document, std::string source)
        : JsonReader(std::move(source), UnknownMembers::Refuse), Document(document) {}

    /// What the file refers to. A missing one is a fault of this file, a broken one is told with its own.
    Ref<Asset> Load(const std::string& path) const;

    const JsonNode& Document;

protected:
    void BindReference(const JsonNode& node, ReferenceSlot& slot) override;
};

}  // namespace vaylorn
