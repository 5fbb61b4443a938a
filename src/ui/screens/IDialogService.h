#pragma once

namespace vaylorn {

/// Messages and questions over everything else.
class IDialogService {
public:
    virtual ~IDialogService() = default;
};

}  // namespace vaylorn
