#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/Quality.h"
#include "content/entities/SpecialActions.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/results/RuleEntries.h"
#include "engine/base/Log.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

constexpr int32_t refreshedPoints = 10;

std::string IdText(const IdentifiedEntity& entity) { return std::to_string(entity.Id); }

}  // namespace

Shared<Storylet> Storylet::TopStorylet() const {
    return SourceBranch ? SourceBranch->OwnerStorylet : HandleOf(*this);
}

bool Storylet::IsLinkOnly() const {
    const auto isEmpty = [](const std::optional<std::string>& text) { return !text || text->empty(); };
    return StoryletLink && isEmpty(Text3) && isEmpty(Name);
}

bool Storylet::CanLoseShip() const {
    if (HasNoBranches()) return Text5 == SpecialActions::ShipLost;
    return std::ranges::any_of(Branches, [](const Shared<Branch>& branch) {
        return std::ranges::any_of(branch->AllOutcomes(), [](const Shared<Storylet>& outcome) {
            return outcome->Text5 == SpecialActions::ShipLost;
        });
    });
}

int32_t Storylet::ProfileNumber() const { return Profile ? Profile->Number2 : ContentProfile::Usual; }

Shared<ContentRoot> Storylet::EffectiveRoot() const {
    if (Root || !SourceBranch || !SourceBranch->OwnerStorylet) return Root;
    return SourceBranch->OwnerStorylet->Root;
}

std::string Storylet::FirstSentenceOf(const std::string& text) {
    const auto placeOf = [&](std::string_view part, size_t from = 0) {
        return std::min(text.find(part, from), text.size());
    };
    const size_t end = std::min({placeOf(". "), placeOf("! "), placeOf("? "), placeOf("\n")});
    const size_t firstQuote = placeOf("\"");
    const size_t closingQuote = placeOf("\"", std::min(firstQuote + 1, text.size()));
    std::string sentence;
    if (end < closingQuote) {
        sentence = text.substr(0, end);
        if (text[end] != '\n') sentence += text[end];
        if (sentence.find('"') != std::string::npos) sentence += '"';
    } else if (closingQuote < end) {
        sentence = text.substr(0, closingQuote + 1);
        // "So," she says: what is cut off there is only who says it.
        if (sentence.ends_with(",\"")) sentence.replace(sentence.size() - 2, 1, ".");
    } else {
        return text;
    }
    // A mark that was cut in two is closed.
    if (sentence.find('[') != std::string::npos && text.find(']', sentence.size()) != std::string::npos &&
        sentence.find(']') == std::string::npos) {
        sentence += ']';
    }
    return sentence;
}

std::string Storylet::ShortText7(size_t length) const {
    const std::string text = Text7.value_or("");
    if (Utf16Length(text) <= length) return text;
    return std::string(Utf16Prefix(text, length - std::min<size_t>(length, 3))) + "...";
}

std::vector<Shared<StoryletEffect>> Storylet::EffectsForHolder(int32_t kind) const {
    std::vector<Shared<StoryletEffect>> effects;
    std::copy_if(Effects.begin(), Effects.end(), std::back_inserter(effects),
                 [kind](const Shared<StoryletEffect>& effect) { return effect->Quality->Number6 == kind; });
    return effects;
}

bool Storylet::CanHaveConsequences() const {
    if (!IsTopLevel() || Flag3) return true;
    Log::Error("the storylet " + IdText(*this) + " offers choices and can't have consequences of its own");
    return false;
}

bool Storylet::AddEffect(const Shared<Quality>& quality, int32_t amount) {
    return CopyEffect(QualityEffect(quality, amount));
}

bool Storylet::CopyEffect(const QualityEffect& effect) {
    if (!CanHaveConsequences()) return false;
    SetEffect(Effects, effect);
    return true;
}

bool Storylet::SetGroup2(Shared<ContentGroup> group) {
    if (group && !CanHaveConsequences()) return false;
    Group2 = std::move(group);
    return true;
}

bool Storylet::SetDeck(Shared<StoryletDeck> deck) {
    if (deck && !CanHaveConsequences()) return false;
    Deck = std::move(deck);
    return true;
}

bool Storylet::SetContext1(Shared<StoryContext> context) {
    if (context && !CanHaveConsequences()) return false;
    Context1 = std::move(context);
    return true;
}

bool Storylet::SetNumber5(int32_t number) {
    if (number != 0 && !CanHaveConsequences()) return false;
    Number5 = number;
    return true;
}

bool Storylet::SetNumber6(int32_t number) {
    if (number != 0 && !CanHaveConsequences()) return false;
    Number6 = number;
    return true;
}

Shared<StoryletRequirement> Storylet::SetRequirement(const Shared<Quality>& quality,
                                                     std::optional<int32_t> lowerBound,
                                                     std::optional<int32_t> upperBound) {
    if (!SourceBranch) return RequirementOwner::SetRequirement(quality, lowerBound, upperBound);
    Log::Error("the storylet " + IdText(*this) + " is an outcome; its requirements belong to the choice " +
               IdText(*SourceBranch));
    return nullptr;
}

bool Storylet::AddBranch(const Shared<Branch>& branch) {
    Branches.Add(branch);
    branch->SetOwnerStorylet(HandleOf(*this));
    Flag3 = false;
    Number5 = Number6 = 0;
    Group2 = nullptr;
    Context1 = nullptr;
    Deck = nullptr;
    Effects.Clear();
    return true;
}

void Storylet::RefreshAvailability() {
    if (HasNoBranches()) return;
    if (std::any_of(Branches.begin(), Branches.end(),
                    [](const auto& branch) { return !branch->IsDisabled; })) {
        Flag3 = false;
    }
}

RuleValue Storylet::ApplySpecial(SessionStateModel& state) const {
    RuleValue result(true);
    if (Text5 == SpecialActions::Tell) {
        result.AddItem(MakeShared<PlainEntry>());
    } else if (Text5 == SpecialActions::Refresh) {
        const int32_t before = state.ActionPoints;
        state.AddActionPoints(refreshedPoints);
        result.AddItem(MakeShared<CounterEntry>(before, refreshedPoints));
    } else if (Text5 == SpecialActions::Forget) {
        state.RemoveSharedEntriesWhere();
    } else if (Text5 == SpecialActions::FirstNotice) {
        state.SetObservedNumber(1);
    } else if (Text5 == SpecialActions::SecondNotice) {
        state.SetObservedNumber(2);
    }
    if (Number5 >= 1) {
        state.SessionNumber6 += Number5;
        state.SessionNumber5 += Number5;
        result.AddItem(MakeShared<KindEntry>(Number5));
    }
    return result;
}

RuleValue Storylet::ApplyContext(SessionStateModel& state) const {
    RuleValue result(true);
    if (Deck) state.CurrentDeck = Deck;
    if (Group2) {
        const bool isTold = Group2->Text3 && !Group2->Text3->empty();
        if (!(Group2 == state.CurrentGroup) && isTold) result.AddItem(MakeShared<EntityEntry>(*Group2));
        state.SetGroup(Group2);
    }
    if (Context1 && !(Context1 == state.CurrentContext)) state.SetContext(Context1);
    return result;
}

}  // namespace vaylorn
