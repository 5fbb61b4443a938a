#pragma once

#include "engine/objects/Component.h"

namespace vaylorn {

/// Answers two questions about a number.
class INumberChecks {
public:
    virtual ~INumberChecks() = default;
    virtual bool CheckFirst(int32_t) const { return true; }
    virtual bool CheckSecond(int32_t) const { return true; }
};

/// Asks somebody else, who may be missing: then everything holds.
class CheckForwarder final : public Component, public INumberChecks {
public:
    FIELDS(Component, _checks)

    bool CheckFirst(int32_t number) const override { return !_checks || _checks->CheckFirst(number); }
    bool CheckSecond(int32_t number) const override { return !_checks || _checks->CheckSecond(number); }

private:
    Ref<INumberChecks> _checks;
};

}  // namespace vaylorn
