#pragma once

namespace vaylorn {

/// What a voyage loses when it is left as it is.
class IUnsavedTime {
public:
    virtual ~IUnsavedTime() = default;
    /// In seconds of real time, since the voyage was stored, or else begun or loaded.
    virtual double UnsavedTime() const = 0;
};

}  // namespace vaylorn
