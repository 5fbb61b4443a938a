#include "engine/wiring/Container.h"

#include "engine/base/Text.h"

namespace vaylorn {

Container::~Container() {
    while (!_made.empty()) {
        Record* const service = _made.back();
        _made.pop_back();
        void* const object = std::exchange(service->Instance, nullptr);
        service->Delete(object);
    }
}

void Container::Add(TypeKey type, std::string_view name, Provider provider) {
    if (!_services.emplace(type, provider).second) {
        throw WiringError(std::string(name) + " is bound twice; the second time to " +
                          std::string(provider.Service->Name));
    }
}

void* Container::Resolve(TypeKey type, std::string_view name) {
    const auto found = _services.find(type);
    if (found == _services.end()) {
        std::string error = std::string(name) + " is not bound";
        for (auto asking = _asking.rbegin(); asking != _asking.rend(); ++asking) {
            error += (asking == _asking.rbegin() ? "; asked for by " : ", made for ") + std::string(*asking);
        }
        throw WiringError(error);
    }
    return found->second.Cast(InstanceOf(*found->second.Service));
}

void* Container::InstanceOf(Record& service) {
    if (service.Instance) return service.Instance;
    if (service.IsBeingMade) {
        const std::vector<std::string> circle(_asking.begin(), _asking.end());
        throw WiringError("services need one another to be made: " + Join(circle, " -> ") + " -> " +
                          std::string(service.Name) + "; one of them must have its services as members");
    }
    if (!service.Make) throw WiringError(std::string(service.Name) + " is abstract and bound without From");
    struct Making {
        Container& Source;
        Record& Service;
        Making(Container& source, Record& service) : Source(source), Service(service) {
            Service.IsBeingMade = true;
            Source._asking.push_back(Service.Name);
        }
        ~Making() {
            Source._asking.pop_back();
            Service.IsBeingMade = false;
        }
    } const making(*this, service);
    service.Instance = service.Make();
    _made.push_back(&service);
    service.Finish(service.Instance);
    return service.Instance;
}

}  // namespace vaylorn
