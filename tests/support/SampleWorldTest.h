#pragma once

#include "rules/session/ISessionService.h"
#include "support/SampleWorld.h"

namespace vaylorn {

class SampleWorldTest : public testing::Test, protected SampleWorld {};

/// In place of the interface.
struct QuietIndicator final : ISavingIndicator {
    void BeginSaving() override {}
    void EndSaving() override {}
};

class SampleGameTest : public testing::Test, protected SampleGame {
protected:
    SampleGameTest() { Services.BindInstance(Indicator).As<ISavingIndicator>(); }

    QuietIndicator Indicator;
};

}  // namespace vaylorn
