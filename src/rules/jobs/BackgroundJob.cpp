#include "rules/jobs/BackgroundJob.h"

#include "engine/base/Log.h"
#include "engine/time/Timers.h"

namespace vaylorn {

void LinkQueue::Run() {
    if (_isRunning) return;
    struct Running {
        LinkQueue& Queue;
        explicit Running(LinkQueue& queue) : Queue(queue) { Queue._isRunning = true; }
        ~Running() {
            Queue._isRunning = false;
            Queue._waiting.clear();
        }
    } const running(*this);
    // Linking one may bring others.
    for (size_t i = 0; i < _waiting.size(); ++i) {
        const std::function<void()> link = std::move(_waiting[i]);
        Guarded("linking the content", link);
    }
}

BackgroundLoad::~BackgroundLoad() { Join(); }

void BackgroundLoad::Join() {
    if (_thread.joinable()) _thread.join();
}

void BackgroundLoad::Load(const std::function<void()>& read) {
    State state = State::Done;
    std::string error;
    try {
        read();
    } catch (const std::exception& fault) {
        state = State::Failed;
        error = "the content list " + ListName() + " can't be loaded: " + fault.what();
        Log::Error(error);
    }
    const std::lock_guard lock(_mutex);
    _error = std::move(error);
    _state = state;
    _ended.notify_all();
}

void BackgroundLoad::Start() {
    if (_state == State::Loading || _state == State::Done) return;
    Join();
    Clear();
    _state = State::Loading;
    _watch = EveryFrame().Subscribe([this] {
        if (_state == State::Loading) return;
        if (IsDone()) _completed.Complete();
        _watch.Dispose();
    });
    _thread = std::thread([this] { Load([this] { LoadByName(); }); });
}

void BackgroundLoad::LoadFromReader(ByteReader& reader) {
    Join();
    if (IsDone()) {
        // Those who have something of it would lose what it leads to.
        Log::Error("the content list " + ListName() + " is loaded already");
        return reader.Close();
    }
    Clear();
    Load([&] { Read(reader); });
    if (!IsDone()) return;
    reader.Close();
    _completed.Complete();
}

void BackgroundLoad::WaitUntilDone() {
    if (_state == State::New) Start();
    std::unique_lock lock(_mutex);
    _ended.wait(lock, [this] { return _state == State::Done || _state == State::Failed; });
    if (HasFailed()) throw ContentError(_error);
}

void BackgroundLoad::Reset() {
    Join();
    Clear();
    _state = State::New;
}

}  // namespace vaylorn
