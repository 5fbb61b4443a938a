#pragma once

#include <string>
#include <vector>

namespace vaylorn {

/// Where something lies, from the file inwards: "content/Storylet.json: Id 1, choice 2".
using Place = std::string;

/// The faults that a review has found, each with its place.
class Findings {
public:
    /// An empty text says that nothing is wrong.
    void Add(const Place& place, const std::string& fault) {
        if (!fault.empty()) _faults.push_back(place + ": " + fault);
    }
    void Add(const Place& place, const std::vector<std::string>& faults) {
        for (const std::string& fault : faults) Add(place, fault);
    }
    /// Each begins with its place inside that one: "Stalls, Id 3: …".
    void AddInside(const Place& place, const std::vector<std::string>& faults) {
        for (const std::string& fault : faults) _faults.push_back(place + ", " + fault);
    }
    std::vector<std::string> Take() { return std::move(_faults); }

private:
    std::vector<std::string> _faults;
};

}  // namespace vaylorn
