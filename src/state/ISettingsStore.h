#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace vaylorn {

class IFileStorage;

/// Values by key behind all settings of the player. Setting does not save.
class ISettingsStore {
public:
    virtual ~ISettingsStore() = default;

    /// For a store that keeps a file of its own.
    virtual void SetFileStorage(const IFileStorage& storage) = 0;
    virtual void MarkUnloaded() = 0;
    virtual void DeleteAll() = 0;
    virtual void DeleteKey(const std::string& key) = 0;
    virtual float GetFloat(const std::string& key, float fallback = 0) = 0;
    virtual int32_t GetInt(const std::string& key, int32_t fallback = 0) = 0;
    virtual std::string GetString(const std::string& key, const std::string& fallback = "") = 0;
    virtual bool HasKey(const std::string& key) = 0;
    virtual void Save() = 0;
    virtual void SetFloat(const std::string& key, float value) = 0;
    virtual void SetInt(const std::string& key, int32_t value) = 0;
    virtual void SetString(const std::string& key, const std::string& value) = 0;
};

}  // namespace vaylorn
