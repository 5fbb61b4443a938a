#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Fields.h"

namespace vaylorn {

/// The shop through which the player got the game: it keeps statistics and achievements.
class IStoreClient {
public:
    virtual ~IStoreClient() = default;

    /// Whether the records that both sides exchange have the form that the game was built for.
    virtual bool TestRecords() = 0;
    /// False when the shop's program isn't there; then nothing else may be asked.
    virtual bool Start() = 0;
    virtual void Shutdown() = 0;
    /// Once a frame: hands on what the shop has to say.
    virtual void RunCallbacks() = 0;
    using WarningHook = std::function<void(int32_t severity, const std::string& text)>;
    virtual void SetWarningHook(WarningHook hook) = 0;

    /// Has the shop's present figures ready; before the first one is read or changed.
    virtual bool RequestStatistics() = 0;
    virtual std::optional<int32_t> GetStatistic(const std::string& name) = 0;
    virtual bool SetStatistic(const std::string& name, int32_t value) = 0;
    virtual bool SetAchievement(const std::string& name) = 0;
    /// Shows the player how far it is; the shop unlocks an achievement whose maximum is reached.
    virtual bool IndicateProgress(const std::string& name, int32_t present, int32_t maximum) = 0;
    /// Hands changes over for good.
    virtual bool StoreStatistics() = 0;
};

/// Where there is no shop: the figures lie in a file of the player's folder.
class LocalStoreClient final : public IStoreClient {
public:
    bool TestRecords() override;
    bool Start() override;
    void Shutdown() override;
    void RunCallbacks() override;
    void SetWarningHook(WarningHook hook) override { _warningHook = std::move(hook); }

    bool RequestStatistics() override;
    std::optional<int32_t> GetStatistic(const std::string& name) override;
    bool SetStatistic(const std::string& name, int32_t value) override;
    bool SetAchievement(const std::string& name) override;
    bool IndicateProgress(const std::string& name, int32_t present, int32_t maximum) override;
    bool StoreStatistics() override;

    bool HasAchievement(const std::string& name) const;

private:
    struct Figures : Described {
        FIELDS(Described, Statistics, Achievements)
        std::map<std::string, int32_t> Statistics;
        std::vector<std::string> Achievements;
    };

    /// False, with a warning for the hook, before the start and after the end.
    bool IsRunning(const std::string& request);

    Figures _figures;
    std::vector<std::string> _warnings;
    WarningHook _warningHook;
    bool _isRunning = false;
    bool _isChanged = false;
};

}  // namespace vaylorn
