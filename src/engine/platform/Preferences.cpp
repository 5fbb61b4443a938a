#include "engine/platform/Preferences.h"

#include "engine/base/Text.h"
#include "engine/platform/Files.h"

namespace vaylorn {

namespace {

const UserFile preferencesFile("preferences.json");

struct StoredValues : Described {
    FIELDS_HERE(Described, Numbers, Decimals, Texts)
    Dictionary<std::string, int32_t> Numbers;
    Dictionary<std::string, float> Decimals;
    Dictionary<std::string, std::string> Texts;

    bool Has(const std::string& key) const {
        return Numbers.Contains(key) || Decimals.Contains(key) || Texts.Contains(key);
    }
    void Remove(const std::string& key) {
        Numbers.Remove(key);
        Decimals.Remove(key);
        Texts.Remove(key);
    }
};

struct PreferencesState {
    StoredValues Present;
    bool IsLoaded = false;
    bool IsChanged = false;
} preferences;

StoredValues& Loaded() {
    if (!std::exchange(preferences.IsLoaded, true))
        preferences.Present = preferencesFile.Load<StoredValues>();
    return preferences.Present;
}

template <class T>
T Get(const Dictionary<std::string, T>& values, const std::string& key, const T& fallback) {
    const T* const value = values.Find(key);
    return value ? *value : fallback;
}

template <class T>
void Set(Dictionary<std::string, T> StoredValues::*values, const std::string& key, T value) {
    const T* const present = (Loaded().*values).Find(key);
    if (present && *present == value) return;
    if (!present) preferences.Present.Remove(key);
    (preferences.Present.*values).Set(key, std::move(value));
    preferences.IsChanged = true;
}

}  // namespace

int32_t Preferences::GetInt(const std::string& key, int32_t fallback) {
    return Get(Loaded().Numbers, key, fallback);
}
float Preferences::GetFloat(const std::string& key, float fallback) {
    return Get(Loaded().Decimals, key, fallback);
}
std::string Preferences::GetText(const std::string& key, const std::string& fallback) {
    return Get(Loaded().Texts, key, fallback);
}
void Preferences::SetInt(const std::string& key, int32_t value) { Set(&StoredValues::Numbers, key, value); }
void Preferences::SetFloat(const std::string& key, float value) { Set(&StoredValues::Decimals, key, value); }
void Preferences::SetText(const std::string& key, std::string value) {
    Set(&StoredValues::Texts, key, std::move(value));
}

std::vector<std::pair<std::string, std::string>> Preferences::All() {
    std::vector<std::pair<std::string, std::string>> all;
    for (const auto& [key, value] : Loaded().Numbers) all.emplace_back(key, std::to_string(value));
    for (const auto& [key, value] : Loaded().Decimals) all.emplace_back(key, ToText(value));
    for (const auto& [key, value] : Loaded().Texts) all.emplace_back(key, value);
    return all;
}

bool Preferences::Has(const std::string& key) { return Loaded().Has(key); }

void Preferences::Delete(const std::string& key) {
    preferences.IsChanged |= Has(key);
    Loaded().Remove(key);
}

void Preferences::DeleteAll() {
    Loaded() = StoredValues();
    preferences.IsChanged = true;
}

void Preferences::Save() {
    if (preferences.IsChanged && preferencesFile.Save(preferences.Present)) preferences.IsChanged = false;
}

void Preferences::Forget() { preferences = PreferencesState(); }

}  // namespace vaylorn
