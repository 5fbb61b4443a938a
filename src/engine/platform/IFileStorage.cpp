#include "engine/platform/IFileStorage.h"

#include <sstream>

#include "engine/assets/Texture.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

/// Stands for a picture that was not given, or is not there.
constexpr std::string_view standInPicture = "pictures/Nobody";

std::string PicturePath(const std::string& name) { return "pictures/" + name + ".png"; }

std::string StandIn() {
    const Ref<Texture> texture = Assets::Find<Texture>(standInPicture);
    return texture ? texture->EncodePng() : Texture().EncodePng();
}

}  // namespace

std::string ReadToEnd(std::istream& stream) {
    std::ostringstream text;
    if (stream.peek() != std::istream::traits_type::eof()) text << stream.rdbuf();
    if (stream.bad()) throw DataError("a file could not be read to its end");
    return std::move(text).str();
}

std::string IFileStorage::ReadAllText(const std::string& path) const {
    std::string text = ReadAllBytes(path);
    if (text.starts_with(byteOrderMark)) text.erase(0, byteOrderMark.size());
    return IsUtf8(text) ? text : ToUtf8(ToCodePoints(text));
}

void IFileStorage::WriteAllText(const std::string& text, const std::string& path) const {
    WriteAllBytes(std::string(byteOrderMark) + text, path);
}

void IFileStorage::SavePng(const std::string& name, const Ref<Texture>& texture) const {
    WriteAllBytes(texture ? texture->EncodePng() : StandIn(), PicturePath(name));
}

std::unique_ptr<Texture> IFileStorage::LoadPng(const std::string& name) const {
    const std::string path = PicturePath(name);
    auto texture = std::make_unique<Texture>();
    try {
        if (!Exists(path)) WriteAllBytes(StandIn(), path);
        if (texture->DecodePng(ReadAllBytes(path))) return texture;
        Log::Warning(path + " is no picture");
    } catch (const std::exception& fault) {
        Log::Warning(fault.what());
    }
    texture->DecodePng(StandIn());
    return texture;
}

void IFileStorage::DeletePng(const std::string& name) const { Delete(PicturePath(name)); }

bool IFileStorage::HasPng(const std::string& name) const {
    try {
        return Exists(PicturePath(name));
    } catch (const std::exception&) {
        return false;
    }
}

std::vector<std::string> IFileStorage::FindFiles(const std::string& path, const std::string& fragment) const {
    std::vector<std::string> files = GetFiles(path);
    std::erase_if(files, [&](const std::string& file) {
        return file.find(fragment) == std::string::npos || !std::filesystem::path(file).has_extension();
    });
    return files;
}

std::vector<std::string> IFileStorage::ReadAllFileTexts(const std::string& folder) const {
    std::vector<std::string> texts;
    for (const std::string& file : GetFiles(folder)) texts.push_back(ReadAllText(file));
    return texts;
}

FileDescription IFileStorage::GetNewestFileOrFail(const std::string& path) const {
    const std::optional<FileDescription> newest = GetNewestFile(path);
    if (!newest) throw InvalidArgument("the folder " + path + " holds no file");
    return *newest;
}

std::optional<std::string> IFileStorage::GetNewestFileName(const std::string& path) const {
    const std::optional<FileDescription> newest = GetNewestFile(path);
    return newest ? std::optional(newest->Name) : std::nullopt;
}

std::optional<std::string> IFileStorage::ReadNewestFileText(const std::string& path) const {
    const std::optional<FileDescription> newest = GetNewestFile(path);
    return newest ? std::optional(ReadAllText(newest->Path)) : std::nullopt;
}

}  // namespace vaylorn
