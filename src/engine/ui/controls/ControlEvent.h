#pragma once

#include "engine/objects/GameObject.h"
#include "engine/reactive/Stream.h"

namespace vaylorn {

/// A method that a file names, of any component of an object: {"Target": "#Panel", "Method": "Close"}.
class FileCall final : public Described {
public:
    FIELDS(Described, Target, Method, Number, Text)

    Ref<GameObject> Target;
    std::string Method;
    /// What the method gets, when it takes something.
    double Number = 0;
    std::string Text;

    /// An object without such a method is an error in the log.
    void Run() const;
};

/// What a control tells: a stream like others, besides listeners that can be taken away all at once, and
/// methods that files name.
template <class T = Unit>
class ControlEvent : public Subscribable<T, ControlEvent<T>> {
public:
    /// Listens until `RemoveListeners`. What may end before the control subscribes with itself as the owner.
    template <class Next>
    void AddListener(Next next, const CodeLine& line = CodeLine::current()) {
        _listeners.Add(this->Subscribe(std::move(next), {}, {}, line));
    }
    /// Subscriptions and what files name stay.
    void RemoveListeners() { _listeners.Dispose(); }

    void Send(const T& value = T()) {
        _subject.Send(value);
        for (const FileCall& call : std::vector(Calls)) call.Run();
    }
    void Complete() { _subject.Complete(); }
    void Attach(std::shared_ptr<ListenerOf<T>> listener) const { _subject.Attach(std::move(listener)); }
    Stream<T> AsStream() const { return _subject.AsStream(); }

    std::vector<FileCall> Calls;

private:
    Subject<T> _subject;
    Subscriptions _listeners;
};

}  // namespace vaylorn
