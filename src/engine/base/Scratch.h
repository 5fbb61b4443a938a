#pragma once

#include <vector>

namespace vaylorn {

/// A list for what is done in every frame. It begins empty, but with the memory that an earlier one has left,
/// so after the first frames it takes none from the heap. Any number may be in use at once. Main thread only.
template <class T>
class Scratch : public std::vector<T> {
public:
    Scratch() {
        if (Spare().empty()) return;
        this->swap(Spare().back());
        Spare().pop_back();
    }
    template <class Items>
    explicit Scratch(const Items& items) : Scratch() {
        this->assign(items.begin(), items.end());
    }
    Scratch(Scratch&&) noexcept = default;
    Scratch& operator=(Scratch&& other) noexcept {
        this->swap(other);
        return *this;
    }
    ~Scratch() {
        this->clear();
        if (this->capacity() > 0) Spare().push_back(std::move(*this));
    }

private:
    static std::vector<std::vector<T>>& Spare() {
        // Never destroyed: a list may be given back while the program ends.
        static auto& spare = *new std::vector<std::vector<T>>;
        return spare;
    }
};

}  // namespace vaylorn
