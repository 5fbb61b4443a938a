#include "engine/animation/ClipRun.h"

#include "engine/base/Log.h"
#include "engine/objects/FieldPath.h"

namespace vaylorn {

namespace {

constexpr size_t nothingShown = SIZE_MAX;
/// Where a path has this in place of a component, it means the object's own switch.
constexpr std::string_view objectSwitch = "active";

Ref<Component> FindOwner(GameObject& object, const FieldPath& field) {
    const Ref<Transform> found = object.GetTransform().FindChild(field.Way);
    if (!found || field.Names[0] == objectSwitch) return found;
    return found->Object().FindComponent(field.Names[0]);
}

void Raise(const AnimationEvent& event, Component& player) {
    const CallArgument argument{event.Number, event.Text, event.Object};
    const GameObject& object = player.Object();
    bool isHeard = false;
    for (size_t i = 0; i < object.Components().size() && player.IsAlive(); ++i) {
        Component& component = *object.Components()[i];
        if (!component.IsAlive()) continue;
        const bool isFine = Guarded([&] { return component.Describe(); },
                                    [&] { isHeard |= component.Call(event.Method, argument); });
        isHeard |= !isFine;
    }
    if (!isHeard) {
        Log::WarnOnce(player.Describe() + ": no component takes the animation event \"" + event.Method +
                      "\"");
    }
}

}  // namespace

/// Looks for one field of a component, also inside vectors, colours and records.
class ClipRun::FieldFinder final : public FieldWalker {
public:
    explicit FieldFinder(std::span<const std::string_view> names, Sprite* sprite = nullptr)
        : _names(names), _sprite(sprite) {}

    NumberPlace Found;
    bool HasShownSprite = false;

    /// Every field but the one that is looked for is passed over; a class's own come before its base's.
    bool Take(std::string_view name, FieldPlace) override {
        const bool isDone = HasShownSprite || !std::holds_alternative<std::monostate>(Found);
        return isDone || _names.empty() || name != _names.front();
    }

    void Value(std::string_view, bool& value) override { Find(value); }
    void Value(std::string_view, int32_t& value) override { Find(value); }
    void Value(std::string_view, int64_t& value) override { Find(value); }
    void Value(std::string_view, float& value) override { Find(value); }
    void Value(std::string_view, double& value) override { Find(value); }
    void Value(std::string_view, Vec2F& v) override { FindPart({{"X", &v.X}, {"Y", &v.Y}}); }
    void Value(std::string_view, Vec3F& v) override { FindPart({{"X", &v.X}, {"Y", &v.Y}, {"Z", &v.Z}}); }
    void Value(std::string_view, RectF& r) override {
        FindPart({{"X", &r.X}, {"Y", &r.Y}, {"Width", &r.Width}, {"Height", &r.Height}});
    }
    void Value(std::string_view, Colour& c) override {
        FindPart({{"R", &c.R}, {"G", &c.G}, {"B", &c.B}, {"A", &c.A}});
    }
    void Record(std::string_view, Described& record) override {
        const auto outer = std::exchange(_names, _names.subspan(1));
        record.VisitFields(*this);
        _names = outer;
    }
    void Reference(std::string_view, ReferenceSlot& slot) override {
        if (_sprite) HasShownSprite = slot.Set(*_sprite);
    }

private:
    template <class Number>
    void Find(Number& value) {
        if (_names.size() == 1) Found = &value;
    }
    void FindPart(std::initializer_list<std::pair<std::string_view, float*>> parts) {
        for (const auto& [name, place] : parts) {
            if (_names.size() == 2 && name == _names[1]) Found = place;
        }
    }

    std::span<const std::string_view> _names;
    Sprite* _sprite;
};

void ClipRun::Begin(const AnimationClip& clip, double start) {
    start = start > 0 && std::isfinite(start) ? start : 0;
    _loops = clip.Loops ? std::floor(start) : 0;
    _time = (start - _loops) * clip.Length;
    _nextEvent = static_cast<size_t>(
        std::find_if(clip.Events.begin(), clip.Events.end(),
                     [&](const AnimationEvent& event) { return event.At >= _time - Tolerance; }) -
        clip.Events.begin());
    _shownAt.reset();
    _targets.clear();
    _frames.clear();
    _owners.clear();
}

bool ClipRun::IsEventDue(const AnimationClip& clip) const {
    return _nextEvent < clip.Events.size() && clip.Events[_nextEvent].At <= _time + Tolerance;
}

bool ClipRun::IsOver(const AnimationClip& clip) const {
    return !clip.Loops && _time >= clip.Length - Tolerance;
}

bool ClipRun::Step(const AnimationClip& clip, Component& player, double& seconds) {
    const bool hasEvent = _nextEvent < clip.Events.size();
    const double way = (hasEvent ? clip.Events[_nextEvent].At : clip.Length) - _time;
    if (way > seconds + Tolerance || (!hasEvent && !clip.Loops)) {
        _time += std::exchange(seconds, 0);
        return false;
    }
    _time += std::max(way, 0.0);
    seconds -= std::clamp(way, 0.0, seconds);
    if (hasEvent) {
        // The event finds the fields as they are at its time. It and they may begin another clip here.
        const AnimationEvent event = clip.Events[_nextEvent++];
        Show(clip, player.Object(), Time(clip));
        Raise(event, player);
    } else {
        ++_loops;
        _time = 0;
        _nextEvent = 0;
    }
    return true;
}

void ClipRun::Show(const AnimationClip& clip, GameObject& object, double at) {
    if (_shownAt == at) return;
    if (!_shownAt) Bind(clip, object);
    _shownAt = at;
    size_t index = 0;
    for (const auto& [path, curve] : clip.Curves) {
        const Target target = _targets[index++];
        target.Set(curve.Evaluate(static_cast<float>(at)));
        // An object that was switched on or off may have begun another clip here.
        if (_shownAt != at) return;
    }
    index = 0;
    const double part = clip.Length > 0 ? std::clamp(at / clip.Length, 0.0, 1.0) : 0;
    for (const auto& [path, sprites] : clip.Sprites) {
        Frame& frame = _frames[index++];
        if (sprites.empty() || !frame.Owner) continue;
        const auto position = static_cast<size_t>(part * static_cast<double>(sprites.size()));
        const size_t current = std::min(position, sprites.size() - 1);
        const Ref<Sprite>& sprite = sprites[current];
        if (std::exchange(frame.Shown, current) == current || !sprite) continue;
        const FieldPath field(path);
        FieldFinder finder(std::span(field.Names).subspan(1), &*sprite);
        frame.Owner->VisitFields(finder);
        if (!finder.HasShownSprite) {
            Log::WarnOnce(frame.Owner->Describe() + " can't show \"" + sprite->Path() + "\"");
        }
    }
    for (index = 0; index < _owners.size(); ++index) {
        if (_owners[index]) _owners[index]->OnFieldsAnimated();
    }
}

void ClipRun::Bind(const AnimationClip& clip, GameObject& object) {
    const auto addOwner = [&](const Ref<Component>& owner) {
        const bool isKnown = std::find(_owners.begin(), _owners.end(), owner) != _owners.end();
        if (owner && !isKnown) _owners.push_back(owner);
    };
    for (const auto& [path, curve] : clip.Curves) {
        _targets.push_back(FindTarget(object, path));
        addOwner(_targets.back().Owner);
    }
    for (const auto& [path, sprites] : clip.Sprites) {
        _frames.push_back(FindFrame(object, path));
        addOwner(_frames.back().Owner);
    }
}

ClipRun::Target ClipRun::FindTarget(GameObject& object, const std::string& path) {
    const FieldPath field(path);
    Target target{FindOwner(object, field), {}};
    if (target.Owner && field.Names[0] == objectSwitch) {
        target.Place = &target.Owner->Object();
    } else if (target.Owner) {
        FieldFinder finder(std::span(field.Names).subspan(1));
        target.Owner->VisitFields(finder);
        target.Place = finder.Found;
    }
    if (std::holds_alternative<std::monostate>(target.Place)) {
        Log::WarnOnce(object.Path() + " has no \"" + path + "\" that could be animated");
    }
    return target;
}

void ClipRun::Target::Set(float value) const {
    if (!Owner) return;
    const auto set = [&](auto place) {
        using Place = decltype(place);
        if constexpr (std::is_same_v<Place, GameObject*>) {
            if (place->IsActiveSelf() != (value >= 0.5f)) place->SetActive(value >= 0.5f);
        } else if constexpr (std::is_same_v<Place, bool*>) {
            *place = value >= 0.5f;
        } else if constexpr (std::is_same_v<Place, int32_t*> || std::is_same_v<Place, int64_t*>) {
            *place = RoundToInt(value);
        } else if constexpr (!std::is_same_v<Place, std::monostate>) {
            *place = value;
        }
    };
    std::visit(set, Place);
}

ClipRun::Frame ClipRun::FindFrame(GameObject& object, const std::string& path) {
    const Ref<Component> owner = FindOwner(object, FieldPath(path));
    if (!owner) Log::WarnOnce(object.Path() + " has no \"" + path + "\" that could show sprites");
    return {owner, nothingShown};
}

}  // namespace vaylorn
