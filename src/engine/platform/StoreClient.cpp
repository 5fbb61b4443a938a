#include "engine/platform/StoreClient.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/platform/Files.h"

namespace vaylorn {

namespace {

const UserFile file("achievements.json");
constexpr int32_t warningSeverity = 1;

}  // namespace

bool LocalStoreClient::TestRecords() {
    Figures written;
    written.Statistics["a statistic"] = -1;
    written.Achievements = {"an achievement"};
    Figures read;
    Json::Read(Json::Write(written), read);
    return read.Statistics == written.Statistics && read.Achievements == written.Achievements;
}

bool LocalStoreClient::Start() {
    _figures = file.Load<Figures>();
    _isRunning = true;
    return true;
}

void LocalStoreClient::Shutdown() {
    if (_isRunning) StoreStatistics();
    _isRunning = false;
}

void LocalStoreClient::RunCallbacks() {
    for (const std::string& warning : std::exchange(_warnings, {})) {
        if (_warningHook) _warningHook(warningSeverity, warning);
    }
}

bool LocalStoreClient::IsRunning(const std::string& request) {
    if (!_isRunning) _warnings.push_back(request + " was asked for while the store client is not running");
    return _isRunning;
}

bool LocalStoreClient::RequestStatistics() { return IsRunning("the statistics"); }

std::optional<int32_t> LocalStoreClient::GetStatistic(const std::string& name) {
    if (!IsRunning("the statistic " + name)) return std::nullopt;
    const auto found = _figures.Statistics.find(name);
    return found == _figures.Statistics.end() ? 0 : found->second;
}

bool LocalStoreClient::SetStatistic(const std::string& name, int32_t value) {
    if (!IsRunning("a change of the statistic " + name)) return false;
    _isChanged |= std::exchange(_figures.Statistics[name], value) != value;
    return true;
}

bool LocalStoreClient::HasAchievement(const std::string& name) const {
    return std::ranges::count(_figures.Achievements, name) > 0;
}

bool LocalStoreClient::SetAchievement(const std::string& name) {
    if (!IsRunning("the achievement " + name)) return false;
    if (HasAchievement(name)) return true;
    _figures.Achievements.push_back(name);
    _isChanged = true;
    Log::Info("achievement: " + name);
    return true;
}

bool LocalStoreClient::IndicateProgress(const std::string& name, int32_t present, int32_t maximum) {
    if (!IsRunning("the progress of " + name)) return false;
    if (present >= maximum) return SetAchievement(name);
    Log::Info(name + ": " + std::to_string(present) + " of " + std::to_string(maximum));
    return true;
}

bool LocalStoreClient::StoreStatistics() {
    if (!IsRunning("storing the statistics")) return false;
    if (_isChanged && file.Save(_figures)) _isChanged = false;
    return !_isChanged;
}

}  // namespace vaylorn
