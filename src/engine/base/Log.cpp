#include "engine/base/Log.h"

#include <atomic>
#include <cstdio>
#include <memory>
#include <mutex>
#include <set>
#include <utility>

namespace vaylorn {

namespace {

std::mutex mutex;
std::vector<std::pair<int, std::shared_ptr<Log::Listener>>> listeners;
int lastToken = 0;
std::set<std::string> warned;
std::atomic<int> errorCount = 0;
std::atomic<bool> isPrinting = true;
thread_local bool isTelling = false;

const char* Label(LogKind kind) {
    switch (kind) {
        case LogKind::Message:
            return "";
        case LogKind::Warning:
            return "warning: ";
        case LogKind::Assert:
            return "assertion failed: ";
        default:
            return "error: ";
    }
}

}  // namespace

void Log::Write(LogLine line) {
    if (line.Kind != LogKind::Message && line.Kind != LogKind::Warning) ++errorCount;
    if (isPrinting) {
        const std::string place = line.Place.empty() ? "" : " [" + line.Place + "]";
        std::fprintf(stderr, "%s%s%s\n", Label(line.Kind), line.Text.c_str(), place.c_str());
    }
    if (isTelling) return;
    std::vector<std::pair<int, std::shared_ptr<Listener>>> told;
    {
        const std::lock_guard lock(mutex);
        told = listeners;
    }
    isTelling = true;
    for (const auto& [token, listener] : told) {
        try {
            (*listener)(line);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "error: a log listener failed: %s\n", error.what());
        }
    }
    isTelling = false;
}

void Log::WarnOnce(const std::string& text) {
    {
        const std::lock_guard lock(mutex);
        if (!warned.insert(text).second) return;
    }
    Warning(text);
}

void Log::ForgetWarnings() {
    const std::lock_guard lock(mutex);
    warned.clear();
}

int Log::ErrorCount() { return errorCount; }

int Log::AddListener(Listener listener) {
    const std::lock_guard lock(mutex);
    listeners.emplace_back(++lastToken, std::make_shared<Listener>(std::move(listener)));
    return lastToken;
}

void Log::RemoveListener(int token) {
    const std::lock_guard lock(mutex);
    std::erase_if(listeners, [token](const auto& entry) { return entry.first == token; });
}

void Log::SetPrinting(bool isOn) { isPrinting = isOn; }

void LogCurrentException(const std::string& place) {
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Write({LogKind::Exception, error.what(), place});
    } catch (...) {
        Log::Write({LogKind::Exception, "an error of unknown kind", place});
    }
}

}  // namespace vaylorn
