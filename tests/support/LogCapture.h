#pragma once

#include <string>
#include <vector>

#include "engine/base/Log.h"

namespace vaylorn {

/// Keeps what is logged while it lives, and off the screen.
class LogCapture {
public:
    LogCapture() : _token(Log::AddListener([this](const LogLine& line) { Lines.push_back(line); })) {
        Log::SetPrinting(false);
        Log::ForgetWarnings();
    }
    ~LogCapture() {
        Log::SetPrinting(true);
        Log::RemoveListener(_token);
    }
    /// All lines with their places, for substring matchers.
    std::string Text() const {
        std::string text;
        for (const LogLine& line : Lines) text += line.Text + " [" + line.Place + "]\n";
        return text;
    }
    std::vector<LogLine> Lines;

private:
    int _token;
};

}  // namespace vaylorn
