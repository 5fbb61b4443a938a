#pragma once

#include "game/authoring/KnownContent.h"

namespace vaylorn {

/// Looks through scenes, prefabs and data for what they name of the lists and of one another: the storylet in
/// a wreck, the parts of a port, the slots of a ship.
class WorldReview {
public:
    WorldReview(const KnownContent& known, Findings& findings) : _known(known), _findings(findings) {}

    /// What several files only get wrong together.
    void CheckWhole();
    void Check(const Place& place, const JsonNode& node);
    /// A table of the interface's texts.
    void CheckTexts(const Place& place, const JsonNode& node);

private:
    void CheckKeys();
    void CheckFittings();
    void CheckShips();
    void CheckSlots(const Place& place, const JsonNode& slots);
    void CheckPorts();

    void CheckReferences(const Place& place, const std::string& list, const JsonNode& ids);
    void CheckName(const Place& place, const std::string& field, const std::string& name);

    const KnownContent& _known;
    Findings& _findings;
};

}  // namespace vaylorn
