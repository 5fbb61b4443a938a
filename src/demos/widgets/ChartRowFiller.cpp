#include "demos/widgets/ChartRowFiller.h"

#include "engine/objects/World.h"
#include "presentation/runtime/HierarchyCleanup.h"

namespace vaylorn {

namespace {

constexpr std::array<Colour, 7> palette = {{{1, 0, 0, 1},
                                            {0, 1, 0, 1},
                                            {0, 0, 1, 1},
                                            {0, 1, 1, 1},
                                            {1, 0.92157f, 0.01569f, 1},
                                            {1, 0, 1, 1},
                                            {0.5f, 0.5f, 0.5f, 1}}};
constexpr float shortestBar = 0.4f;

}  // namespace

void ChartRow::Setup(const std::string& name, const Ref<Sprite>& icon, Colour colour, float first,
                     float second) {
    _icon->SetSprite(icon);
    _icon->SetColour(colour);
    _name->SetText(name);
    _caption->SetText("· " + name);
    _firstBar->SetAnchors(_firstBar->AnchorMin(), {first, 1});
    _secondBar->SetAnchors(_secondBar->AnchorMin(), {second, 1});
}

void ChartRowFiller::Clear() { HierarchyCleanup::DestroyChildren(*_container); }

void ChartRowFiller::Fill() {
    Clear();
    const auto start = static_cast<size_t>(_random->Next(palette.size() - 1));
    for (int32_t i = 0; i < _rowCount; ++i) {
        ChartRow& row = World::Get().Instantiate(_row, _container);
        const float first = _random->Range(shortestBar, 1.0f), second = _random->Range(shortestBar, 1.0f);
        row.Setup(_rowLabel + " " + std::to_string(i + 1), _rowIcon, palette[(start + i) % palette.size()],
                  first, second);
    }
}

}  // namespace vaylorn
