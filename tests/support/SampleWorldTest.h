#pragma once

#include "support/SampleWorld.h"

namespace vaylorn {

class SampleWorldTest : public testing::Test, protected SampleWorld {};

class SampleGameTest : public testing::Test, protected SampleGame {
protected:
    using SampleGame::SampleGame;
};

}  // namespace vaylorn
