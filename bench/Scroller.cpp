#include <benchmark/benchmark.h>

#include "engine/objects/World.h"
#include "engine/time/FrameLoop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "ui/scrolling/RecyclingScroller.h"

namespace vaylorn {
namespace {

struct Rows : Tracked, IRecyclingScrollerDataSource {
    int32_t Count = 0;
    Ref<RecyclingCellView> Prefab;
    int32_t GetItemCount(RecyclingScroller&) override { return Count; }
    float GetItemSize(RecyclingScroller&, int32_t) override { return 50; }
    RecyclingCellView& GetCellView(RecyclingScroller& list, int32_t, int32_t) override {
        return list.ObtainCellView(Prefab);
    }
};

/// A frame in which a list of so many items moves on by most of a row; "cells" are the views that it has
/// made.
void ScrollAFrame(benchmark::State& state) {
    RegisterInterfaceTypes();
    GameObject& canvas = World::Get().Create("canvas");
    canvas.Add<Canvas>();
    GameObject& view = World::Get().Create("list", canvas.GetTransform());
    view.Add<ScrollView>().Rect().SetSize({600, 800});
    Rows rows;
    rows.Count = static_cast<int32_t>(state.range(0));
    rows.Prefab = World::Get().Create("cell").Add<RecyclingCellView>();
    RecyclingScroller& list = view.Add<RecyclingScroller>();
    list.SetDataSource(rows);
    list.Reload(0.5f);
    for (auto _ : state) {
        const float next = list.ScrollPosition() + 40;
        list.SetScrollPosition(next < list.ScrollSize() ? next : 0);
        FrameLoop::Get().RunFrame(1.0f / 60);
    }
    state.counters["cells"] = static_cast<double>(view.GetAllInChildren<RecyclingCellView>(true).size());
    World::Get().Clear();
}
BENCHMARK(ScrollAFrame)->Arg(100)->Arg(100000);

}  // namespace
}  // namespace vaylorn
