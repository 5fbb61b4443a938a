#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Values.h"

namespace vaylorn {

/// Small sums of the presentation code that the value types don't have.
class MathUtilities {
public:
    /// The bit of one of the first ten layers; -1 for any other number.
    static int32_t LayerBit(int32_t layer) { return layer >= 0 && layer < 10 ? 1 << layer : -1; }
    /// Above 0 up to 360: straight to the right is 360.
    static float AngleDegrees(float x, float y);
    /// Turns the shortest way; `factor` counts from 0 to 1 only.
    static float LerpAngle(float from, float to, float factor) {
        return from + DeltaAngle(from, to) * Clamp01(factor);
    }
    /// The sum of a's direction and b in the plane; a's direction reversed when they cancel out.
    static Vec3F MirrorSum(Vec3F a, Vec3F b);
    /// Touching edges overlap.
    static bool BoundsOverlap(const RectF& a, const RectF& b);
    /// Of the main camera, the edges included; false without one.
    static bool IsOnScreen(Vec3F point);

    // For looking into a fault: all write to the log.

    static void WarnIfEmptyRange(float from, float to);
    /// Behind the name of the object's class, if there is an object.
    static void LogWithContext(const Described* context, std::string_view message);
    static void LogWithContext(const Described* context, std::string_view first, std::string_view second);
    /// The device that the player used last.
    static void LogLastUsedDevice();
    static std::string_view BuildLabel() { return "vaylorn"; }
};

}  // namespace vaylorn
