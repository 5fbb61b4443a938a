#pragma once

#include <memory>
#include <source_location>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Tracked.h"

namespace vaylorn {

/// A line of this program, for the log. As a default argument `CodeLine::current()` it is the caller's.
using CodeLine = std::source_location;

/// One listener of a stream, held by whatever delivers to it.
class Listener {
public:
    explicit Listener(const CodeLine& line) : _line(line) {}
    virtual ~Listener() = default;

    /// False once it was ended or its owner was destroyed.
    bool IsWanted() const { return !_isEnded && (!_hasOwner || _owner); }
    void End() {
        _isEnded = true;
        OnEnded();
    }
    void SetOwner(const Tracked& owner) {
        _owner = const_cast<Tracked&>(owner);
        _hasOwner = true;
    }
    /// The line that subscribed it.
    const CodeLine& Line() const { return _line; }
    /// Its owner and its line: "Menu/Panel (ListView), ListView.cpp:42".
    std::string Describe() const;

protected:
    /// For listeners that hold subscriptions of their own.
    virtual void OnEnded() {}

private:
    CodeLine _line;
    Ref<Tracked> _owner;
    bool _hasOwner = false;
    bool _isEnded = false;
};

/// Ends what it stands for when it is disposed of, destroyed or assigned over. Disposing twice is fine.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    explicit Subscription(const std::shared_ptr<Listener>& listener) : _listener(listener) {}
    Subscription(Subscription&&) noexcept = default;
    Subscription& operator=(Subscription&& other) noexcept {
        if (this != &other) {
            Dispose();
            _listener = std::move(other._listener);
        }
        return *this;
    }
    ~Subscription() { Dispose(); }

    void Dispose() {
        if (const std::shared_ptr<Listener> listener = std::exchange(_listener, {}).lock()) listener->End();
    }
    explicit operator bool() const {
        const std::shared_ptr<Listener> listener = _listener.lock();
        return listener && listener->IsWanted();
    }

private:
    std::weak_ptr<Listener> _listener;
};

/// Subscriptions that end together, in the order in which they came.
class Subscriptions {
public:
    Subscriptions() = default;
    Subscriptions(Subscriptions&&) = default;
    Subscriptions& operator=(Subscriptions&& other) noexcept {
        Dispose();
        _items = std::move(other._items);
        return *this;
    }
    ~Subscriptions() { Dispose(); }

    void Add(Subscription subscription) { _items.push_back(std::move(subscription)); }
    void Dispose() {
        // What a closing subscription starts anew stays.
        for (Subscription& subscription : std::exchange(_items, {})) subscription.Dispose();
    }
    bool IsEmpty() const { return _items.empty(); }

private:
    std::vector<Subscription> _items;
};

}  // namespace vaylorn
