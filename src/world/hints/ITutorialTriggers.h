#pragma once

#include "engine/reactive/Stream.h"
#include "world/hints/Tutorial.h"

namespace vaylorn {

class IScreenStack;

/// Shows tutorials when their time has come; the world tells it what goes on.
class ITutorialTriggers {
public:
    using Tutorials = std::vector<Shared<Tutorial>>;

    virtual ~ITutorialTriggers() = default;

    /// 0 for none.
    virtual void SetZoneKind(int32_t zoneKind) = 0;
    virtual void AddFinds(int32_t count) = 0;
    virtual void NoteFirstApproach() = 0;
    /// After every change of the open screens.
    virtual void SetScreenStack(const IScreenStack& screens) = 0;
    /// When something may have changed that nobody tells.
    virtual void Evaluate() = 0;

    /// At each start of the world.
    virtual void Initialize() = 0;
    /// All can be shown once more.
    virtual void Reset() = 0;

    /// Those that are up go: the player wants none, or has left the port that they are about.
    virtual void TakeDown() = 0;
    virtual Tutorials GetPendingTutorials() const = 0;
    /// Those that the character has seen, the latest last.
    virtual Tutorials GetShownTutorials() const = 0;

    /// The latest one that fired, until the player puts it away; empty afterwards. It is up on whatever
    /// device the player uses.
    virtual Shared<Tutorial> GetHintThatIsUp() const = 0;
    virtual void PutAway() = 0;

    virtual Stream<Shared<Tutorial>> Fired() const = 0;
    // After `Reset`, in this order; the second one after `TakeDown` too.
    virtual Stream<Unit> ShownCleared() const = 0;
    virtual Stream<Unit> ShownChanged() const = 0;
};

}  // namespace vaylorn
