#pragma once

#include <map>
#include <optional>

#include "content/storage/IEntityStore.h"

namespace vaylorn {

/// Names by id, for people who fill in data assets. Each list is read when first asked for; what can't be
/// read is tried again the next time.
class ContentRepository {
public:
    using Names = std::map<int32_t, std::string>;

    explicit ContentRepository(const IEntityStore& store) : _store(store) {}

    const Names& GetQualityNames();
    /// Of the profiles that storylets have; the first storylet with a profile names it.
    const Names& GetProfileNames();
    /// The places of play, and the surroundings that they have.
    const Names& GetContextNames();
    const Names& GetGroupNames();

    /// What was read. Others can be put in their place; absent ones are read the next time.
    std::optional<Names> QualityNames, ProfileNames, ContextNames, GroupNames;

private:
    template <class T>
    const Names& NamesOf(std::optional<Names>& kept) const;

    const IEntityStore& _store;
};

}  // namespace vaylorn
