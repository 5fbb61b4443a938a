#pragma once

#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/graphics/Image.h"
#include "ui/UiViewBase.h"
#include "ui/reports/ReportTexts.h"

namespace vaylorn {

/// The form on which the player describes a fault, and the pages that follow it: how far the sending has come
/// and how it has ended. Escape does what the page's way out does.
class FeedbackReportPanel final : public UiViewBase {
public:
    FIELDS(UiViewBase, CharacterLimit, MinimumWait, _backdrop, _form, _pageOne, _pageTwo, _thumbnail,
           _category, _description, _counter, _focusMark, _moreButton, _closeButton, _submitButton, _message,
           _messageText, _messageButton, _success, _successText, _successButton, _failure, _failureButton)
    CALLS(UiViewBase, ShowForm, ShowFormPageTwo)
    using Action = std::function<void()>;

    int32_t CharacterLimit = 1200;
    /// Seconds of sending after which the player may give up.
    float MinimumWait = 10;

    /// Nothing is seen yet, so that the game's picture can be taken; but Escape works.
    void Open(Action close);
    /// An empty form. It can do without the picture.
    void Show(std::unique_ptr<Texture> screenshot, Action close);
    void ShowForm();
    /// What goes along with a report.
    void ShowFormPageTwo();
    void ShowMessage(std::string_view text, bool isButtonEnabled, Action action);
    /// `place` is where the report lies now.
    void ShowResult(bool isSent, const std::string& place, Action action);
    void Hide();

    const ReportCategory& SelectedCategory() const;
    const std::string& Description() const { return _description->Text(); }
    Button& SubmitButton() const { return *_submitButton; }

    void Awake() override;
    void Update() override;

private:
    /// The others are hidden; an empty one hides them all.
    void ShowOnly(const Ref<GameObject>& view);
    void ShowPage(bool isSecond);
    void RefreshCounter() const;
    /// The open list says what each category is for.
    void DescribeCategories() const;
    void GoBack();
    void SelectNextControl() const;

    Ref<GameObject> _backdrop;
    Ref<GameObject> _form;
    Ref<GameObject> _pageOne;
    Ref<GameObject> _pageTwo;
    Ref<Image> _thumbnail;
    Ref<Dropdown> _category;
    Ref<InputField> _description;
    Ref<Label> _counter;
    Ref<GameObject> _focusMark;
    Ref<Button> _moreButton;
    Ref<Button> _closeButton;
    Ref<Button> _submitButton;
    Ref<GameObject> _message;
    Ref<Label> _messageText;
    Ref<Button> _messageButton;
    Ref<GameObject> _success;
    Ref<Label> _successText;
    Ref<Button> _successButton;
    Ref<GameObject> _failure;
    Ref<Button> _failureButton;

    std::unique_ptr<Texture> _screenshot;
    std::unique_ptr<Sprite> _screenshotSprite;
    Action _close;
    /// Of the message or the result that is shown.
    Action _proceed;
    // At the end of the last frame: the controls hear of the back button before the form does.
    bool _wasListOpen = false;
    bool _wasWriting = false;
};

}  // namespace vaylorn
