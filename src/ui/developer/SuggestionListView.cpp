#include "ui/developer/SuggestionListView.h"

#include "engine/base/Text.h"
#include "engine/objects/World.h"
#include "presentation/runtime/HierarchyCleanup.h"

namespace vaylorn {

void SuggestionListView::Awake() {
    _field->Changed().Subscribe(*this, [this](const std::string& text) { OnQueryChanged(text); });
}

void SuggestionListView::SetCandidates(std::vector<std::string> names,
                                       std::function<void(size_t)> createRow) {
    _names = std::move(names);
    for (std::string& name : _names) name = ToLower(name);
    _createRow = std::move(createRow);
    _lastQuery.reset();
}

void SuggestionListView::OnQueryChanged(const std::string& text) {
    const std::string query = ToLower(text);
    const std::optional<std::string> last = std::exchange(_lastQuery, std::nullopt);
    if (Utf16Length(text) < ShortestQuery) {
        HierarchyCleanup::DestroyChildObjects(*_content);
        if (_isShown) Hide();
        return;
    }
    if (!_createRow) return Log::Error("the list " + Object().Name + " has nothing to suggest yet");

    const bool extendsLast = last && query.find(*last) != std::string::npos;
    extendsLast ? NarrowRows(query) : RebuildRows(query);
    _lastQuery = query;
    const size_t rows = _content->ChildCount();
    _content->SetSize({_content->Size().X, static_cast<float>(rows) * RowHeight});
    if (_isShown != (rows > 0)) SetShown(rows > 0);
}

void SuggestionListView::NarrowRows(const std::string& query) const {
    for (const Ref<Transform>& row : _content->Children()) {
        if (!ContainsIgnoringCase(row->Object().Name, query)) World::Get().Destroy(row->Object());
    }
}

void SuggestionListView::RebuildRows(const std::string& query) const {
    HierarchyCleanup::DestroyChildObjects(*_content);
    for (size_t i = 0; i < _names.size(); ++i) {
        if (_names[i].find(query) != std::string::npos) _createRow(i);
    }
}

void SuggestionListView::Pick(std::string_view text) {
    _field->SetText(text);
    Hide();
}

void SuggestionListView::SetShown(bool isShown) {
    _group->SetShown(isShown);
    _isShown = isShown;
    _visibilityChanged.Send(isShown);
}

}  // namespace vaylorn
