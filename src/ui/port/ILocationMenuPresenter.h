#pragma once

#include "content/entities/ContentGroup.h"

namespace vaylorn {

/// What a location offers.
struct LocationMenuData {
    std::string Name;
    /// Only some of it.
    bool IsLimited = false;
    bool ListsStoryletsWhenLimited = false;
    /// 0 for none.
    int32_t MarketContextId = 0;
    std::vector<Shared<ContentGroup>> Venues;
    std::string ExtraEntryText;
    std::string Title;
    std::string Subtitle;
};

/// The menu of a location, from which its screens are opened.
class ILocationMenuPresenter {
public:
    virtual ~ILocationMenuPresenter() = default;
    virtual void Show(const LocationMenuData& location) = 0;
    virtual void Close() = 0;
};

}  // namespace vaylorn
