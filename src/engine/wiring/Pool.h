#pragma once

#include <functional>
#include <vector>

#include "engine/base/Tracked.h"

namespace vaylorn {

/// Objects that are used again instead of being made anew. Those that were destroyed meanwhile are left out.
template <class T>
class Pool {
public:
    /// `reset` runs on every object that comes back.
    Pool(std::function<Ref<T>()> make, std::function<void(T&)> reset)
        : _make(std::move(make)), _reset(std::move(reset)) {}

    /// Makes so many ahead, so that nobody waits for the first ones.
    void Fill(size_t count) {
        std::erase_if(_free, [](const Ref<T>& object) { return !object; });
        while (_free.size() < count) {
            Return(_make());
            // The first one made is the first one taken.
            std::rotate(_free.begin(), _free.end() - 1, _free.end());
        }
    }

    Ref<T> Take() {
        while (!_free.empty()) {
            const Ref<T> object = _free.back();
            _free.pop_back();
            if (object) return object;
        }
        return _make();
    }
    void Return(Ref<T> object) {
        if (!object || std::find(_free.begin(), _free.end(), object) != _free.end()) return;
        if (_reset) _reset(*object);
        _free.push_back(std::move(object));
    }
    size_t FreeCount() const { return _free.size(); }

private:
    std::function<Ref<T>()> _make;
    std::function<void(T&)> _reset;
    std::vector<Ref<T>> _free;
};

}  // namespace vaylorn
