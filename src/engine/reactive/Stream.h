#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/reactive/Subscription.h"

// Values that come over time. Everything is delivered on the main thread, at once, in the order of
// subscribing. Handlers may subscribe, end subscriptions (their own too), destroy their owner and send
// further values. An error in a handler is logged, and the others still get the value.

namespace vaylorn {

/// The value of a stream that only says "now".
struct Unit {
    bool operator==(const Unit&) const = default;
};

template <class T>
class Stream;

template <class T>
class ListenerOf : public Listener {
public:
    using Listener::Listener;

    std::function<void(const T&)> OnNext;
    std::function<void()> OnCompleted;
    std::function<void(std::exception_ptr)> OnFailed;
    /// What a derived stream is subscribed to; ends with this.
    Subscription Source;

    void Next(const T& value) {
        if (OnNext) Tell([&] { OnNext(value); });
    }
    void Complete() {
        if (OnCompleted) Tell(OnCompleted);
        End();
    }
    void Fail(std::exception_ptr error) {
        Tell([&] {
            if (!OnFailed) std::rethrow_exception(error);
            OnFailed(error);
        });
        End();
    }

protected:
    void OnEnded() override { Source.Dispose(); }

private:
    template <class Call>
    void Tell(const Call& call) const {
        if (IsWanted()) Guarded([this] { return Describe(); }, call);
    }
};

/// The ways to listen that all kinds of streams share; they only say how to `Attach` a listener.
template <class T, class Derived>
class Subscribable {
public:
    /// `next` may take the value or nothing.
    template <class Next>
    requires(std::is_invocable_v<Next&, const T&> || std::is_invocable_v<Next&>) Subscription
        Subscribe(Next next, std::function<void()> completed = {},
                  std::function<void(std::exception_ptr)> failed = {},
                  const CodeLine& line = CodeLine::current())
    const {
        return Subscription(Listen(std::move(next), std::move(completed), std::move(failed), nullptr, line));
    }
    /// Ends with its owner.
    template <class Next>
    void Subscribe(const Tracked& owner, Next next, std::function<void()> completed = {},
                   const CodeLine& line = CodeLine::current()) const {
        Listen(std::move(next), std::move(completed), {}, &owner, line);
    }

    /// Only the values that pass the test.
    Stream<T> Where(std::function<bool(const T&)> test) const;
    template <class Change>
    auto Select(Change change) const;

private:
    template <class Next>
    std::shared_ptr<ListenerOf<T>> Listen(Next next, std::function<void()> completed,
                                          std::function<void(std::exception_ptr)> failed,
                                          const Tracked* owner, const CodeLine& line) const {
        auto listener = std::make_shared<ListenerOf<T>>(line);
        if constexpr (std::is_invocable_v<Next&, const T&>) {
            listener->OnNext = std::move(next);
        } else {
            listener->OnNext = [next = std::move(next)](const T&) mutable { next(); };
        }
        listener->OnCompleted = std::move(completed);
        listener->OnFailed = std::move(failed);
        if (owner) listener->SetOwner(*owner);
        static_cast<const Derived*>(this)->Attach(listener);
        return listener;
    }
};

/// A stream as others see it: it can be subscribed to and handed on, but not be sent into.
template <class T>
class Stream : public Subscribable<T, Stream<T>> {
public:
    using Attacher = std::function<void(std::shared_ptr<ListenerOf<T>>)>;

    Stream() = default;
    explicit Stream(Attacher attach) : _attach(std::move(attach)) {}
    /// An empty stream never sends anything.
    void Attach(std::shared_ptr<ListenerOf<T>> listener) const {
        if (_attach) _attach(std::move(listener));
    }
    const Stream& AsStream() const { return *this; }

private:
    Attacher _attach;
};

/// Whoever holds it sends; late subscribers get only what comes after, and the end.
template <class T = Unit>
class Subject : public Subscribable<T, Subject<T>> {
public:
    Subject() : _state(std::make_shared<State>()) {}
    Subject(const Subject&) = delete;
    Subject& operator=(const Subject&) = delete;

    void Send(const T& value = T()) {
        Deliver([&](ListenerOf<T>& listener) { listener.Next(value); });
    }
    void Complete() {
        _state->IsCompleted = true;
        Deliver([](ListenerOf<T>& listener) { listener.Complete(); });
    }
    void Fail(std::exception_ptr error) {
        _state->IsCompleted = true;
        Deliver([&](ListenerOf<T>& listener) { listener.Fail(error); });
    }
    bool HasListeners() const {
        return std::any_of(_state->Listeners.begin(), _state->Listeners.end(),
                           [](const auto& listener) { return listener->IsWanted(); });
    }

    void Attach(std::shared_ptr<ListenerOf<T>> listener) const { _state->Attach(std::move(listener)); }
    Stream<T> AsStream() const {
        return Stream<T>([state = _state](std::shared_ptr<ListenerOf<T>> listener) {
            state->Attach(std::move(listener));
        });
    }

private:
    struct State {
        std::vector<std::shared_ptr<ListenerOf<T>>> Listeners;
        size_t TidyAt = 8;
        int Deliveries = 0;
        bool IsCompleted = false;

        void Attach(std::shared_ptr<ListenerOf<T>> listener) {
            if (IsCompleted) return listener->Complete();
            if (Deliveries == 0 && Listeners.size() >= TidyAt) Tidy();
            Listeners.push_back(std::move(listener));
        }
        void Tidy() {
            std::erase_if(Listeners, [](const auto& listener) { return !listener->IsWanted(); });
            TidyAt = std::max<size_t>(8, Listeners.size() * 2);
        }
    };

    template <class Action>
    void Deliver(Action action) {
        // The subject may be destroyed by a listener, and the list may grow: hold the one, index the other.
        const std::shared_ptr<State> state = _state;
        bool hasUnwanted = false;
        ++state->Deliveries;
        for (size_t i = 0, count = state->Listeners.size(); i < count; ++i) {
            const std::shared_ptr<ListenerOf<T>> listener = state->Listeners[i];
            action(*listener);
            hasUnwanted |= !listener->IsWanted();
        }
        if (--state->Deliveries == 0 && hasUnwanted) state->Tidy();
    }

    std::shared_ptr<State> _state;
};

namespace reactive {

/// A stream that hands on what `forward(listener, value)` makes of another one's values.
template <class Out, class In, class MakeForward>
Stream<Out> Derive(Stream<In> source, MakeForward makeForward) {
    return Stream<Out>([source, makeForward](std::shared_ptr<ListenerOf<Out>> listener) {
        // The source holds this link, and the link holds the listener; `Source` only ends the link.
        listener->Source = source.Subscribe(
            [listener, forward = makeForward()](const In& value) mutable {
                forward(*listener, value);
                if (!listener->IsWanted()) listener->End();
            },
            [listener] { listener->Complete(); },
            [listener](std::exception_ptr error) { listener->Fail(error); }, listener->Line());
    });
}

}  // namespace reactive

template <class T, class Derived>
Stream<T> Subscribable<T, Derived>::Where(std::function<bool(const T&)> test) const {
    return reactive::Derive<T>(static_cast<const Derived&>(*this).AsStream(), [test] {
        return [test](ListenerOf<T>& listener, const T& value) {
            if (test(value)) listener.Next(value);
        };
    });
}

template <class T, class Derived>
template <class Change>
auto Subscribable<T, Derived>::Select(Change change) const {
    using Out = std::remove_cvref_t<std::invoke_result_t<Change&, const T&>>;
    return reactive::Derive<Out>(static_cast<const Derived&>(*this).AsStream(), [change] {
        return [change](ListenerOf<Out>& listener, const T& value) { listener.Next(change(value)); };
    });
}

}  // namespace vaylorn
