#include <cmath>

#include "rules/expressions/ExpressionParser.h"

namespace vaylorn {

namespace {

using Arguments = std::span<const Decimal>;

const Decimal& Argument(Arguments arguments, size_t index) {
    if (index >= arguments.size()) {
        throw IndexOutOfRange("argument " + std::to_string(index + 1) + " of a function is missing");
    }
    return arguments[index];
}

ExpressionParser::Function Unary(double (*routine)(double)) {
    return [routine](Arguments arguments) {
        return Decimal::FromDouble(routine(Argument(arguments, 0).ToDouble()));
    };
}

ExpressionParser::Function Binary(double (*routine)(double, double)) {
    return [routine](Arguments arguments) {
        const double first = Argument(arguments, 0).ToDouble();
        return Decimal::FromDouble(routine(first, Argument(arguments, 1).ToDouble()));
    };
}

Decimal Power(const Decimal& base, const Decimal& exponent) {
    return Decimal::FromDouble(std::pow(base.ToDouble(), exponent.ToDouble()));
}

double Root(double value, double degree) {
    if (value == -1 && degree == 0) return std::nan("");  // the library would give 1
    return std::pow(value, 1 / degree);
}

double LogarithmToBase(double value, double base) {
    if (base == 1 || (base == 0 && value != 1)) return std::nan("");
    return std::log(value) / std::log(base);
}

Decimal Logarithm(Arguments arguments) {
    const double value = Argument(arguments, 0).ToDouble();
    if (arguments.size() == 1) return Decimal::FromDouble(std::log(value));
    return Decimal::FromDouble(LogarithmToBase(value, arguments[1].ToDouble()));
}

}  // namespace

void AddBuiltInOperators(ExpressionParser& parser) {
    const auto divide = [](const Decimal& a, const Decimal& b) { return a / b; };
    const std::pair<const char*, ExpressionParser::Operation> operators[] = {
        {"%", [](const Decimal& a, const Decimal& b) { return a % b; }},
        {"^", Power},
        {"/", divide},
        {":", divide},
        {"*", [](const Decimal& a, const Decimal& b) { return a * b; }},
        {"-", [](const Decimal& a, const Decimal& b) { return a - b; }},
        {"+", [](const Decimal& a, const Decimal& b) { return a + b; }},
        {">", [](const Decimal& a, const Decimal& b) { return Decimal(a > b); }},
        {"<", [](const Decimal& a, const Decimal& b) { return Decimal(a < b); }},
        {"=", [](const Decimal& a, const Decimal& b) { return Decimal(a == b); }},
    };
    for (const auto& [text, operation] : operators) {
        parser.Operators.emplace_back(text);
        parser.OperatorActions.Add(text, operation);
    }
}

void AddBuiltInFunctions(ExpressionParser& parser) {
    const std::pair<const char*, ExpressionParser::Function> functions[] = {
        {"abs", Unary(std::fabs)},
        {"cos", Unary(std::cos)},
        {"cosh", Unary(std::cosh)},
        {"acos", Unary(std::acos)},
        {"sin", Unary(std::sin)},
        {"sinh", Unary(std::sinh)},
        {"asin", Unary(std::asin)},
        {"tan", Unary(std::tan)},
        {"tanh", Unary(std::tanh)},
        {"atan", Unary(std::atan)},
        {"sqrt", Unary(std::sqrt)},
        {"remainder", Binary(std::remainder)},
        {"root", Binary(Root)},
        {"pow", Binary(std::pow)},
        {"exp", Unary(std::exp)},
        {"log", Logarithm},
        {"round", Unary(std::nearbyint)},
        {"truncate", Unary(std::trunc)},
        {"floor", Unary(std::floor)},
        {"ceiling", Unary(std::ceil)},
        {"sign", [](Arguments arguments) { return Decimal(Argument(arguments, 0).Sign()); }},
    };
    for (const auto& [name, function] : functions) parser.Functions.Add(name, function);
}

void AddConstants(ExpressionParser& parser) {
    const std::pair<const char*, const char*> constants[] = {
        {"pi", "3.14159265358979"},
        {"twopi", "6.28318530717959"},
        {"halfpi", "1.5707963267949"},
        {"quarterpi", "0.785398163397448"},
        {"eighthpi", "0.392699081698724"},
        {"degreesperradian", "57.2957795130823"},
        {"radiansperdegree", "0.0174532925199433"},
        {"e", "2.71828182845904"},
        {"golden", "1.6180339887499"},
        {"goldenrest", "0.618033988749895"},
        {"goldencut", "0.381966011250105"},
    };
    for (const auto& [name, value] : constants) parser.Variables.Add(name, Decimal::Parse(value));
}

}  // namespace vaylorn
