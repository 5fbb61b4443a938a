#include "engine/reactive/Subscription.h"

namespace vaylorn {

std::string Listener::Describe() const {
    const std::string_view file = _line.file_name();
    const std::string owner = _owner ? _owner->Describe() + ", " : "";
    return owner + std::string(file.substr(file.rfind('/') + 1)) + ":" + std::to_string(_line.line());
}

}  // namespace vaylorn
