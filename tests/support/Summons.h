#pragma once

#include <vector>

#include "world/above/IEventScreen.h"

namespace vaylorn {

/// Notes which storylets would open.
struct Summons final : IEventScreen {
    std::vector<int32_t> Opened;

    void Initialize() override {}
    void Open() override {}
    void OpenStorylet(int32_t id) override { Opened.push_back(id); }
    void Interrupt(int32_t id) override { OpenStorylet(id); }
    void ResumeCurrentStorylet() override {}
    void ResetIfOpenedInPort() override {}
};

}  // namespace vaylorn
