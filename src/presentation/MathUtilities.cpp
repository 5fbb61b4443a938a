#include "presentation/MathUtilities.h"

#include "engine/base/Log.h"
#include "engine/input/Controls.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"

namespace vaylorn {

float MathUtilities::AngleDegrees(float x, float y) {
    const float angle = Vec2F{x, y}.Angle();
    return angle > 0 ? angle : angle + 360;
}

Vec3F MathUtilities::MirrorSum(Vec3F a, Vec3F b) {
    const Vec3F direction = a.Normalized();
    const Vec3F sum(direction.X + b.X, direction.Y + b.Y);
    return sum.SquaredLength() != 0 ? sum : -direction;
}

bool MathUtilities::BoundsOverlap(const RectF& a, const RectF& b) {
    return a.Y <= b.YMax() && b.Y <= a.YMax() && a.X <= b.XMax() && b.X <= a.XMax();
}

bool MathUtilities::IsOnScreen(Vec3F point) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return false;
    const Vec3F place = camera->WorldToScreen(point);
    return BoundsOverlap({place.X, place.Y, 0, 0}, {0, 0, Screen::Size().X, Screen::Size().Y});
}

void MathUtilities::WarnIfEmptyRange(float from, float to) {
    if (from == to) Log::Warning("a range is empty");
}

void MathUtilities::LogWithContext(const Described* context, std::string_view message) {
    Log::Info(std::string(context ? context->ClassName() : "(nobody)").append(": ").append(message));
}

void MathUtilities::LogWithContext(const Described* context, std::string_view first,
                                   std::string_view second) {
    LogWithContext(context, std::string(first).append(", ").append(second));
}

void MathUtilities::LogLastUsedDevice() {
    const DeviceKind device = Controls::LastUsedDevice();
    Log::Info(device == DeviceKind::Gamepad ? "the player uses a gamepad"
              : device == DeviceKind::Mouse ? "the player uses the mouse"
                                            : "the player uses the keyboard");
}

}  // namespace vaylorn
