#pragma once

#include "world/above/IActivationGate.h"

namespace vaylorn {

/// A world that runs, for scenes that a test puts together by itself.
struct OpenGate final : IActivationGate {
    bool Opened = true;

    bool IsOpen() const override { return Opened; }
    void WelcomeVessel() override {}
};

}  // namespace vaylorn
