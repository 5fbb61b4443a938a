#pragma once

#include <list>

namespace vaylorn {

/// As a member, it keeps its owner in the list of all living objects of the class, in the order in which they
/// were made: inactive ones and prefabs' too.
template <class T>
class Instance {
public:
    explicit Instance(T& owner) : _place(Known().insert(Known().end(), &owner)) {}
    Instance(const Instance&) = delete;
    Instance& operator=(const Instance&) = delete;
    ~Instance() { Known().erase(_place); }

    static const std::list<T*>& All() { return Known(); }

private:
    static std::list<T*>& Known() {
        // Never destroyed: what the program forgot is still in it when it ends.
        static auto& known = *new std::list<T*>;
        return known;
    }

    typename std::list<T*>::iterator _place;
};

}  // namespace vaylorn
