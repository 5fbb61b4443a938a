#pragma once

#include <chrono>
#include <string>
#include <string_view>

#include "engine/base/Log.h"

namespace vaylorn {

/// The log as a service, for whoever is given one; the game itself calls `Log`. Safe on every thread.
class ILogService {
public:
    virtual ~ILogService() = default;
    virtual void Log(std::string_view text) = 0;
    virtual void LogError(std::string_view text) = 0;
    virtual void LogWarning(std::string_view text) = 0;
};

/// Writes to the engine log.
class LogUtility final : public ILogService {
public:
    void Log(std::string_view text) override { vaylorn::Log::Info(text); }
    void LogError(std::string_view text) override { vaylorn::Log::Error(text); }
    void LogWarning(std::string_view text) override { vaylorn::Log::Warning(text); }
};

/// Logs how long it lived: "content: 12 ms".
class ScopeTimer {
public:
    explicit ScopeTimer(std::string name)
        : _name(std::move(name)), _start(std::chrono::steady_clock::now()) {}
    ScopeTimer(const ScopeTimer&) = delete;
    ScopeTimer& operator=(const ScopeTimer&) = delete;
    ~ScopeTimer() {
        const auto passed = std::chrono::steady_clock::now() - _start;
        const auto milliseconds = std::chrono::duration_cast<std::chrono::milliseconds>(passed).count();
        Log::Info(_name + ": " + std::to_string(milliseconds) + " ms");
    }

private:
    std::string _name;
    std::chrono::steady_clock::time_point _start;
};

}  // namespace vaylorn
