#pragma once

#include "engine/objects/GameObject.h"

namespace vaylorn {

/// How two things stand to each other. Here a thing faces down its own y axis.
class AiGeometry {
public:
    enum class Kind {
        Distance,
        /// In degrees, between where the first faces and the way to the second; and the other way round.
        AngleFromFirst,
        AngleFromSecond,
        /// From the first to the nearest of the others, in thousands; 0 without any.
        Clearance
    };
    static float Measure(Kind kind, const Ref<GameObject>& a, const Ref<GameObject>& b,
                         std::span<const Ref<GameObject>> others);
};

}  // namespace vaylorn
