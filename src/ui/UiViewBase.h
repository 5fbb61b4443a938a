#pragma once

#include "engine/ui/RectTransform.h"
#include "presentation/audio/ISoundCueService.h"
#include "ui/tooltips/IEntryTextProvider.h"
#include "ui/tooltips/ITooltipBinder.h"

namespace vaylorn {

class Button;

/// Base of all views: what a presenter fills and the player sees. A view is a prefab with this component on
/// its root, see `CreateView`; it shows and tells, and decides nothing. What it listens to through `Listen`
/// ends with it.
class UiViewBase : public Component {
public:
    FIELDS(Component)
    using NeededTransform = RectTransform;

    RectTransform& GetRectTransform() const { return static_cast<RectTransform&>(GetTransform()); }
    /// Of the class; also the name of its prefab.
    std::string_view Identifier() const { return ClassName(); }
    void SetActive(bool isActive) { Object().SetActive(isActive); }
    bool IsActive() const { return Object().IsActive(); }
    /// Ends it with everything that it started; nothing when it has ended. A view that leaves slowly does
    /// that in an override, and then destroys itself.
    virtual void Close() { DestroySelf(); }

    /// Before the view is filled anew, and once when it ends. A view that has more to take back does it in an
    /// override, and calls this last.
    virtual void Unbind() { DisposeSubscriptions(); }
    void OnDestroy() override;

protected:
    /// Runs the handler for every value until `Unbind`; for reactive properties also now.
    template <class T, class Source, class Handler>
    void Listen(const Subscribable<T, Source>& source, Handler handler,
                const CodeLine& line = CodeLine::current());
    void DisposeSubscriptions() { _subscriptions.Dispose(); }
    /// The click of the interface with each click of the button; not without a button.
    void SoundClicks(const Ref<Button>& button);
    void DestroySelf();

    ITooltipBinder& Tooltips() const { return *_tooltips; }
    IEntryTextProvider& Texts() const { return *_texts; }
    ISoundCueService& Sounds() const { return *_sounds; }

private:
    Service<ITooltipBinder> _tooltips{this};
    Service<IEntryTextProvider> _texts{this};
    Service<ISoundCueService> _sounds{this};
    Subscriptions _subscriptions;
    bool _hasEnded = false;
};

template <class T, class Source, class Handler>
void UiViewBase::Listen(const Subscribable<T, Source>& source, Handler handler, const CodeLine& line) {
    _subscriptions.Add(source.Subscribe(
        [this, handler = std::move(handler)](const T& value) mutable {
            // A destroyed view is there until the frame ends.
            if (!IsAlive()) return;
            if constexpr (std::is_invocable_v<Handler&, const T&>) {
                handler(value);
            } else {
                handler();
            }
        },
        {}, {}, line));
}

}  // namespace vaylorn
