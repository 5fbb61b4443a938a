#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace vaylorn {

/// Small values that the game remembers from run to run, by key. A key has one value; reading it as another
/// type gives the fallback. Setting does not save: `Save` does, and so does the end of the program.
class Preferences {
public:
    static int32_t GetInt(const std::string& key, int32_t fallback = 0);
    static float GetFloat(const std::string& key, float fallback = 0);
    static std::string GetText(const std::string& key, const std::string& fallback = "");
    static void SetInt(const std::string& key, int32_t value);
    static void SetFloat(const std::string& key, float value);
    static void SetText(const std::string& key, std::string value);

    /// Keys and values, for people who look for a fault.
    static std::vector<std::pair<std::string, std::string>> All();
    static bool Has(const std::string& key);
    static void Delete(const std::string& key);
    static void DeleteAll();
    static void Save();
    /// Reads the file again when next asked; what was not saved is lost.
    static void Forget();
};

}  // namespace vaylorn
