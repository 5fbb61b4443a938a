#pragma once

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <unordered_set>

#include "content/storage/IEntityStore.h"
#include "engine/base/ByteStreams.h"
#include "engine/reactive/Stream.h"

namespace vaylorn {

/// The content could not be loaded; the text names the list.
struct ContentError : DataError {
    using DataError::DataError;
};

/// One content list that loads in the background, as whoever starts and watches the lists sees it.
class IDataStore {
public:
    virtual ~IDataStore() = default;

    /// Ends when a load has ended well; on the main thread.
    virtual Stream<Unit> Completed() const = 0;
    /// Begins to load on a thread of its own.
    virtual void Start() = 0;
    /// Loads now, from the caller's reader, and closes it. What is loaded already must be forgotten first.
    virtual void LoadFromReader(ByteReader& reader) = 0;
    virtual std::string ListName() const = 0;
    /// Forgets what was loaded, so that it can load again.
    virtual void Reset() = 0;
    virtual bool IsDone() const = 0;
    virtual bool HasFailed() const = 0;
    /// Starts a load that nobody has started, and throws `ContentError` for one that failed.
    virtual void WaitUntilDone() = 0;
};

/// Entities that wait to be linked. What is handed out is linked with all that it leads to, one after the
/// other, so content may go in circles and chains of any length.
class LinkQueue {
public:
    void Add(std::function<void()> link) { _waiting.push_back(std::move(link)); }
    void Run();

private:
    std::vector<std::function<void()>> _waiting;
    bool _isRunning = false;
};

/// The thread, the waiting and the end of one load.
class BackgroundLoad : public IDataStore {
public:
    ~BackgroundLoad() override;

    Stream<Unit> Completed() const override { return _completed.AsStream(); }
    void Start() override;
    void LoadFromReader(ByteReader& reader) override;
    void Reset() override;
    bool IsDone() const override { return _state == State::Done; }
    bool HasFailed() const override { return _state == State::Failed; }
    void WaitUntilDone() override;

protected:
    virtual void LoadByName() = 0;
    virtual void Read(ByteReader& reader) = 0;
    virtual void Clear() = 0;
    /// For classes whose members the load works on: their destructor calls it.
    void Join();

private:
    enum class State { New, Loading, Done, Failed };

    void Load(const std::function<void()>& read);

    std::atomic<State> _state = State::New;
    std::mutex _mutex;
    std::condition_variable _ended;
    std::string _error;
    std::thread _thread;
    Subject<> _completed;
    /// Completes the subject on the main thread.
    Subscription _watch;
};

/// A list of entities, by id and in the order of the list. Each is linked to the others when it is first
/// handed out.
template <class T>
class BackgroundJob : public BackgroundLoad {
public:
    BackgroundJob(const IEntityStore& store, LinkQueue& links) : _store(store), _links(links) {}
    ~BackgroundJob() override {
        Join();
        BackgroundJob::Clear();
    }

    std::string ListName() const override { return std::string(TypeName<T>()); }
    /// Absent for an id that the list doesn't have.
    Shared<T> Get(int32_t id) {
        const Shared<T> entity = Refer(id);
        _links.Run();
        return entity;
    }
    /// A list of the caller's own, in the order of the stored one.
    List<Shared<T>> GetAll() {
        WaitUntilDone();
        for (const Shared<T>& entity : _entities) LinkLater(entity);
        _links.Run();
        return List<Shared<T>>(_entities);
    }
    /// As `Get`, for use while other content is being linked.
    Shared<T> Refer(int32_t id) {
        WaitUntilDone();
        const auto found = _byId.find(id);
        if (found == _byId.end()) return nullptr;
        LinkLater(found->second);
        return found->second;
    }
    template <class Reference>
    void Relink(Shared<Reference>& reference) {
        if (reference) reference = Refer(reference->Id);
    }

protected:
    /// Puts the entities of other lists in the place of what only has their ids.
    virtual void Link(T&) {}
    virtual void AfterLoad(const std::vector<Shared<T>>&) {}

    const IEntityStore& Store() const { return _store; }
    void LoadByName() override { Take(_store.Load<T>(ListName())); }
    void Read(ByteReader& reader) override { Take(_store.Load<T>(reader)); }
    void Clear() override {
        for (const Shared<T>& entity : _entities) ClearLinks(*entity);
        _entities.clear();
        _byId.clear();
        _linkedIds.clear();
    }

private:
    void Take(const List<Shared<T>>& entities) {
        for (const Shared<T>& entity : entities) {
            if (!entity) throw ContentError("an entry of the list is absent");
            if (!_byId.emplace(entity->Id, entity).second) {
                throw ContentError("the id " + std::to_string(entity->Id) + " comes twice");
            }
            _entities.push_back(entity);
        }
        AfterLoad(_entities);
    }
    void LinkLater(const Shared<T>& entity) {
        if (_linkedIds.insert(entity->Id).second) _links.Add([this, entity] { Link(*entity); });
    }

    const IEntityStore& _store;
    LinkQueue& _links;
    std::vector<Shared<T>> _entities;
    std::unordered_map<int32_t, Shared<T>> _byId;
    std::unordered_set<int32_t> _linkedIds;
};

/// Also finds its entities by their names; the first of a name has it.
template <class T>
class BackgroundIndexJob : public BackgroundJob<T> {
public:
    using BackgroundJob<T>::BackgroundJob;
    ~BackgroundIndexJob() override { this->Join(); }

    Shared<T> GetByKey(const std::string& name) {
        this->WaitUntilDone();
        const auto found = _byName.find(name);
        return found == _byName.end() ? nullptr : this->Get(found->second);
    }
    /// The names by id, from a list that is read anew: whether the job has loaded doesn't matter.
    std::map<int32_t, std::string> LoadKeyMap() const {
        return NamesOf(this->Store().template Load<T>(this->ListName()));
    }
    std::map<int32_t, std::string> LoadKeyMap(ByteReader& reader) const {
        const auto names = NamesOf(this->Store().template Load<T>(reader));
        reader.Close();
        return names;
    }

protected:
    void AfterLoad(const std::vector<Shared<T>>& entities) override {
        for (const Shared<T>& entity : entities) {
            if (entity->Name && !entity->Name->empty()) _byName.emplace(*entity->Name, entity->Id);
        }
    }
    void Clear() override {
        BackgroundJob<T>::Clear();
        _byName.clear();
    }

private:
    static std::map<int32_t, std::string> NamesOf(const List<Shared<T>>& entities) {
        std::map<int32_t, std::string> names;
        for (const Shared<T>& entity : entities) {
            if (!names.emplace(entity->Id, entity->Name.value_or("")).second)
                throw ContentError("the id " + std::to_string(entity->Id) + " comes twice");
        }
        return names;
    }

    std::unordered_map<std::string, int32_t> _byName;
};

}  // namespace vaylorn
