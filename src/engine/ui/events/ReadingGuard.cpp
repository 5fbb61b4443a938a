#include "engine/ui/events/ReadingGuard.h"

#include "engine/input/Actions.h"
#include "engine/time/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

namespace {

/// Both halves of a double click lie nearer to one another, in pixels.
constexpr float steadyHand = 10;

/// Without digits and signs, which change as the player counts.
std::string LettersOf(const Label& label) {
    std::string words = label.Text();
    std::erase_if(words, [](char letter) { return letter >= ' ' && letter < 'A'; });
    return words;
}

/// The words beside a control, which say what it is about: those of its row, page or question. Of a row that
/// counts the first ones, for what follows may be the value.
std::string WordsAround(const GameObject& object, bool isCounter) {
    std::string words;
    for (Ref<Transform> above = object.GetTransform().Parent(); above && words.empty();
         above = above->Parent()) {
        for (const Ref<Label>& label : above->Object().GetAllInChildren<Label>()) {
            if (!label->GetInParents<Selectable>()) words += LettersOf(*label);
            if (isCounter && !words.empty()) break;
        }
    }
    return words;
}

/// The same for a control that was built anew, and another one for a button that now says something else, or
/// about something else.
std::string Describe(const GameObject& object) {
    std::string words;
    for (const Ref<Label>& label : object.GetAllInChildren<Label>()) words += LettersOf(*label);
    return object.Path() + ": " + words + ": " + WordsAround(object, words.empty());
}

std::optional<double> ReadableSince(const GameObject& object) {
    const std::optional<double> since = CanvasGroup::ReadableSince(object);
    const Ref<Selectable> control = object.Get<Selectable>();
    return since && control ? std::max(*since, control->EnabledAt()) : since;
}

}  // namespace

bool ReadingGuard::Passes(Hand hand, const Ref<GameObject>& object, Vec2F pointer) {
    Presses& presses = _presses[static_cast<size_t>(hand)];
    if (Distance(pointer, presses.Pointer) >= steadyHand) presses.Use.EndDoublePress();
    const double now = Time::UnscaledNow();
    presses.Use.Press(now);
    presses.Pointer = pointer;
    const std::optional<double> since = object ? ReadableSince(*object) : std::nullopt;
    const std::string thing = since ? Describe(*object) : "";
    if (presses.Use.IsOtherHalf()) return since && thing == presses.Thing;
    const bool passes = since && now >= *since + ButtonUse::Reading &&
                        presses.Use.IsMeantFor(*since, Actions::CameByItself(*since));
    presses.Thing = passes ? thing : "";
    if (passes) Actions::NoteAnswer();
    return passes;
}

void ReadingGuard::NoteStep() {
    Actions::NoteAnswer();
    for (Presses& presses : _presses) presses.Use.EndDoublePress();
}

}  // namespace vaylorn
