#include "app/PageWalk.h"

#include <deque>
#include <set>

#include "engine/input/Controls.h"
#include "engine/input/InputScript.h"
#include "engine/objects/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/events/UiSelection.h"
#include "engine/ui/graphics/Label.h"
#include "ui/flow/KeyboardFocus.h"
#include "ui/port/QuantityStepper.h"
#include "ui/port/menu/ModalPopupView.h"
#include "ui/ship/ItemIconCellView.h"
#include "ui/ship/outfitting/EquipmentSlotView.h"

namespace vaylorn {

namespace {

/// Frames that a page may take to appear, until one that interrupts the player takes steps, and from one
/// press to the next.
constexpr int longestArrival = 120, noticing = 40, pressPause = 6;
constexpr int mostDetours = 10;
const std::string nothing = "nothing";
constexpr Direction directions[] = {Direction::Down, Direction::Right, Direction::Up, Direction::Left};

size_t IndexOf(Direction direction) { return static_cast<size_t>(direction); }

std::string NameOf(Direction direction) {
    return std::string(EnumNamesOf(direction).NameOf(static_cast<int64_t>(direction)));
}

Direction OppositeOf(Direction direction) {
    switch (direction) {
        case Direction::Up:
            return Direction::Down;
        case Direction::Down:
            return Direction::Up;
        case Direction::Left:
            return Direction::Right;
        default:
            return Direction::Left;
    }
}

/// The path, with a number where several have the same name: "List/Row:3/Buy". Lists make their rows anew, so
/// an object itself is no name.
std::string PathOf(const Transform& place) {
    const Ref<Transform> above = place.Parent();
    if (!above) return place.Object().Name;
    size_t number = 1;
    for (size_t i = 0; i < place.SiblingIndex(); ++i) {
        if (above->Child(i).Object().Name == place.Object().Name) ++number;
    }
    return PathOf(*above) + "/" + place.Object().Name + (number > 1 ? ":" + std::to_string(number) : "");
}

/// With the words on it, for the same row may stand for something else on another page.
std::string NameOf(const Ref<GameObject>& control) {
    if (!control) return nothing;
    std::string name = PathOf(control->GetTransform());
    for (const Ref<Label>& label : control->GetAllInChildren<Label>()) name += " \"" + label->Text() + "\"";
    return name;
}

/// A text of several lines, an open list, the port's menu, or one of two pages side by side: the arrows stay
/// in it, and something else leads out.
Ref<Transform> AreaOf(const Transform& control) {
    const Ref<InputField> text = control.Object().Get<InputField>();
    if (text && text->IsMultiLine()) return text->GetTransform();
    for (Ref<Transform> level = control.Parent(); level && level->Parent(); level = level->Parent()) {
        const bool isPage = level->Parent()->Object().Name == "Panels";
        if (isPage || level->Object().Get<ModalPopupView>() || level->Object().Get<Dropdown>()) return level;
    }
    return nullptr;
}

/// − and + stand beside a value that left and right change; whoever opens a section has rows in place of its
/// icons; and the port's menu has a key, and these handles.
bool IsForMouse(const Ref<Selectable>& control) {
    return control->Object().GetInParents<QuantityStepper>() || control->Get<ItemIconCellView>() ||
           control->GetTransform().Parent()->Object().Name == "Handle";
}

Selectables OnPage() {
    const std::vector<Ref<KeyboardFocus>> focus = World::Get().FindAll<KeyboardFocus>();
    return focus.empty() ? Selectables() : focus.front()->Offered();
}

/// Where the player could want to go from what is selected.
Selectables Offered() {
    const Ref<GameObject> selected = UiSelection::GetSelected();
    Selectables controls = OnPage();
    std::erase_if(controls, [&](const Ref<Selectable>& control) {
        return !CanvasGroup::ReadableSince(control->Object()) || IsForMouse(control) ||
               (selected && AreaOf(control->GetTransform()) != AreaOf(selected->GetTransform()));
    });
    // Whoever looks for a place for a thing goes only to those that take it.
    const auto isPlace = [](const Ref<Selectable>& control) {
        const Ref<EquipmentSlotView> slot = control->Get<EquipmentSlotView>();
        return slot && slot->IsHighlighted();
    };
    if (std::ranges::any_of(controls, isPlace)) std::erase_if(controls, std::not_fn(isPlace));
    return controls;
}

std::string NameOf(const Selectables& page) {
    std::string name;
    for (const Ref<Selectable>& control : page) name += control->Object().Path() + "\n";
    return name;
}

}  // namespace

bool PageWalk::Advance() {
    ++_frame;
    return (this->*_stage)();
}

bool PageWalk::Begin() {
    // Pages are alike when they have the same controls, whatever stands on them.
    static std::set<std::string> known;
    const std::string page = NameOf(Offered());
    if (!_isMust && (known.contains(page) || OnPage().empty())) return true;
    if (page.empty() && _frame > longestArrival) {
        if (_isMust) throw GameError("there is no page to walk");
        return true;
    }
    if (page.empty() || std::exchange(_page, page) != page) _stable = _frame;
    if (_frame < _stable + noticing) return false;
    known.insert(page);
    _start = UiSelection::GetSelected();
    _isWithGamepad = !Gamepads::Connected().empty();
    Enter(&PageWalk::Walk);
    return false;
}

bool PageWalk::Walk() {
    const int phase = _frame % pressPause;
    if (phase == 1 && _last) Push(0);
    if (phase > 0) return false;
    if (_last || IsInUse()) Arrive();
    _last = _ways.empty() ? Press{nothing, Direction::Down} : FindPress();
    if (_last) {
        Push(1);
    } else if (!GoBack()) {
        Report();
        if (_start) UiSelection::Select(_start);
        Enter(&PageWalk::End);
    }
    return false;
}

/// Lists glide back.
bool PageWalk::End() { return _frame == noticing; }

void PageWalk::Enter(Stage stage) {
    _stage = stage;
    _frame = 0;
}

/// Otherwise the first press only shows where the player is.
bool PageWalk::IsInUse() const {
    const DeviceKind device = _isWithGamepad ? DeviceKind::Gamepad : DeviceKind::Keyboard;
    return UiSelection::GetSelected() && Controls::LastUsedDevice() == device;
}

void PageWalk::Push(float value) {
    InputScript::Push(*InputElement::Find((_isWithGamepad ? "D-Pad " : "") + NameOf(_last->Way)), value);
}

std::string PageWalk::Describe(const Press& press) { return NameOf(press.Way) + " from " + press.From; }

void PageWalk::Arrive() {
    const std::string name = NameOf(UiSelection::GetSelected());
    if (_last) {
        std::vector<std::string>& led = _ways[_last->From][IndexOf(_last->Way)];
        if (led.empty() && name == nothing) _faults.insert(Describe(*_last) + " leaves nothing selected");
        if (!led.empty() && led.back() != name && ++_detours > mostDetours) GiveUp(_goal);
        std::erase(led, name);
        led.push_back(name);
    }
    if (!_ways.contains(name)) ComeTo(name);
}

void PageWalk::ComeTo(const std::string& name) {
    Ways& ways = _ways[name];
    for (const Ref<Selectable>& control : Offered()) _offered.emplace(NameOf(control->Object()), name);
    const Ref<GameObject> selected = UiSelection::GetSelected();
    const Ref<Selectable> control = selected ? selected->Get<Selectable>() : nullptr;
    if (!control || control->Navigation().Mode == NavigationMode::None) return;
    // Sideways, a control that has no neighbour there changes its value.
    for (const Direction direction : {Direction::Left, Direction::Right}) {
        const Ref<Selectable> next = control->FindNeighbour(direction);
        if (!next || next == control) ways[IndexOf(direction)] = {name};
    }
}

std::optional<PageWalk::Press> PageWalk::FindPress() {
    /// Where the search has come to, with the first press on the way there.
    std::deque<std::pair<std::string, std::optional<Press>>> search = {
        {NameOf(UiSelection::GetSelected()), std::nullopt}};
    std::set<std::string> found = {search.front().first};
    for (; !search.empty(); search.pop_front()) {
        const auto [name, first] = search.front();
        for (const Direction direction : directions) {
            const std::vector<std::string>& led = _ways[name][IndexOf(direction)];
            const Press press = {name, direction};
            if (led.empty()) {
                if (_goal != press) _detours = 0;
                _goal = press;
                return first ? first : press;
            }
            if (found.insert(led.back()).second) search.emplace_back(led.back(), first ? first : press);
        }
    }
    return std::nullopt;
}

bool PageWalk::GoBack() {
    const std::string here = NameOf(UiSelection::GetSelected());
    for (const Ref<Selectable>& control : Offered()) {
        const auto known = _ways.find(NameOf(control->Object()));
        if (known == _ways.end() || std::ranges::none_of(known->second, &std::vector<std::string>::empty))
            continue;
        if (_deadEnds.insert(here).second)
            _faults.insert("no way leads back to " + known->first + " from " + here);
        control->Select();
        return true;
    }
    return false;
}

void PageWalk::GiveUp(const Press& goal) {
    for (std::vector<std::string>& led : _ways[goal.From]) {
        if (led.empty()) led = {goal.From};
    }
}

void PageWalk::FindPassedOver() {
    const auto leads = [&](const std::string& from, Direction way, const std::string& to) {
        return std::ranges::count(_ways[from][IndexOf(way)], to) > 0;
    };
    for (const auto& [from, ways] : std::map(_ways)) {
        for (const Direction way : directions) {
            const Direction back = OppositeOf(way);
            for (const std::string& to : ways[IndexOf(way)]) {
                for (const std::string& between : std::vector(_ways[to][IndexOf(back)])) {
                    const bool isOther = between != from && between != to && from != to;
                    if (isOther && leads(between, way, to) && leads(between, back, from))
                        _faults.insert(Describe({from, way}) + " passes over " + between);
                }
            }
        }
    }
}

void PageWalk::Report() {
    FindPassedOver();
    const std::string device = _isWithGamepad ? "the D-pad" : "the arrow keys";
    const auto tell = [&](const std::string& fault) {
        Log::Write({LogKind::Error, device + ": " + fault, InputScript::Place()});
    };
    for (const std::string& fault : _faults) tell(fault);
    for (const auto& [control, seenFrom] : _offered) {
        if (!_ways.contains(control)) tell("out of reach: " + control + ", seen from " + seenFrom);
    }
    Log::Info("walked " + std::to_string(_ways.size() - _ways.count(nothing)) + " controls with " + device +
              " in " + std::to_string(_frame) + " frames");
}

}  // namespace vaylorn
