#include "content/entities/EntityLists.h"

namespace vaylorn {

bool IsEmptyChange(const QualityEffect& effect) {
    const auto isEmpty = [](const std::optional<std::string>& text) { return !text || text->empty(); };
    return effect.Amount == 0 && !effect.SetTo && isEmpty(effect.SetToExpression) &&
           isEmpty(effect.AmountExpression);
}

void AssignChange(QualityEffect& effect, const QualityEffect& change) {
    const int32_t id = effect.Id;
    const Shared<Quality> quality = effect.Quality;
    effect = change;
    effect.Id = id;
    effect.Quality = quality;
}

}  // namespace vaylorn
