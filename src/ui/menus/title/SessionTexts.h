#pragma once

#include "rules/session/ISessionService.h"

namespace vaylorn {

/// What the title says of a stored session.
struct SessionTexts {
    static std::string Title(const SessionSummary& session);
    /// Place, time and version.
    static std::string Details(const SessionSummary& session);
};

}  // namespace vaylorn
