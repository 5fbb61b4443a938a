#include "rules/expressions/Decimal.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>

#include "engine/base/Text.h"

namespace vaylorn {

namespace {

using Coefficient = Decimal::Coefficient;

constexpr Coefficient maximum = (Coefficient{1} << 96) - 1;

constexpr auto powersOfTen = [] {
    std::array<Coefficient, Decimal::MaximumScale + 1> powers{1};
    for (size_t i = 1; i < powers.size(); ++i) powers[i] = powers[i - 1] * 10;
    return powers;
}();

/// Places behind the point that are read as digits; later ones only tell a half from more than a half.
constexpr int maximumReadScale = 40;

constexpr double doublePowersOfTen[] = {1e0,  1e1,  1e2,  1e3,  1e4,  1e5,  1e6,  1e7,  1e8,  1e9,
                                        1e10, 1e11, 1e12, 1e13, 1e14, 1e15, 1e16, 1e17, 1e18, 1e19,
                                        1e20, 1e21, 1e22, 1e23, 1e24, 1e25, 1e26, 1e27, 1e28};

[[noreturn]] void ThrowOverflow() { throw NumberOverflow("the number is too large"); }

/// Room for the exact result of a sum or a product, before it is rounded.
class Wide {
public:
    Wide(Coefficient value) : _parts{static_cast<uint64_t>(value), static_cast<uint64_t>(value >> 64)} {}

    Wide operator*(Coefficient factor) const {
        Wide result = 0;
        for (size_t shift = 0; shift < 2; ++shift) {
            const auto part = static_cast<uint64_t>(factor >> (64 * shift));
            Coefficient carry = 0;
            for (size_t i = 0; i + shift < _parts.size(); ++i) {
                carry += Coefficient{_parts[i]} * part + result._parts[i + shift];
                result._parts[i + shift] = static_cast<uint64_t>(carry);
                carry >>= 64;
            }
        }
        return result;
    }
    Wide operator+(const Wide& other) const {
        Wide result = 0;
        Coefficient carry = 0;
        for (size_t i = 0; i < _parts.size(); ++i) {
            carry += Coefficient{_parts[i]} + other._parts[i];
            result._parts[i] = static_cast<uint64_t>(carry);
            carry >>= 64;
        }
        return result;
    }
    /// `other` must not be the larger one.
    Wide operator-(const Wide& other) const {
        Wide result = 0;
        uint64_t borrow = 0;
        for (size_t i = 0; i < _parts.size(); ++i) {
            const Coefficient taken = Coefficient{other._parts[i]} + borrow;
            result._parts[i] = _parts[i] - static_cast<uint64_t>(taken);
            borrow = taken > _parts[i] ? 1 : 0;
        }
        return result;
    }
    std::strong_ordering operator<=>(const Wide& other) const {
        return std::lexicographical_compare_three_way(_parts.rbegin(), _parts.rend(), other._parts.rbegin(),
                                                      other._parts.rend());
    }
    /// Takes the last decimal digit away and gives it.
    uint64_t DropDigit() {
        Coefficient rest = 0;
        for (size_t i = _parts.size(); i-- > 0;) {
            rest = rest << 64 | _parts[i];
            _parts[i] = static_cast<uint64_t>(rest / 10);
            rest %= 10;
        }
        return static_cast<uint64_t>(rest);
    }
    bool Fits() const { return *this <=> Wide(maximum) <= 0; }
    Coefficient Value() const { return Coefficient{_parts[1]} << 64 | _parts[0]; }

private:
    std::array<uint64_t, 4> _parts{};
};

/// Drops as many decimal places as it takes to fit, and rounds what is left. `hasMore` says that the value is
/// in truth a little larger.
Decimal Rounded(Wide value, int scale, bool isNegative, bool hasMore = false) {
    uint64_t digit = 0;
    while (scale > Decimal::MaximumScale || (!value.Fits() && scale > 0)) {
        hasMore |= digit != 0;
        digit = value.DropDigit();
        --scale;
    }
    if (!value.Fits()) ThrowOverflow();
    const bool isOdd = value.Value() % 2 == 1;
    if (digit > 5 || (digit == 5 && (hasMore || isOdd))) {
        return Rounded(value + Wide(1), scale, isNegative);  // may have grown by a digit
    }
    return Decimal(value.Value(), scale, isNegative);
}

}  // namespace

Decimal::Decimal(Coefficient coefficient, int scale, bool isNegative)
    : _coefficient(coefficient), _scale(scale), _isNegative(isNegative && coefficient != 0) {
    if (coefficient > maximum) ThrowOverflow();
}

Decimal operator+(const Decimal& a, const Decimal& b) {
    const int scale = std::max(a._scale, b._scale);
    const Wide left = Wide(a._coefficient) * powersOfTen[static_cast<size_t>(scale - a._scale)];
    const Wide right = Wide(b._coefficient) * powersOfTen[static_cast<size_t>(scale - b._scale)];
    if (a._isNegative == b._isNegative) return Rounded(left + right, scale, a._isNegative);
    return left <=> right >= 0 ? Rounded(left - right, scale, a._isNegative)
                               : Rounded(right - left, scale, b._isNegative);
}

Decimal operator*(const Decimal& a, const Decimal& b) {
    return Rounded(Wide(a._coefficient) * b._coefficient, a._scale + b._scale,
                   a._isNegative != b._isNegative);
}

Decimal operator/(const Decimal& a, const Decimal& b) {
    if (b._coefficient == 0) throw DivisionByZero("division by zero");
    const bool isNegative = a._isNegative != b._isNegative;
    Coefficient quotient = a._coefficient / b._coefficient;
    Coefficient rest = a._coefficient % b._coefficient;
    int scale = a._scale - b._scale;
    while (scale < 0 || (rest != 0 && scale < Decimal::MaximumScale)) {
        const Coefficient longer = quotient * 10 + rest * 10 / b._coefficient;
        if (longer > maximum) break;
        quotient = longer;
        rest = rest * 10 % b._coefficient;
        ++scale;
    }
    if (scale < 0) ThrowOverflow();
    const bool isOdd = quotient % 2 == 1;
    const bool isUp = rest * 2 > b._coefficient || (rest * 2 == b._coefficient && isOdd);
    return Rounded(Wide(quotient) + Wide(isUp ? 1 : 0), scale, isNegative);
}

Decimal operator%(const Decimal& a, const Decimal& b) {
    if (b._coefficient == 0) throw DivisionByZero("remainder of a division by zero");
    const Decimal divisor(b._coefficient, b._scale, a._isNegative);
    if (a._isNegative ? a > divisor : a < divisor) return a;
    if (a._scale >= b._scale) {
        // The divisor is the smaller number, so it fits with the places of the larger one.
        const Coefficient wider = b._coefficient * powersOfTen[static_cast<size_t>(a._scale - b._scale)];
        return Decimal(a._coefficient % wider, a._scale, a._isNegative);
    }
    Coefficient rest = a._coefficient % b._coefficient;
    for (int scale = a._scale; scale < b._scale; ++scale) rest = rest * 10 % b._coefficient;
    return Decimal(rest, b._scale, a._isNegative);
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
    if (a._isNegative != b._isNegative) {
        return a._isNegative ? std::strong_ordering::less : std::strong_ordering::greater;
    }
    const int scale = std::max(a._scale, b._scale);
    const Wide left = Wide(a._coefficient) * powersOfTen[static_cast<size_t>(scale - a._scale)];
    const Wide right = Wide(b._coefficient) * powersOfTen[static_cast<size_t>(scale - b._scale)];
    return a._isNegative ? right <=> left : left <=> right;
}

Decimal Decimal::Parse(std::string_view text) {
    const auto fail = [&] { throw FormatError("\"" + std::string(text) + "\" is not a number"); };
    std::string_view digits = Trim(text);
    bool isNegative = false;
    if (digits.starts_with('-') || digits.starts_with('+')) {
        isNegative = digits.front() == '-';
        digits = Trim(digits.substr(1));
    } else if (digits.ends_with('-') || digits.ends_with('+')) {
        isNegative = digits.back() == '-';
        digits = Trim(digits.substr(0, digits.size() - 1));
    }
    Wide value = 0;
    int scale = 0;
    bool hasPoint = false;
    bool hasDigits = false;
    bool hasMore = false;
    for (const char c : digits) {
        if (c == '.' && !hasPoint) {
            hasPoint = true;
        } else if (c == ',' && hasDigits && !hasPoint) {
            continue;
        } else if (c < '0' || c > '9') {
            fail();
        } else if (scale == maximumReadScale) {
            hasMore |= c != '0';
        } else {
            hasDigits = true;
            value = value * 10 + Wide(static_cast<Coefficient>(c - '0'));
            if (hasPoint) ++scale;
            if (!hasPoint && !value.Fits()) ThrowOverflow();
        }
    }
    if (!hasDigits) fail();
    return Rounded(value, scale, isNegative, hasMore);
}

Decimal Decimal::FromDouble(double value) {
    const auto exponent = static_cast<int>(std::bit_cast<uint64_t>(value) >> 52 & 0x7FF);
    if (exponent <= 927) return 0;
    if (exponent >= 1119) ThrowOverflow();  // 2^96 and more, infinities and what is not a number
    // The places that leave 15 digits before the point, from an estimate of the decimal exponent.
    int scale = 14 - ((exponent * 19728 - 20162016) >> 16);
    double digits = std::abs(value);
    if (scale == -1 && digits < 1e15) {
        scale = 0;
    } else if (scale < 0) {
        digits /= doublePowersOfTen[-scale];
    } else {
        scale = std::min(scale, MaximumScale);
        digits *= doublePowersOfTen[scale];
    }
    if (digits < 1e14 && scale < MaximumScale) {
        digits *= 10;
        ++scale;
    }
    auto coefficient = static_cast<uint64_t>(digits);
    const double fraction = digits - static_cast<double>(coefficient);
    if (fraction > 0.5 || (fraction == 0.5 && coefficient % 2 == 1)) ++coefficient;
    if (coefficient == 0) return 0;
    const bool isNegative = value < 0;
    if (scale < 0) {
        return Decimal(coefficient * powersOfTen[static_cast<size_t>(-scale)], 0, isNegative);
    }
    for (; scale > 0 && coefficient % 10 == 0; --scale) coefficient /= 10;
    return Decimal(coefficient, scale, isNegative);
}

std::string Decimal::ToText() const {
    std::string text;
    Coefficient rest = _coefficient;
    for (int place = 0; rest != 0 || place <= _scale; ++place, rest /= 10) {
        if (place == _scale && place > 0) text.push_back('.');
        text.push_back(static_cast<char>('0' + static_cast<int>(rest % 10)));
    }
    if (_isNegative) text.push_back('-');
    std::reverse(text.begin(), text.end());
    return text;
}

double Decimal::ToDouble() const {
    const double value = static_cast<double>(static_cast<uint64_t>(_coefficient >> 64)) * 0x1p64 +
                         static_cast<double>(static_cast<uint64_t>(_coefficient));
    return (_isNegative ? -value : value) / doublePowersOfTen[_scale];
}

int32_t Decimal::ToInt() const {
    const Coefficient unit = powersOfTen[static_cast<size_t>(_scale)];
    Coefficient whole = _coefficient / unit;
    const Coefficient twiceRest = _coefficient % unit * 2;
    if (twiceRest > unit || (twiceRest == unit && whole % 2 == 1)) ++whole;
    if (whole > Coefficient{1} << 31 || (whole == Coefficient{1} << 31 && !_isNegative)) ThrowOverflow();
    const auto value = static_cast<int64_t>(whole);
    return static_cast<int32_t>(_isNegative ? -value : value);
}

}  // namespace vaylorn
