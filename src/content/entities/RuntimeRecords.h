#pragma once

#include "content/entities/EntityLists.h"
#include "content/results/OutcomeValue.h"

// Records that play makes beside the content. Sessions may keep them; the content lists never do.

namespace vaylorn {

class Location;

/// Counts repetitions, each of which weighs twice as much as the last.
class DoublingCounter : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, First, Second, Count)

    DoublingCounter() = default;
    DoublingCounter(Shared<Described> first, Shared<Described> second)
        : First(std::move(first)), Second(std::move(second)) {}

    Shared<Described> First, Second;
    int32_t Count = 0;

    double Multiplier() const { return std::exp2(Count - 1); }
    /// The first step leads to 2.
    void Increase() { Count = Count == 0 ? 2 : Count + 1; }
};

struct StayResult;

/// Somebody's stay at a location.
class TimedLocationRecord : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    TimedLocationRecord();

    Shared<Described> Subject;
    Shared<vaylorn::Location> Location;
    DateTime StartTime, EndTime;
    std::optional<DateTime> CompletedAt;
    std::optional<std::string> ResultText;

    const Shared<ContentRoot>& LocationRoot() const;
    /// Ends the stay. Who meets the location's requirements feels its effects, and goes on to the place
    /// around it.
    OutcomeWith<StayResult> Complete();
};

struct StayResult {
    RuleValue Effects = RuleValue(true);
    Shared<TimedLocationRecord> NextStay;
};

struct ListBundle {
    int32_t Number = 0;
    bool FlagA = false, FlagB = false;
    List<Shared<IdentifiedEntity>> ListA = List<Shared<IdentifiedEntity>>::Empty();
    List<Shared<IdentifiedEntity>> ListB = List<Shared<IdentifiedEntity>>::Empty();
    List<Shared<IdentifiedEntity>> ListC = List<Shared<IdentifiedEntity>>::Empty();
    List<Shared<IdentifiedEntity>> ListD = List<Shared<IdentifiedEntity>>::Empty();
};

class KeyedText : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, Key, Text)

    KeyedText() = default;
    explicit KeyedText(Shared<Described> key) : Key(std::move(key)), Text("") {}

    Shared<Described> Key;
    std::optional<std::string> Text;
};

class ListHolder : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, RefA, RefB, RefC, RefD, RefE, Number1, OptionalStamp, Number2, Number3, Items)

    Shared<Described> RefA, RefB, RefD, RefE;
    Shared<ListHolder> RefC;
    int32_t Number1 = 0, Number2 = 0, Number3 = 0;
    DateTime OptionalStamp;
    List<Shared<IdentifiedEntity>> Items = List<Shared<IdentifiedEntity>>::Empty();

    const List<Shared<IdentifiedEntity>>& ItemsValue() const { return RefC->Items; }
};

class StampedEntry : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, ValueA, StampA, ValueB, EntryKind, RefA, RefB, StampB, StampC, StampD, ValueC,
           ValueD, Touched)

    int32_t ValueA = 0, ValueB = 0, ValueC = 0, ValueD = 0;
    int32_t EntryKind = 0;
    Shared<Described> RefA, RefB;
    DateTime StampA, StampB, StampC, StampD;
    DateTime Touched;

    void Initialize(int32_t valueA, int32_t valueB, int32_t kind, int32_t valueD);
    void Touch();
};

class RequirementRecord : public IdentifiedEntity, public RequirementOwner<RequirementRecord> {
public:
    ENTITY(IdentifiedEntity, Label, Number1, RefA, RefB, RefC, RefD, Flag1, OptionalFlag, Number2,
           Requirements)

    Shared<Described> Label, RefA, RefB, RefC, RefD;
    int32_t Number1 = 0, Number2 = 0;
    bool Flag1 = false;
    std::optional<bool> OptionalFlag;
    List<Shared<QualityRequirement>> Requirements;
};

class QualityRecord : public QualityReference {
public:
    ENTITY(QualityReference, Number1, ListA, RefA, RefB, RefC, RefD, RefE, OptionalNumber1, WideValue,
           Number2, Number3, ListB, RefF, RefG, Number4, RefH, RefI)

    int32_t Number1 = 1, Number2 = 0, Number3 = 0, Number4 = 0;
    std::optional<int32_t> OptionalNumber1;
    std::array<int64_t, 2> WideValue{};
    List<Shared<IdentifiedEntity>> ListA = List<Shared<IdentifiedEntity>>::Empty();
    List<Shared<QualityAmount>> ListB = List<Shared<QualityAmount>>::Empty();
    Shared<Described> RefA, RefB, RefC, RefD, RefE, RefF, RefG, RefH, RefI;

    /// How far `OptionalNumber1` is above `Number3`.
    std::optional<int32_t> Difference() const;
    QualityRecord& Self() { return *this; }
};

class StampedRecord : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, RefA, RefB, RefC, RefD, Number1, Number2, Stamp)

    StampedRecord() = default;
    StampedRecord(Shared<Described> a, Shared<Described> b, Shared<Described> c, Shared<Described> d,
                  int32_t number1, int32_t number2);

    Shared<Described> RefA, RefB, RefC, RefD;
    int32_t Number1 = 0, Number2 = 0;
    DateTime Stamp;
};

}  // namespace vaylorn
