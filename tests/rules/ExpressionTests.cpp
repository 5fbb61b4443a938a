#include "rules/expressions/ExpressionParser.h"

namespace vaylorn {
namespace {

std::string Value(std::string_view text) { return ExpressionParser().Parse(text).ToText(); }

struct Case {
    const char* Text;
    const char* Value;
};

void ExpectValues(std::initializer_list<Case> cases) {
    for (const auto& [text, value] : cases) EXPECT_EQ(Value(text), value) << text;
}

TEST(ExpressionTest, WorksOffOneOperatorAfterTheOther) {
    ExpectValues({{"", "0"},
                  {"7", "7"},
                  {"-7", "-7"},
                  {"10-2-3", "5"},
                  {"2-3+4", "3"},  // both subtractions and additions from the left, subtractions first
                  {"2^3^2", "64"},
                  {"2^3%2", "2"},
                  {"2*3%4", "6"},
                  {"8:4/2", "4"},
                  {"-7 % 3", "-1"},
                  {"5>3", "1"},
                  {"3<2", "0"},
                  {"1+2>2", "1"},
                  {"1+1=2.0", "1"}});
}

TEST(ExpressionTest, ReadsSignsAndMissingMultiplications) {
    ExpectValues({{"1-(-5-3)", "9"},
                  {"(-5-3)", "-8"},
                  {"-(-3)", "3"},
                  {"5--3", "8"},
                  {"5+-3", "2"},
                  {"2*-3", "-6"},
                  {"2(3)", "6"},
                  {"(4)(3)", "12"},
                  {"((1+1)(2+1))", "6"},
                  {"1-2)", "-1"}});
    ExpressionParser parser;
    parser.Variables.Set("x", 4);
    parser.Variables.Set("Tiefe", -3);
    EXPECT_EQ(parser.Parse("2x").ToText(), "8");
    EXPECT_EQ(parser.Parse("2 * Tiefe").ToText(), "-6");
    EXPECT_EQ(parser.GetTokens("(2)3x"), (std::vector<std::string>{"(", "2", ")", "3", "*", "x"}));
}

TEST(ExpressionTest, RoundsFunctionsToFifteenDigits) {
    ExpectValues({{"abs(-123456789.123456789)", "123456789.123457"},
                  {"floor(12345678901234567)", "12345678901234600"},
                  {"sqrt(2)", "1.4142135623731"},
                  {"exp(1)", "2.71828182845904"},
                  {"exp(-70)", "0"},
                  {"acos(-1)", "3.14159265358979"},
                  {"atan(1)", "0.785398163397448"},
                  {"cos()", "1"},
                  {"2^0.5", "1.4142135623731"},
                  {"(0-8)^3", "-512"},
                  {"10^28", "10000000000000000000000000000"},
                  {"root(27,3)", "3"},
                  {"root(0.5,0)", "0"},
                  {"root(1,0)", "1"},
                  {"remainder(11,3)", "-1"},
                  {"remainder(5,2)", "1"},
                  {"log(1)", "0"},
                  {"log(100,10)", "2"},
                  {"log(8,2,5)", "3"},
                  {"round(2.5)+round(-3.5)", "-2"},
                  {"truncate(-2.7)", "-2"},
                  {"floor(-2.5)+ceiling(-2.5)", "-5"},
                  {"sign(-0.001)", "-1"},
                  {"2pi - twopi", "-0.00000000000001"},
                  {"pow(,2)", "0"},
                  {"pow(sqrt(16),1+1)", "16"}});
}

template <class Error>
void ExpectErrors(std::initializer_list<const char*> texts) {
    for (const char* text : texts) EXPECT_THROW(Value(text), Error) << text;
}

TEST(ExpressionTest, TellsWhatIsWrong) {
    ExpectErrors<KeyNotFound>({"(2)3", "3 4", ".5"});
    ExpectErrors<FormatError>({"x", "1.2.3", "2*x+1", "1 + + 2"});
    ExpectErrors<IndexOutOfRange>({"1+2+", "*1+2", "pow(2)", "root()", "remainder(1)"});
    ExpectErrors<DivisionByZero>({"1/0", "1:0", "1%0"});
    ExpectErrors<NumberOverflow>({"sqrt(-1)", "asin(2)", "log(0)", "log(5,1)", "log(5,0)", "exp(67)", "10^29",
                                  "(0-8)^0.5", "root(-27,3)", "root(2,0)", "root(-1,0)", "remainder(1,0)",
                                  "99999999999999999999*99999999999999999999"});
    try {
        Value("(1-2");
        ADD_FAILURE();
    } catch (const ArithmeticError& error) {
        EXPECT_TRUE(std::string(error.what()).ends_with(" 0"));
    }
}

TEST(ExpressionTest, StatementsStoreVariables) {
    ExpressionParser parser;
    EXPECT_EQ(parser.ParseStatement("let speed = 3 * 2", false, false).ToText(), "6");
    EXPECT_EQ(parser.ParseStatement("let half speed be speed/2 // knots", false, true).ToText(), "3");
    EXPECT_EQ(parser.ParseStatement("x := /* root */ SquareRoot(16)", true, true).ToText(), "4");
    EXPECT_EQ(parser.ParseStatement("speed + halfspeed + x", false, false).ToText(), "13");
    EXPECT_THROW(parser.ParseStatement("let speed", false, false), FormatError);
}

}  // namespace
}  // namespace vaylorn
