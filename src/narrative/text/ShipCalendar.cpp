#include "narrative/text/ShipCalendar.h"

#include "engine/base/DateTime.h"
#include "narrative/text/LineTexts.h"
#include "narrative/text/Sentence.h"
#include "narrative/text/TemplateTokens.h"

namespace vaylorn {

namespace {

const DateTime firstDay(1905, 3, 14);

}  // namespace

std::string ShipCalendar::Date(int32_t day, bool isLong) {
    const DateTime date = firstDay.AddDays(day);
    const TokenWords& words = LineTexts::Get().Tokens;
    return Sentence(isLong ? words.Date : words.ShortDate,
                    {QualityChangeTextB::Ordinal(date.Day()), date.Format("%B"), date.Year()});
}

std::string ShipCalendar::Dated(const std::string& text, int32_t day) {
    return Sentence(LineTexts::Get().Tokens.Dated, {Date(day, false), text});
}

}  // namespace vaylorn
