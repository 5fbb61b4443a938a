#include "content/results/OutcomeValue.h"
#include "content/results/QualityChange.h"
#include "content/results/RuleValue.h"
#include "rules/session/BalanceSpender.h"
#include "support/Content.h"
#include "support/LogCapture.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;

Shared<RuleEntry> Entry(std::string text) { return MakeShared<TextEntry>(std::move(text)); }

std::vector<std::string> Texts(const RuleValue::Entries& entries) {
    std::vector<std::string> texts;
    for (const auto& entry : entries) texts.push_back(*entry->Text);
    return texts;
}

TEST(OutcomeValueTest, SucceedsOrTellsWhyNot) {
    EXPECT_TRUE(OutcomeValue::IsEmpty(OutcomeValue::Empty()));
    const OutcomeValue refusal = OutcomeValue::FromObject("The hold is full.");
    EXPECT_FALSE(refusal.IsSuccess());
    EXPECT_EQ(refusal.Kind, 4);
    EXPECT_EQ(refusal.Payload, "The hold is full.");
    EXPECT_EQ(OutcomeWith<int>::FromValue(3).Value, 3);
    EXPECT_TRUE(OutcomeWith<int>::FromValue(3).IsSuccess());
    EXPECT_FALSE(OutcomeWith<int>::FromObjectWithValue(3, "no").IsSuccess());
}

TEST(RuleValueTest, KeepsEntriesInOrderAndPutsPrependedOnesInReverse) {
    RuleValue result;
    EXPECT_EQ(&result.AddItem(nullptr), &result);
    EXPECT_EQ(result.JoinItemTexts(), "");
    result.AddItem(Entry("x")).AddSecondItem(Entry("s"));
    RuleValue other(true);
    other.AddItem(Entry("a")).AddItem(Entry("b")).AddSecondItem(Entry("t"));
    result.PrependFrom(other);
    EXPECT_EQ(result.JoinItemTexts(), "b a x");
    result.AppendFrom(other).InsertItemAtFront(Entry("first"));
    EXPECT_THAT(Texts(result.Items), ElementsAre("first", "b", "a", "x", "a", "b"));
    EXPECT_EQ(result.JoinSecondItemTexts(), "t s t");
    EXPECT_FALSE(result.Success);
}

struct KindRecorder : IRuleEntryVisitor {
    Shared<TextLineViewModel> Note(int kind) { return Kinds.push_back(kind), nullptr; }
    Shared<TextLineViewModel> VisitText(const RuleEntry&) override { return Note(0); }
    Shared<TextLineViewModel> VisitQualityChange(const QualityChangeEntry&) override { return Note(1); }
    Shared<TextLineViewModel> VisitEntity(const EntityEntry&) override { return Note(2); }
    Shared<TextLineViewModel> VisitCounter(const CounterEntry&) override { return Note(3); }
    Shared<TextLineViewModel> VisitPlain(const PlainEntry&) override { return Note(4); }
    Shared<TextLineViewModel> VisitRequirementTerm(const RequirementTermEntry&) override { return Note(5); }
    Shared<TextLineViewModel> VisitCost(const RuleEntry&) override { return Note(6); }
    Shared<TextLineViewModel> VisitQualityValue(const QualityValueEntry&) override { return Note(7); }
    Shared<TextLineViewModel> VisitLinked(const LinkedEntry&) override { return Note(8); }
    std::vector<int> Kinds;
};

struct Ledger : IRuleEntryTarget {
    void HandleEntry(const RuleEntry& entry) override { Told.push_back(entry.Text.value_or("(nothing)")); }
    int32_t& Counter(std::string_view key) override { return Counters[std::string(key)]; }
    bool IsKnown(const IdentifiedEntity& linked) const override { return linked.Id == KnownId; }
    std::vector<std::string> Told;
    std::map<std::string, int32_t> Counters;
    int32_t KnownId = 0;
};

TEST(RuleEntryTest, EachKindIsVisitedAsItself) {
    const Shared<Quality> nerve = MakeQuality(7, "Nerve");
    const Shared<QualityReference> about = NewForQuality<QualityReference>(nerve);
    const RuleValue::Entries entries{MakeShared<RuleEntry>(),
                                     Entry("a"),
                                     MakeShared<LevelChangeEntry>(nullptr, nullptr, QualityEffect(nerve, 1)),
                                     MakeShared<EntityEntry>(*nerve),
                                     MakeShared<CounterEntry>(1, 2),
                                     MakeShared<PlainEntry>(),
                                     MakeShared<RequirementTermEntry>(*nerve, 1, 2),
                                     MakeShared<CostEntry>(1, 2, nullptr, 3),
                                     MakeShared<KindEntry>(3),
                                     MakeShared<QualityValueEntry>(*nerve, nullptr, 1, 2),
                                     MakeShared<LinkedEntry>(about)};
    KindRecorder recorder;
    for (const auto& entry : entries) entry->Accept(recorder);
    EXPECT_THAT(recorder.Kinds, ElementsAre(0, 0, 1, 2, 3, 4, 5, 6, 6, 7, 8));
}

TEST(RuleEntryTest, CanBeAppliedToSomebodyElse) {
    const LogCapture logged;
    Ledger ledger;
    CounterEntry(0, 5).Apply(&ledger);
    CounterEntry(5, 2).Apply(&ledger);
    EXPECT_EQ(ledger.Counters.begin()->second, 7);

    const Shared<QualityAmount> ware = NewForQuality<QualityAmount>(MakeQuality(7, "Nerve"));
    CostEntryWithTarget cost(0, 3, nullptr, 1, ware);
    cost.Apply(&ledger);
    ware->Amount = 1;
    cost.Apply(&ledger);
    ware->Id = 12;
    LinkedEntry linked(ware);
    linked.Apply(&ledger);
    ledger.KnownId = 12;
    linked.Apply(&ledger);
    EXPECT_THAT(ledger.Told, ElementsAre("You pay 3 from your purse.", "Nerve", "(nothing)"));
    linked.Apply(nullptr);
    EXPECT_EQ(logged.Lines.size(), 1u);
}

TEST(RuleEntryTest, TextsComeWithAndWithoutMarkup) {
    RuleEntry entry;
    EXPECT_EQ(entry.PlainText(), "");
    entry.Text = "A <B>bold</b> step";
    entry.Emphasis = "bold";
    EXPECT_EQ(entry.PlainText(), "A bold step");
    EXPECT_EQ(entry.DecoratedText(), "<b>bold</b>");
    entry.PlainTextOverride = "plain";
    EXPECT_EQ(entry.PlainText(), "plain");
}

TEST(QualityChangeTest, MissingSidesCountAsNotHeld) {
    const Shared<Quality> nerve = MakeQuality(7, "Nerve");
    const Shared<CharacterQuality> held = NewForQuality<CharacterQuality>(nerve);
    held->Amount = 3;
    EXPECT_EQ(QualityChange(nullptr, held, nerve).LevelChange, 3);
    EXPECT_TRUE(QualityChange(held, nullptr, nerve).IsDecrease());
    const LogCapture logged;
    const Shared<CharacterQuality> other = NewForQuality<CharacterQuality>(MakeQuality(8, "Debt"));
    const QualityChange mixed(held, other, nerve);
    EXPECT_EQ(mixed.ChangedQuality, nerve);
    EXPECT_EQ(mixed.LevelChange, -3);
    const QualityChange gained(nullptr, other, nerve);
    EXPECT_EQ(gained.ChangedQuality, other->Quality) << "the side that was given counts";
    EXPECT_EQ(logged.Lines.size(), 2u);
}

struct Purse : IBalanceAccount {
    int32_t Balance() const override { return Coins; }
    void SetBalance(int32_t balance) override { Coins = balance; }
    int32_t Coins = 10;
};

TEST(BalanceSpenderTest, NeverOverdraws) {
    Purse purse;
    BalanceSpender spender(purse, nullptr);
    EXPECT_FALSE(spender.Pay(11, nullptr));
    EXPECT_EQ(spender.Spend(-4).Spent, 0);
    EXPECT_EQ(purse.Coins, 10);
    EXPECT_EQ(spender.PaySpecial(4, nullptr)->CostKind, 23);
    EXPECT_EQ(spender.PayAs(6, 9)->TotalChange, -6);
    EXPECT_EQ(purse.Coins, 0);
}

}  // namespace
}  // namespace vaylorn
