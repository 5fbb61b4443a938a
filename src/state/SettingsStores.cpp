#include "state/SettingsStores.h"

#include "engine/base/ByteStreams.h"
#include "engine/base/Log.h"
#include "engine/platform/IFileStorage.h"
#include "engine/platform/Preferences.h"

namespace vaylorn {

namespace {

constexpr const char* settingsFile = "settings.dat";
constexpr const char* damagedFile = "settings-damaged.dat";

template <class T, class Read>
void ReadSection(ByteReader& reader, std::map<std::string, T>& values, Read read) {
    values.clear();
    for (int32_t left = reader.ReadInt32(); left > 0; --left) {
        const std::string key = reader.ReadString();
        if (!values.emplace(key, read()).second)
            throw DuplicateKey("the settings have \"" + key + "\" twice");
    }
}

template <class T, class Write>
void WriteSection(ByteWriter& writer, const std::map<std::string, T>& values, Write write) {
    writer.WriteInt32(static_cast<int32_t>(values.size()));
    for (const auto& [key, value] : values) {
        writer.WriteString(key);
        write(value);
    }
}

}  // namespace

void PlayerPrefsStore::DeleteAll() { Preferences::DeleteAll(); }
void PlayerPrefsStore::DeleteKey(const std::string& key) { Preferences::Delete(key); }
float PlayerPrefsStore::GetFloat(const std::string& key, float fallback) {
    return Preferences::GetFloat(key, fallback);
}
int32_t PlayerPrefsStore::GetInt(const std::string& key, int32_t fallback) {
    return Preferences::GetInt(key, fallback);
}
std::string PlayerPrefsStore::GetString(const std::string& key, const std::string& fallback) {
    return Preferences::GetText(key, fallback);
}
bool PlayerPrefsStore::HasKey(const std::string& key) { return Preferences::Has(key); }
void PlayerPrefsStore::Save() { Preferences::Save(); }
void PlayerPrefsStore::SetFloat(const std::string& key, float value) { Preferences::SetFloat(key, value); }
void PlayerPrefsStore::SetInt(const std::string& key, int32_t value) { Preferences::SetInt(key, value); }
void PlayerPrefsStore::SetString(const std::string& key, const std::string& value) {
    Preferences::SetText(key, value);
}

void KeyValueFileStore::EnsureLoaded() {
    if (_isLoaded || !_storage) return;
    _isLoaded = true;
    Load();
}

void KeyValueFileStore::Load() {
    const bool isWhole = Guarded(settingsFile, [this] {
        if (!_storage->Exists(settingsFile)) return;
        ByteReader reader(_storage->ReadAllBytes(settingsFile), settingsFile);
        ReadSection(reader, _strings, [&] { return reader.ReadString(); });
        ReadSection(reader, _ints, [&] { return reader.ReadInt32(); });
        ReadSection(reader, _floats, [&] { return reader.ReadSingle(); });
    });
    // The next save writes what could be read; the rest may still be rescued by hand.
    if (!isWhole) Guarded(settingsFile, [this] { _storage->Copy(settingsFile, damagedFile, true); });
}

void KeyValueFileStore::Save() {
    EnsureLoaded();
    Guarded(settingsFile, [this] {
        if (!_storage) throw NullReference("the settings have no storage to be saved in");
        ByteWriter writer;
        WriteSection(writer, _strings, [&](const std::string& value) { writer.WriteString(value); });
        WriteSection(writer, _ints, [&](int32_t value) { writer.WriteInt32(value); });
        WriteSection(writer, _floats, [&](float value) { writer.WriteSingle(value); });
        _storage->WriteAllBytes(writer.Bytes(), settingsFile);
    });
}

void KeyValueFileStore::DeleteAll() {
    EnsureLoaded();
    _strings.clear();
    _ints.clear();
    _floats.clear();
}

void KeyValueFileStore::DeleteKey(const std::string& key) {
    EnsureLoaded();
    _strings.erase(key);
    _ints.erase(key);
    _floats.erase(key);
}

bool KeyValueFileStore::HasKey(const std::string& key) {
    EnsureLoaded();
    return _strings.contains(key) || _ints.contains(key) || _floats.contains(key);
}

}  // namespace vaylorn
