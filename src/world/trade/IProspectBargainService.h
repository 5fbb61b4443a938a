#pragma once

#include <string>

namespace vaylorn {

/// What ports offer beside their markets: goods that somebody wants, and goods that somebody has to spare.
class IProspectBargainService {
public:
    virtual ~IProspectBargainService() = default;
    /// At each start of the world.
    virtual void Initialize() = 0;
    /// Draws the offers of a port by its tags.
    virtual void VisitLocation(const std::string& tags) = 0;
};

}  // namespace vaylorn
