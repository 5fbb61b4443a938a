#pragma once

#include "engine/reactive/Stream.h"

namespace vaylorn {

/// A value that tells when it changes. Subscribers get the present value at once, and then every new one in
/// the order in which they were set: a value set by a handler is delivered after the one it answers to.
template <class T>
class ReactiveProperty : public Subscribable<T, ReactiveProperty<T>> {
public:
    explicit ReactiveProperty(T value = T()) : _state(std::make_shared<State>()) {
        _state->Current = std::move(value);
    }
    ReactiveProperty(const ReactiveProperty&) = delete;
    ReactiveProperty& operator=(const ReactiveProperty&) = delete;

    const T& Get() const { return _state->Current; }
    operator const T&() const { return _state->Current; }

    void Set(T value) {
        if (!(value == _state->Current)) SetAndNotify(std::move(value));
    }
    /// Tells also when the value is the same.
    void SetAndNotify(T value) { State::Publish(_state, std::move(value)); }
    /// Ends all subscriptions, and later ones at once; the value can still be set and read.
    void Complete() {
        _state->IsCompleted = true;
        for (const auto& entry : std::exchange(_state->Entries, {})) entry.Listener->Complete();
    }

    /// Ends all subscriptions and begins anew with the value.
    void Renew(T value) {
        Complete();
        _state = std::make_shared<State>();
        _state->Current = std::move(value);
    }

    void Attach(std::shared_ptr<ListenerOf<T>> listener) const { State::Attach(_state, std::move(listener)); }
    Stream<T> AsStream() const {
        return Stream<T>([state = _state](std::shared_ptr<ListenerOf<T>> listener) {
            State::Attach(state, std::move(listener));
        });
    }

private:
    struct Entry {
        std::shared_ptr<ListenerOf<T>> Listener;
        /// The last change that the listener knows of.
        uint64_t Known;
    };
    struct State {
        T Current;
        std::vector<Entry> Entries;
        std::vector<std::pair<uint64_t, T>> Waiting;
        uint64_t Changes = 0;
        size_t TidyAt = 8;
        bool IsDelivering = false;
        bool IsCompleted = false;

        static void Attach(const std::shared_ptr<State>& state, std::shared_ptr<ListenerOf<T>> listener) {
            if (state->IsCompleted) return listener->Complete();
            // Also for a value that never changes.
            if (!state->IsDelivering && state->Entries.size() >= state->TidyAt) state->Tidy();
            state->Entries.push_back({listener, state->Changes});
            const T present = state->Current;
            listener->Next(present);
        }
        static void Publish(std::shared_ptr<State> state, T value) {
            state->Current = value;
            if (state->IsCompleted) return;
            state->Waiting.emplace_back(++state->Changes, std::move(value));
            if (state->IsDelivering) return;
            state->IsDelivering = true;
            for (size_t next = 0; next < state->Waiting.size(); ++next) {
                const auto [change, sent] = state->Waiting[next];
                for (size_t i = 0; i < state->Entries.size(); ++i) {
                    if (state->Entries[i].Known >= change) continue;
                    state->Entries[i].Known = change;
                    const std::shared_ptr<ListenerOf<T>> listener = state->Entries[i].Listener;
                    listener->Next(sent);
                }
            }
            state->Waiting.clear();
            state->IsDelivering = false;
            state->Tidy();
        }
        void Tidy() {
            std::erase_if(Entries, [](const Entry& entry) { return !entry.Listener->IsWanted(); });
            TidyAt = std::max<size_t>(8, Entries.size() * 2);
        }
    };

    std::shared_ptr<State> _state;
};

}  // namespace vaylorn
