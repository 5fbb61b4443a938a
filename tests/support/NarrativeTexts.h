#pragma once

#include "narrative/text/LineTexts.h"
#include "narrative/text/Marks.h"
#include "narrative/text/QualityChangeText.h"
#include "narrative/text/TemplateTokens.h"
#include "rules/KnownQualities.h"
#include "support/Content.h"

namespace vaylorn {

/// Content that a test makes, by id and by name.
template <class Repository, class T>
class EntityTable final : public Repository {
public:
    Shared<T> Get(int32_t id) override {
        return Find([id](const T& entity) { return entity.Id == id; });
    }
    Shared<T> GetByKey(const std::string& name) override {
        return Find([&](const T& entity) { return entity.Name == name; });
    }
    List<Shared<T>> GetAll() override { return Entities; }

    List<Shared<T>> Entities = List<Shared<T>>::Empty();

private:
    template <class Test>
    Shared<T> Find(Test test) const {
        const auto found = std::find_if(Entities.begin(), Entities.end(),
                                        [&](const Shared<T>& entity) { return test(*entity); });
        return found == Entities.end() ? nullptr : *found;
    }
};
using QualityTable = EntityTable<IQualityRepository, Quality>;
using GroupTable = EntityTable<IContentGroupRepository, ContentGroup>;

/// The text service with the game's words, which makes no view models.
class PlainTexts final : public QualityChangeText {
public:
    using QualityChangeText::QualityChangeText;

    Shared<TextLineViewModel> VisitText(const RuleEntry&) override { return nullptr; }
    Shared<TextLineViewModel> VisitQualityChange(const QualityChangeEntry&) override { return nullptr; }
    Shared<TextLineViewModel> VisitEntity(const EntityEntry&) override { return nullptr; }
    Shared<TextLineViewModel> VisitCounter(const CounterEntry&) override { return nullptr; }
    Shared<TextLineViewModel> VisitPlain(const PlainEntry&) override { return nullptr; }
    Shared<TextLineViewModel> VisitRequirementTerm(const RequirementTermEntry&) override { return nullptr; }
    Shared<TextLineViewModel> VisitCost(const RuleEntry&) override { return nullptr; }
    Shared<TextLineViewModel> VisitQualityValue(const QualityValueEntry&) override { return nullptr; }
    Shared<TextLineViewModel> VisitLinked(const LinkedEntry&) override { return nullptr; }

protected:
    std::span<const TextReplacement> TextSubstitutions() const override { return marks::Substitutions; }
    std::span<const ChanceBand> ChanceBands() const override { return LineTexts::Get().Challenges.Chances; }
    std::span<const TextReplacement> MarkupReplacements() const override { return marks::Markup; }
    std::span<const CategoryWatch> CategoryWatches() const override {
        static const std::vector<CategoryWatch> watches = {{{6000, 5025}, 1}, {{5025, 37000}, 3}};
        return watches;
    }
};

}  // namespace vaylorn
