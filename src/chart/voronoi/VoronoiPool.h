#pragma once

#include <deque>

namespace vaylorn {

/// Elements that are used again instead of freed, the one returned first before the others. They live until
/// the program ends, so a plain pointer to one never dangles; after its return it only tells which one it
/// was. Main thread only.
template <class Element>
class VoronoiPool {
public:
    /// A new element, or a returned one as it was left.
    static Element& Take() {
        VoronoiPool& pool = Instance();
        if (pool._returned.empty()) return pool._all.emplace_back();
        Element& element = *pool._returned.front();
        pool._returned.pop_front();
        return element;
    }
    static void Return(Element& element) { Instance()._returned.push_back(&element); }

private:
    static VoronoiPool& Instance() {
        static VoronoiPool pool;
        return pool;
    }

    std::deque<Element> _all;
    std::deque<Element*> _returned;
};

}  // namespace vaylorn
