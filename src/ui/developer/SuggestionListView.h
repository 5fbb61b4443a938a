#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/InputField.h"

namespace vaylorn {

/// The list under a text field that offers, while one types, all candidates whose names contain the text.
class SuggestionListView final : public Component {
public:
    FIELDS(Component, _field, _content, _group)

    static constexpr size_t ShortestQuery = 3;
    static constexpr float RowHeight = 35;

    /// `createRow` gets an index into the names, and makes an object of that name below `Content`. The rows
    /// stay as they are until the text changes.
    void SetCandidates(std::vector<std::string> names, std::function<void(size_t)> createRow);
    RectTransform& Content() const { return *_content; }

    void OnQueryChanged(const std::string& text);
    /// A row was chosen: its text goes into the field, and the list away.
    void Pick(std::string_view text);
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }
    bool IsShown() const { return _isShown; }
    /// With each `Show` and `Hide`.
    Stream<bool> VisibilityChanged() const { return _visibilityChanged.AsStream(); }

    void Awake() override;

private:
    void SetShown(bool isShown);
    void NarrowRows(const std::string& query) const;
    void RebuildRows(const std::string& query) const;

    Ref<InputField> _field;
    Ref<RectTransform> _content;
    Ref<CanvasGroup> _group;

    Subject<bool> _visibilityChanged;
    bool _isShown = false;
    /// What the rows were made for. In lower case, as the names are.
    std::optional<std::string> _lastQuery;
    std::vector<std::string> _names;
    std::function<void(size_t)> _createRow;
};

}  // namespace vaylorn
