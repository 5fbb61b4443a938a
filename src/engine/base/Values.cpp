#include "engine/base/Values.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <limits>

#include "engine/base/Errors.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

constexpr float ShortestDirection = 1e-5f;
constexpr float SmallestFloat = 1.401298e-45f;

int32_t SaturateToInt(double value) {
    if (std::isnan(value)) return 0;
    constexpr double lowest = std::numeric_limits<int32_t>::min();
    constexpr double highest = std::numeric_limits<int32_t>::max();
    return static_cast<int32_t>(std::clamp(value, lowest, highest));
}

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

}  // namespace

Vec2F Vec2F::FromAngle(float degrees, float length) {
    const float radians = degrees * DegreesToRadians;
    return {std::cos(radians) * length, std::sin(radians) * length};
}

std::string Vec2F::ToText() const { return "(" + vaylorn::ToText(X) + ", " + vaylorn::ToText(Y) + ")"; }

Vec2F Vec2F::Normalized() const {
    const float length = Length();
    return length > ShortestDirection ? *this / length : Vec2F();
}

Vec2F Vec2F::Rotated(float degrees) const {
    const Vec2F turn = FromAngle(degrees);
    return {X * turn.X - Y * turn.Y, X * turn.Y + Y * turn.X};
}

Vec2F Vec2F::ClampedTo(float maximumLength) const {
    return SquaredLength() > maximumLength * maximumLength ? *this * (maximumLength / Length()) : *this;
}

float Vec2F::Angle() const { return std::atan2(Y, X) * RadiansToDegrees; }

Vec3F Vec3F::Normalized() const {
    const float length = Length();
    return length > ShortestDirection ? *this / length : Vec3F();
}

Colour Colour::FromHsv(float hue, float saturation, float value) {
    const float sector = Repeat(hue, 1) * 6;
    const auto channel = [&](float offset) {
        const float k = Repeat(offset + sector, 6);
        return value - value * saturation * Clamp01(std::min(k, 4 - k));
    };
    return {channel(5), channel(3), channel(1), 1};
}

Colour Colour::FromHex(std::string_view text) {
    std::string_view digits = text;
    if (digits.starts_with('#')) digits.remove_prefix(1);
    if (digits.size() != 6 && digits.size() != 8) throw FormatError("no colour: " + std::string(text));
    std::array<float, 4> parts = {1, 1, 1, 1};
    for (size_t i = 0; i < digits.size(); i += 2) {
        const int high = HexDigit(digits[i]);
        const int low = HexDigit(digits[i + 1]);
        if (high < 0 || low < 0) throw FormatError("no colour: " + std::string(text));
        parts[i / 2] = static_cast<float>(high * 16 + low) / 255;
    }
    return {parts[0], parts[1], parts[2], parts[3]};
}

std::string Colour::ToHex() const {
    const auto byte = [](float part) { return static_cast<unsigned>(RoundToInt(Clamp01(part) * 255)); };
    char text[9];
    std::snprintf(text, sizeof text, "%02X%02X%02X%02X", byte(R), byte(G), byte(B), byte(A));
    return A == 1 ? std::string(text, 6) : std::string(text);
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    const float slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
    return {{{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}}};
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
    return {{{startTime, startValue, 0, 0}, {endTime, endValue, 0, 0}}};
}

void Curve::AddKey(Key key) {
    const auto later = std::upper_bound(Keys.begin(), Keys.end(), key,
                                        [](const Key& a, const Key& b) { return a.Time < b.Time; });
    Keys.insert(later, key);
}

float Curve::Evaluate(float time) const {
    if (Keys.empty()) return 0;
    if (!(time > Keys.front().Time)) return Keys.front().Value;
    if (time >= Keys.back().Time) return Keys.back().Value;
    const auto next = std::upper_bound(Keys.begin(), Keys.end(), time,
                                       [](float t, const Key& key) { return t < key.Time; });
    const Key& a = *(next - 1);
    const Key& b = *next;
    const float span = b.Time - a.Time;
    const float t = (time - a.Time) / span;
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutSlope +
           (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.InSlope;
}

Colour Lerp(Colour a, Colour b, float factor) {
    return {Lerp(a.R, b.R, factor), Lerp(a.G, b.G, factor), Lerp(a.B, b.B, factor), Lerp(a.A, b.A, factor)};
}

float InverseLerp(float a, float b, float value) { return a == b ? 0 : Clamp01((value - a) / (b - a)); }

float AngleBetween(Vec2F a, Vec2F b) {
    const float lengths = std::sqrt(a.SquaredLength() * b.SquaredLength());
    if (lengths < 1e-15f) return 0;
    return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * RadiansToDegrees;
}

float DeltaAngle(float from, float to) {
    const float turn = Repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}

float Repeat(float value, float length) {
    return std::clamp(value - std::floor(value / length) * length, 0.0f, length);
}

float MoveTowards(float current, float target, float maximumStep) {
    const float way = target - current;
    return std::abs(way) <= maximumStep ? target : current + std::copysign(maximumStep, way);
}

Vec2F MoveTowards(Vec2F current, Vec2F target, float maximumStep) {
    const Vec2F way = target - current;
    const float length = way.Length();
    return length == 0 || length <= maximumStep ? target : current + way * (maximumStep / length);
}

bool Approximately(float a, float b) {
    return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), SmallestFloat * 8);
}

bool Approximately(Vec2F a, Vec2F b) { return (a - b).SquaredLength() < 1e-10f; }

bool Approximately(Vec3F a, Vec3F b) { return (a - b).SquaredLength() < 1e-10f; }

int32_t RoundToInt(double value) { return SaturateToInt(std::nearbyint(value)); }

int32_t ClampToInt(int64_t value) {
    return static_cast<int32_t>(
        std::clamp<int64_t>(value, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
}

int32_t TruncateToInt(double value) { return SaturateToInt(value); }

}  // namespace vaylorn
