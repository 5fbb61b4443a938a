#pragma once

#include "content/storage/Repositories.h"
#include "engine/assets/Assets.h"

// Requirements, effects and entries of data assets. They know qualities by their ids, because the content is
// loaded after them.

namespace vaylorn {

struct SerializedQualityRequirement : Described {
    FIELDS(Described, QualityId, MinLevel, MaxLevel)
    int32_t QualityId = 0;
    /// -1 for no bound.
    int32_t MinLevel = -1;
    int32_t MaxLevel = -1;

    SerializedQualityRequirement() = default;
    SerializedQualityRequirement(int32_t qualityId, std::optional<int32_t> minimum,
                                 std::optional<int32_t> maximum);
    Shared<QualityRequirement> ToRuntime() const;
    bool IsMetBy(const IQualityState& character) const;

private:
    /// Kept, because agents and their spawners ask all the time.
    mutable Shared<QualityRequirement> _runtime;
};

enum class EffectOperation { ChangeBy, SetTo };
ENUM_NAMES(EffectOperation, ChangeBy, SetTo)

struct SerializedQualityEffect : Described {
    FIELDS(Described, QualityId, Value, Operation)
    int32_t QualityId = 0;
    int32_t Value = 0;
    EffectOperation Operation = EffectOperation::ChangeBy;

    Shared<QualityEffect> ToRuntime(IQualityRepository& qualities) const;
};

/// Its bounds are expressions; an empty one is no bound.
struct SerializedExpressionRequirement : Described {
    FIELDS(Described, QualityId, MinExpression, MaxExpression)
    int32_t QualityId = 0;
    std::string MinExpression;
    std::string MaxExpression;

    Shared<QualityRequirement> ToRuntime(const IQualityState& character) const;
};

/// Whether the character meets all of them; an empty list is met by everybody.
bool AreMet(const std::vector<SerializedQualityRequirement>& requirements, const IQualityState& character);
bool AreMet(const std::vector<SerializedExpressionRequirement>& requirements, const IQualityState& character);

/// A data asset whose entries stand for qualities: each has a `QualityId`, and a `Quality` once it is linked.
template <class Entry>
class QualityLibrary : public Asset {
public:
    std::vector<Entry> Entries;

    /// Looks the qualities up when first called.
    const std::vector<Entry>& GetLinkedEntries(IQualityRepository& qualities) {
        if (!_isLinked) {
            for (Entry& entry : Entries) entry.Quality = qualities.Get(entry.QualityId);
        }
        _isLinked = true;
        return Entries;
    }
    /// After the content was loaded anew.
    void ResetLinkedEntries() { _isLinked = false; }

private:
    bool _isLinked = false;
};

}  // namespace vaylorn
