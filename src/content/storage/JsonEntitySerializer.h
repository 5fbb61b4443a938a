#pragma once

#include "content/storage/IEntitySerializer.h"
#include "engine/platform/IFileStorage.h"

namespace vaylorn {

class JsonEntitySerializer : public IEntitySerializer {
public:
    explicit JsonEntitySerializer(IFileStorage& files) : _files(files) {}

    std::string Extension() const override { return ".json"; }
    std::string SerializeShown(const ShowValue& show) const override;
    void DeserializeShown(const std::string& text, const ShowValue& show) const override;
    void SaveShown(const std::string& path, const ShowValue& show) const override;
    void LoadShown(const std::string& path, const ShowValue& show) const override;

private:
    IFileStorage& _files;
};

}  // namespace vaylorn
