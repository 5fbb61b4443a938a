#pragma once

#include <map>

#include "state/ISettingsStore.h"

namespace vaylorn {

/// Keeps the settings where the platform keeps the preferences of its programs.
class PlayerPrefsStore final : public ISettingsStore {
public:
    void SetFileStorage(const IFileStorage&) override {}
    void MarkUnloaded() override {}
    void DeleteAll() override;
    void DeleteKey(const std::string& key) override;
    float GetFloat(const std::string& key, float fallback) override;
    int32_t GetInt(const std::string& key, int32_t fallback) override;
    std::string GetString(const std::string& key, const std::string& fallback) override;
    bool HasKey(const std::string& key) override;
    void Save() override;
    void SetFloat(const std::string& key, float value) override;
    void SetInt(const std::string& key, int32_t value) override;
    void SetString(const std::string& key, const std::string& value) override;
};

/// Keeps them in one file of the game's own storage, which is read when first asked. A key can have a value
/// of each type. A damaged file gives what can be read of it, and is set aside before the next save takes its
/// place.
class KeyValueFileStore final : public ISettingsStore {
public:
    void SetFileStorage(const IFileStorage& storage) override { _storage = &storage; }
    void MarkUnloaded() override { _isLoaded = false; }
    void DeleteAll() override;
    void DeleteKey(const std::string& key) override;
    float GetFloat(const std::string& key, float fallback) override { return Get(_floats, key, fallback); }
    int32_t GetInt(const std::string& key, int32_t fallback) override { return Get(_ints, key, fallback); }
    std::string GetString(const std::string& key, const std::string& fallback) override {
        return Get(_strings, key, fallback);
    }
    bool HasKey(const std::string& key) override;
    void Save() override;
    void SetFloat(const std::string& key, float value) override { Set(_floats, key, value); }
    void SetInt(const std::string& key, int32_t value) override { Set(_ints, key, value); }
    void SetString(const std::string& key, const std::string& value) override { Set(_strings, key, value); }

    void Load();

private:
    template <class T>
    T Get(const std::map<std::string, T>& values, const std::string& key, const T& fallback) {
        EnsureLoaded();
        const auto found = values.find(key);
        return found == values.end() ? fallback : found->second;
    }
    template <class T>
    void Set(std::map<std::string, T>& values, const std::string& key, const T& value) {
        EnsureLoaded();
        values[key] = value;
    }
    void EnsureLoaded();

    const IFileStorage* _storage = nullptr;
    bool _isLoaded = false;
    std::map<std::string, std::string> _strings;
    std::map<std::string, int32_t> _ints;
    std::map<std::string, float> _floats;
};

}  // namespace vaylorn
