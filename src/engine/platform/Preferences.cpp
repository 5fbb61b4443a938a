#include "engine/platform/Preferences.h"

#include "engine/base/Text.h"
#include "engine/platform/Files.h"

namespace vaylorn {

namespace {

const UserFile file("preferences.json");

struct Values : Described {
    FIELDS(Described, Numbers, Decimals, Texts)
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

struct State {
    Values Present;
    bool IsLoaded = false;
    bool IsChanged = false;
} state;

Values& Loaded() {
    if (!std::exchange(state.IsLoaded, true)) state.Present = file.Load<Values>();
    return state.Present;
}

template <class T>
T Get(const Dictionary<std::string, T>& values, const std::string& key, const T& fallback) {
    const T* const value = values.Find(key);
    return value ? *value : fallback;
}

template <class T>
void Set(Dictionary<std::string, T> Values::*values, const std::string& key, T value) {
    const T* const present = (Loaded().*values).Find(key);
    if (present && *present == value) return;
    if (!present) state.Present.Remove(key);
    (state.Present.*values).Set(key, std::move(value));
    state.IsChanged = true;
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
void Preferences::SetInt(const std::string& key, int32_t value) { Set(&Values::Numbers, key, value); }
void Preferences::SetFloat(const std::string& key, float value) { Set(&Values::Decimals, key, value); }
void Preferences::SetText(const std::string& key, std::string value) {
    Set(&Values::Texts, key, std::move(value));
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
    state.IsChanged |= Has(key);
    Loaded().Remove(key);
}

void Preferences::DeleteAll() {
    Loaded() = Values();
    state.IsChanged = true;
}

void Preferences::Save() {
    if (state.IsChanged && file.Save(state.Present)) state.IsChanged = false;
}

void Preferences::Forget() { state = State(); }

}  // namespace vaylorn
