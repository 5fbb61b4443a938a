#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Tracked.h"
#include "engine/time/Easing.h"
#include "engine/time/Time.h"

namespace vaylorn {

/// Changes values over time. Parts are put together with `Append` and `Join`, then the whole is played:
///
///     Tween::Wait(1).Append(Tween::To<float>(getAlpha, setAlpha, 0, 0.5f)).Play(*this, ClockKind::Real);
class Tween {
public:
    /// A tween that plays; it may be forgotten, for it ends with its owner.
    class Handle {
    public:
        bool IsPlaying() const;
        /// The part of the whole time that has passed, 0 to 1; 1 for one that ended.
        float Progress() const;
        /// Ends it; the values stay as they are.
        void Kill();
        /// Ends it with all values at their targets.
        void Complete();

    private:
        friend class Tween;
        std::weak_ptr<struct TweenRun> _run;
    };

    /// Starts from the value that it finds when its turn comes. No time, or less, sets the target at once.
    template <class T>
    static Tween To(std::function<T()> get, std::function<void(T)> set, T target, float seconds,
                    Easing easing = Easing::OutQuad) {
        return Tween(seconds, easing, [=]() -> Setter {
            return [set, target, start = get()](float way) { set(start + (target - start) * way); };
        });
    }
    static Tween Wait(float seconds);
    static Tween Do(std::function<void()> action);

    /// Starts `next` when everything so far has ended.
    Tween& Append(Tween next);
    /// Starts `other` together with the part that was appended last.
    Tween& Join(Tween other);

    Handle Play(const Tracked& owner, ClockKind clock = ClockKind::Game);
    float Duration() const { return _duration; }

    static void Reset();

private:
    friend struct TweenRun;
    using Setter = std::function<void(float way)>;
    struct Part {
        float Start;
        float Duration;
        Easing Curve;
        /// Looks at the present value when the part begins.
        std::function<Setter()> Begin;
    };

    Tween(float seconds, Easing easing, std::function<Setter()> begin);
    void Insert(Tween other, float at);

    std::vector<Part> _parts;
    float _duration = 0;
    float _lastStart = 0;
};

/// Colours blend part by part.
inline Colour operator+(Colour a, Colour b) { return {a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A}; }
inline Colour operator-(Colour a, Colour b) { return {a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A}; }
inline Colour operator*(Colour a, float f) { return {a.R * f, a.G * f, a.B * f, a.A * f}; }

}  // namespace vaylorn
