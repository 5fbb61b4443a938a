#include "engine/objects/CallbackList.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace vaylorn {

void CallbackList::TakeIn() {
    for (const Entry& entry : _arriving) {
        const int order = entry.Target->_type->Order;
        auto place = _entries.end();
        while (place != _entries.begin() && (place - 1)->Target->_type->Order > order) --place;
        _entries.insert(place, entry);
    }
    _arriving.clear();
}

void CallbackList::Run() {
    TakeIn();
    // Nothing joins or leaves the list while it runs, so no callback can upset it.
    for (const Entry& entry : _entries) {
        if (!entry.IsCurrent() || !entry.Target->_isStarted) continue;
        Guarded([&] { return entry.Target->Describe(); }, [&] { (entry.Target->*_callback)(); });
    }
}

void CallbackList::Purge() {
    const auto isOld = [](const Entry& entry) { return !entry.IsCurrent(); };
    std::erase_if(_entries, isOld);
    std::erase_if(_arriving, isOld);
}

void CallbackList::Clear() {
    _entries.clear();
    _arriving.clear();
}

}  // namespace vaylorn
