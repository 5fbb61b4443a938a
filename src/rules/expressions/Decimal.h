#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Errors.h"

namespace vaylorn {

struct ArithmeticError : GameError {
    using GameError::GameError;
};

struct DivisionByZero : ArithmeticError {
    using ArithmeticError::ArithmeticError;
};

/// A result that no number of the wanted type can hold.
struct NumberOverflow : ArithmeticError {
    using ArithmeticError::ArithmeticError;
};

/// A decimal number of 28 digits: a whole number below 2^96 with up to 28 of its digits behind the point. It
/// keeps its decimal places (2.50 is written 2.50), though 2.5 and 2.50 are equal. Results that need more
/// digits are rounded half to even; there is no negative zero.
class Decimal {
public:
    __extension__ using Coefficient = unsigned __int128;
    static constexpr int MaximumScale = 28;

    constexpr Decimal() = default;
    constexpr Decimal(int32_t value)
        : _coefficient(static_cast<Coefficient>(value < 0 ? -int64_t{value} : value)),
          _isNegative(value < 0) {}
    /// Throws `NumberOverflow` for a coefficient of 2^96 or more.
    Decimal(Coefficient coefficient, int scale, bool isNegative);

    /// Digits with a point, a sign before or behind them, white space around and commas between them; no
    /// exponent. Throws `FormatError` or `NumberOverflow`.
    static Decimal Parse(std::string_view text);
    /// The nearest number of at most 15 digits, without trailing zeros.
    static Decimal FromDouble(double value);

    std::string ToText() const;
    double ToDouble() const;
    /// Rounded half to even.
    int32_t ToInt() const;
    /// -1, 0 or 1.
    int Sign() const { return _coefficient == 0 ? 0 : _isNegative ? -1 : 1; }
    int Scale() const { return _scale; }

    Decimal operator-() const { return Decimal(_coefficient, _scale, !_isNegative); }
    friend Decimal operator+(const Decimal& a, const Decimal& b);
    friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }
    friend Decimal operator*(const Decimal& a, const Decimal& b);
    friend Decimal operator/(const Decimal& a, const Decimal& b);
    /// What the division towards zero leaves, with the sign of `a`.
    friend Decimal operator%(const Decimal& a, const Decimal& b);
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
    friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }

private:
    Coefficient _coefficient = 0;
    int _scale = 0;
    bool _isNegative = false;
};

}  // namespace vaylorn
