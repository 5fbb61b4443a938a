#include "engine/wiring/Wired.h"

namespace vaylorn {

ServiceMember::ServiceMember(Wired& owner, Finder find) : _find(find) {
    (owner._last ? owner._last->_next : owner._first) = this;
    owner._last = this;
}

void Wired::TakeServices(Container& services) {
    for (ServiceMember* member = _first; member; member = member->_next)
        member->_service = member->_find(services);
    OnWired();
}

}  // namespace vaylorn
