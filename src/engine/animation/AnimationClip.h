#pragma once

#include <string>
#include <vector>

#include "engine/assets/Sprite.h"

namespace vaylorn {

/// Calls a method of the animated object's components, one that their class lists in `CALLS`.
class AnimationEvent : public Described {
public:
    FIELDS(Described, At, Method, Number, Text, Object)

    /// Seconds from the start of the clip.
    float At = 0;
    std::string Method;
    // What the method gets, if it takes something.
    double Number = 0;
    std::string Text;
    Ref<Asset> Object;
};

/// What happens on an object, and below it, over some seconds. Fields are named as in the `set` of a scene
/// file:
///
///     {"Length": 0.5, "Curves": {"Group.Alpha": [[0, 0], [0.3, 1]], "Badge/active": [[0, 0], [0.2, 1]]},
///      "Sprites": {"Icon/Image.Sprite": ["ships/Left", "ships/Right"]},
///      "Events": [{"At": 0.5, "Method": "Finish"}]}
class AnimationClip : public Described {
public:
    FIELDS(Described, Length, Loops, Curves, Sprites, Events)

    float Length = 0;
    bool Loops = false;
    /// Numbers, parts of vectors and colours, and switches, which are on from one half upwards. A field keeps
    /// the last value that a curve gave it.
    Dictionary<std::string, Curve> Curves;
    /// They follow one another, each for an equal part of the length.
    Dictionary<std::string, std::vector<Ref<Sprite>>> Sprites;
    std::vector<AnimationEvent> Events;

    /// Puts the events in order, and those that lie outside at the ends. Before the clip is played.
    void Prepare();
};

}  // namespace vaylorn
