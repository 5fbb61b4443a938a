#include "rules/expressions/Decimal.h"

#include <limits>

namespace vaylorn {
namespace {

Decimal D(std::string_view text) { return Decimal::Parse(text); }

constexpr const char* largest = "79228162514264337593543950335";

TEST(DecimalTest, CalculatesExactlyAndKeepsDecimalPlaces) {
    EXPECT_EQ((D("2.5") * D("2")).ToText(), "5.0");
    EXPECT_EQ((D("0.1") + D("0.2")).ToText(), "0.3");
    EXPECT_EQ((D("1.00") - D("2.5")).ToText(), "-1.50");
    EXPECT_EQ((D("2.5") - D("2.5")).ToText(), "0.0");
    EXPECT_EQ((D("5.00") / D("2")).ToText(), "2.50");
    EXPECT_EQ((D("1") / D("0.50")).ToText(), "2");
    EXPECT_EQ((D("-1") / D("8")).ToText(), "-0.125");
    EXPECT_EQ((D("1") / D("3")).ToText(), "0.3333333333333333333333333333");
    EXPECT_EQ((D("2") / D("3")).ToText(), "0.6666666666666666666666666667");
    EXPECT_TRUE(D("2.50") == D("2.5") && D("-2") < D("-1.99") && D("10") > D("9.999"));
}

TEST(DecimalTest, RoundsHalfToEvenWhatDoesNotFit) {
    // One digit more than there is room for, a half behind an even and behind an odd digit.
    EXPECT_EQ((D("1000000000000000000000000000.4") + D("0.05")).ToText(), "1000000000000000000000000000.4");
    EXPECT_EQ((D("1000000000000000000000000000.5") + D("0.05")).ToText(), "1000000000000000000000000000.6");
    EXPECT_EQ((D("0.00000000000001") * D("0.000000000000005")).ToText(), "0.0000000000000000000000000000");
    EXPECT_EQ((D("0.00000000000003") * D("0.000000000000005")).ToText(), "0.0000000000000000000000000002");
    EXPECT_EQ(D("0.00000000000000000000000000005000000000000000000000001").ToText(),
              "0.0000000000000000000000000001");
    EXPECT_EQ((D("7922816251426433759354395033.5") + D("0.05")).ToText(), "7922816251426433759354395034");
}

TEST(DecimalTest, RemainderHasTheSignOfTheLeftSide) {
    const char* const cases[][3] = {{"7", "3", "1"},       {"-7", "3", "-1"},
                                    {"7", "-3", "1"},      {"5.5", "2", "1.5"},
                                    {"2.00", "5", "2.00"}, {"6", "0.4", "0.0"},
                                    {"1", "0.3", "0.1"},   {largest, "0.0000000011", "0.0000000008"}};
    for (const auto& [left, right, result] : cases) {
        EXPECT_EQ((D(left) % D(right)).ToText(), result) << left << " % " << right;
    }
}

TEST(DecimalTest, RefusesWhatNoNumberCanHold) {
    EXPECT_THROW(D(largest) + 1, NumberOverflow);
    EXPECT_THROW(D(largest) * 2, NumberOverflow);
    EXPECT_THROW(D(largest) / D("0.1"), NumberOverflow);
    EXPECT_THROW(D("79228162514264337593543950336"), NumberOverflow);
    EXPECT_THROW(D("1") / D("0.0"), DivisionByZero);
    EXPECT_THROW(D("1") % 0, DivisionByZero);
    EXPECT_EQ((D(largest) - 1).ToText(), "79228162514264337593543950334");
    EXPECT_THROW(D("2147483647.5").ToInt(), NumberOverflow);
    EXPECT_EQ(D("-2147483648.5").ToInt(), std::numeric_limits<int32_t>::min());
}

TEST(DecimalTest, ReadsNumbersAsPeopleWriteThem) {
    EXPECT_EQ(D(" 1,234.50 ").ToText(), "1234.50");
    EXPECT_EQ(D("12-").ToText(), "-12");
    EXPECT_EQ(D("+.5").ToText(), "0.5");
    EXPECT_EQ(D("-0").ToText(), "0");
    for (const char* text : {"", " ", "-", ".", "1.2.3", "--1", "1e5", "x", "1 2"}) {
        EXPECT_THROW(D(text), FormatError) << text;
    }
}

TEST(DecimalTest, RoundsHalfToEvenToWholeNumbers) {
    const std::pair<const char*, int> cases[] = {
        {"2.5", 2}, {"3.5", 4}, {"-2.5", -2}, {"-3.5", -4}, {"2.51", 3}};
    for (const auto& [text, whole] : cases) EXPECT_EQ(D(text).ToInt(), whole) << text;
}

TEST(DecimalTest, TakesFifteenDigitsFromADouble) {
    const std::pair<double, const char*> cases[] = {{123456789.123456789, "123456789.123457"},
                                                    {1e28, "10000000000000000000000000000"},
                                                    {0.1, "0.1"},
                                                    {-1.5, "-1.5"},
                                                    {1e-28, "0.0000000000000000000000000001"},
                                                    {1e-29, "0"},
                                                    {12345678901234567.0, "12345678901234600"},
                                                    {-0.0, "0"},
                                                    {100, "100"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(Decimal::FromDouble(value).ToText(), text);
    for (const double value : {1e29, -1e300, std::numeric_limits<double>::infinity(), std::nan("")}) {
        EXPECT_THROW(Decimal::FromDouble(value), NumberOverflow) << value;
    }
}

}  // namespace
}  // namespace vaylorn
