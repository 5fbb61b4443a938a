#pragma once

#include "engine/base/Tracked.h"

namespace vaylorn {

/// A menu that makes room for the bug-report form.
class IReportSourceView {
public:
    virtual ~IReportSourceView() = default;
    virtual void HidePauseMenu() = 0;
    virtual void ShowPauseMenu() = 0;
};

/// Writes bug reports.
class IBugReportScreen {
public:
    virtual ~IBugReportScreen() = default;
    /// The source may be empty.
    virtual void Open(const Ref<IReportSourceView>& source) = 0;
    /// Nothing when it isn't open.
    virtual void Close() = 0;
};

}  // namespace vaylorn
