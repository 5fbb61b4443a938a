#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace vaylorn {

enum class LogKind { Error, Assert, Warning, Message, Exception };

struct LogLine {
    LogKind Kind = LogKind::Message;
    std::string Text;
    /// Where it happened: an object's path, a file; may be empty.
    std::string Place;
};

/// The engine log: to standard error, and to whoever listens. Safe on every thread; what a listener logs
/// itself goes to standard error only.
class Log {
public:
    static void Info(std::string_view text) { Write({LogKind::Message, std::string(text), {}}); }
    static void Warning(std::string_view text) { Write({LogKind::Warning, std::string(text), {}}); }
    static void Error(std::string_view text) { Write({LogKind::Error, std::string(text), {}}); }
    static void Write(LogLine line);
    /// For what may go wrong in every frame: the same text is a warning only the first time.
    static void WarnOnce(const std::string& text);
    static void ForgetWarnings();

    /// Errors, failed assertions and exceptions since the start; a run that logged one has failed.
    static int ErrorCount();

    using Listener = std::function<void(const LogLine&)>;
    static int AddListener(Listener listener);
    static void RemoveListener(int token);
    /// Whether lines also go to standard error; on at start.
    static void SetPrinting(bool isOn);
};

/// Calls into game code end here: an error is logged with the place it came from, and the caller goes on.
/// False when there was one.
template <class Place, class Action>
bool Guarded(const Place& place, Action&& action) noexcept;

/// Logs the exception that is being handled.
void LogCurrentException(const std::string& place);

template <class Place, class Action>
bool Guarded(const Place& place, Action&& action) noexcept {
    try {
        action();
        return true;
    } catch (...) {
        if constexpr (std::is_invocable_v<const Place&>) {
            LogCurrentException(place());
        } else {
            LogCurrentException(std::string(place));
        }
        return false;
    }
}

}  // namespace vaylorn
