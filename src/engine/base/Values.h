#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <functional>
#include <numbers>
#include <string>
#include <string_view>
#include <vector>

namespace vaylorn {

// Angles are degrees, counter-clockwise, 0 along the x axis; y points up.

struct Vec2F {
    float X = 0;
    float Y = 0;

    static Vec2F FromAngle(float degrees, float length = 1);

    static const Vec2F Zero, One, Right, Left, Up, Down;
    static Vec2F Min(Vec2F a, Vec2F b) { return {std::min(a.X, b.X), std::min(a.Y, b.Y)}; }
    static Vec2F Max(Vec2F a, Vec2F b) { return {std::max(a.X, b.X), std::max(a.Y, b.Y)}; }

    float Length() const { return std::sqrt(X * X + Y * Y); }
    float SquaredLength() const { return X * X + Y * Y; }
    /// "(1, 2.5)".
    std::string ToText() const;
    /// Length 1 in the same direction; zero for a vector too short to have one.
    Vec2F Normalized() const;
    Vec2F Rotated(float degrees) const;
    Vec2F ClampedTo(float maximumLength) const;
    float Angle() const;

    bool operator==(const Vec2F&) const = default;
    Vec2F operator-() const { return {-X, -Y}; }
    Vec2F& operator+=(Vec2F v) { return *this = {X + v.X, Y + v.Y}; }
    Vec2F& operator-=(Vec2F v) { return *this = {X - v.X, Y - v.Y}; }
    Vec2F& operator*=(float f) { return *this = {X * f, Y * f}; }
    friend Vec2F operator+(Vec2F a, Vec2F b) { return a += b; }
    friend Vec2F operator-(Vec2F a, Vec2F b) { return a -= b; }
    friend Vec2F operator*(Vec2F a, float f) { return a *= f; }
    friend Vec2F operator*(float f, Vec2F a) { return a *= f; }
    friend Vec2F operator/(Vec2F a, float f) { return {a.X / f, a.Y / f}; }
};

inline const Vec2F Vec2F::Zero{0, 0}, Vec2F::One{1, 1}, Vec2F::Right{1, 0}, Vec2F::Left{-1, 0},
    Vec2F::Up{0, 1}, Vec2F::Down{0, -1};

struct Vec3F {
    float X = 0;
    float Y = 0;
    float Z = 0;

    Vec3F() = default;
    Vec3F(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
    Vec3F(Vec2F v, float z = 0) : X(v.X), Y(v.Y), Z(z) {}

    Vec2F XY() const { return {X, Y}; }
    float Length() const { return std::sqrt(X * X + Y * Y + Z * Z); }
    float SquaredLength() const { return X * X + Y * Y + Z * Z; }
    Vec3F Normalized() const;

    bool operator==(const Vec3F&) const = default;
    Vec3F operator-() const { return {-X, -Y, -Z}; }
    Vec3F& operator+=(Vec3F v) { return *this = {X + v.X, Y + v.Y, Z + v.Z}; }
    Vec3F& operator-=(Vec3F v) { return *this = {X - v.X, Y - v.Y, Z - v.Z}; }
    Vec3F& operator*=(float f) { return *this = {X * f, Y * f, Z * f}; }
    friend Vec3F operator+(Vec3F a, Vec3F b) { return a += b; }
    friend Vec3F operator-(Vec3F a, Vec3F b) { return a -= b; }
    friend Vec3F operator*(Vec3F a, float f) { return a *= f; }
    friend Vec3F operator*(float f, Vec3F a) { return a *= f; }
    friend Vec3F operator/(Vec3F a, float f) { return {a.X / f, a.Y / f, a.Z / f}; }
};

struct RectF {
    float X = 0;
    float Y = 0;
    float Width = 0;
    float Height = 0;

    static RectF FromCorners(Vec2F lower, Vec2F upper) {
        return {lower.X, lower.Y, upper.X - lower.X, upper.Y - lower.Y};
    }
    float XMax() const { return X + Width; }
    float YMax() const { return Y + Height; }
    Vec2F Position() const { return {X, Y}; }
    Vec2F Size() const { return {Width, Height}; }
    Vec2F Center() const { return {X + Width / 2, Y + Height / 2}; }
    /// The lower edges belong to the rectangle, the upper ones don't.
    bool Contains(Vec2F p) const { return p.X >= X && p.X < XMax() && p.Y >= Y && p.Y < YMax(); }
    bool Overlaps(const RectF& other) const {
        return other.X < XMax() && X < other.XMax() && other.Y < YMax() && Y < other.YMax();
    }
    bool operator==(const RectF&) const = default;
};

/// Colour with parts from 0 to 1; brighter ones are allowed.
struct Colour {
    float R = 1;
    float G = 1;
    float B = 1;
    float A = 1;

    /// Hue, saturation and value from 0 to 1.
    static Colour FromHsv(float hue, float saturation, float value);
    /// "RRGGBB" or "RRGGBBAA", with or without a leading '#'; throws `FormatError` for anything else.
    static Colour FromHex(std::string_view text);
    std::string ToHex() const;
    Colour WithAlpha(float alpha) const { return {R, G, B, alpha}; }

    bool operator==(const Colour&) const = default;
    friend Colour operator*(Colour a, Colour b) { return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A}; }
};

/// A value over time through keys with slopes; constant before the first and after the last key.
struct Curve {
    struct Key {
        float Time = 0;
        float Value = 0;
        float InSlope = 0;
        float OutSlope = 0;
        bool operator==(const Key&) const = default;
    };
    std::vector<Key> Keys;

    static Curve Linear(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);
    static Curve EaseInOut(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);

    /// Keeps the keys in the order of their times.
    void AddKey(Key key);
    float Evaluate(float time) const;
    float EndTime() const { return Keys.empty() ? 0 : Keys.back().Time; }
    bool operator==(const Curve&) const = default;
};

constexpr float DegreesToRadians = std::numbers::pi_v<float> / 180;
constexpr float RadiansToDegrees = 180 / std::numbers::pi_v<float>;

inline float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }
/// `factor` counts from 0 to 1 only.
inline float Lerp(float a, float b, float factor) { return a + (b - a) * Clamp01(factor); }
inline Vec2F Lerp(Vec2F a, Vec2F b, float factor) { return a + (b - a) * Clamp01(factor); }
inline Vec3F Lerp(Vec3F a, Vec3F b, float factor) { return a + (b - a) * Clamp01(factor); }
Colour Lerp(Colour a, Colour b, float factor);
/// Where `value` lies between a and b, from 0 to 1; 0 when they are equal.
float InverseLerp(float a, float b, float value);
inline float Dot(Vec2F a, Vec2F b) { return a.X * b.X + a.Y * b.Y; }
inline float Distance(Vec2F a, Vec2F b) { return (a - b).Length(); }
inline float SquaredDistance(Vec2F a, Vec2F b) { return (a - b).SquaredLength(); }
inline float Distance(Vec3F a, Vec3F b) { return (a - b).Length(); }
/// From 0 to 180; 0 when one of the vectors is too short to have a direction.
float AngleBetween(Vec2F a, Vec2F b);
/// The shortest turn from one angle to the other, above -180 up to 180.
float DeltaAngle(float from, float to);
/// `value` folded into 0 up to, but not including, `length`.
float Repeat(float value, float length);
float MoveTowards(float current, float target, float maximumStep);
Vec2F MoveTowards(Vec2F current, Vec2F target, float maximumStep);
/// Equal but for rounding: within a millionth of the larger value.
bool Approximately(float a, float b);
/// Equal but for rounding: closer than a hundred-thousandth of a unit.
bool Approximately(Vec2F a, Vec2F b);
bool Approximately(Vec3F a, Vec3F b);
/// The point at `part` of a curve drawn towards the points in turn; of fewer than two, zero.
template <class Point>
Point BezierPoint(std::vector<Point> points, float part) {
    if (points.size() < 2) return Point();
    while (points.size() > 1) {
        for (size_t i = 0; i + 1 < points.size(); ++i)
            points[i] = points[i] + (points[i + 1] - points[i]) * part;
        points.pop_back();
    }
    return points.front();
}
/// Half to even; not-a-number is 0, and what does not fit is the nearest number that does.
int32_t RoundToInt(double value);
/// Towards zero, with the same care.
int32_t TruncateToInt(double value);
/// The nearest number that fits, for sums of levels and amounts that files may state as high as they like.
int32_t ClampToInt(int64_t value);

}  // namespace vaylorn

template <>
struct std::hash<vaylorn::Vec2F> {
    size_t operator()(vaylorn::Vec2F v) const {
        return std::hash<float>()(v.X) ^ std::hash<float>()(v.Y) * 0x9E3779B97F4A7C15u;
    }
};
