#include "content/storage/JsonEntitySerializer.h"

#include "engine/base/Json.h"

namespace vaylorn {

namespace {

void ReadUnlessEmpty(const std::string& text, const IEntitySerializer::ShowValue& show,
                     const std::string& source) {
    if (!IsBlank(text)) Json::ReadValue(text, show, source, UnknownMembers::Ignore);
}

}  // namespace

std::string JsonEntitySerializer::SerializeShown(const ShowValue& show) const {
    return Json::WriteValue(show, {.EnumsAsNumbers = true});
}

void JsonEntitySerializer::DeserializeShown(const std::string& text, const ShowValue& show) const {
    ReadUnlessEmpty(text, show, "");
}

void JsonEntitySerializer::SaveShown(const std::string& path, const ShowValue& show) const {
    _files.WriteAllBytes(SerializeShown(show), path);
}

void JsonEntitySerializer::LoadShown(const std::string& path, const ShowValue& show) const {
    ReadUnlessEmpty(ReadToEnd(*_files.OpenRead(path)), show, path);
}

}  // namespace vaylorn
