#pragma once

#include "content/storage/Repositories.h"
#include "narrative/text/QualityChangeText.h"
#include "narrative/viewmodels/LineViewModels.h"
#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/CreateView.h"
#include "ui/flow/ScreensTest.h"

namespace vaylorn {

/// The small views that screens are made of, with things of the sample world.
class WidgetsTest : public ScreensTest {
protected:
    static constexpr int32_t Crowns = 131137, Nerve = 131141, Gun = 200003, Tea = 200010;

    WidgetsTest() {
        const auto captain = MakeShared<CharacterEquipmentModel>();
        Services.Resolve<ICharacterProvider>().SetCurrent(captain);
    }

    template <class View>
    View& Make() {
        return CreateView<View>(Flow().ScreenRoot());
    }
    Shared<Quality> QualityOf(int32_t id) { return Services.Resolve<IQualityRepository>().Get(id); }
    HeldQualityViewModel Holding(int32_t id, int32_t level) {
        QualityAmount amount;
        amount.Quality = QualityOf(id);
        amount.Amount = level;
        return HeldQualityViewModel::FromAmount(amount, nullptr, Texts());
    }
    /// One that the character can't get rid of.
    HeldQualityViewModel FixedCargo(int32_t count) {
        HeldQualityViewModel cargo = Holding(Tea, count);
        cargo.QualityCategory = 18000;
        return cargo;
    }
    Shared<CharacterEquipmentModel> Captain() { return Services.Resolve<ICharacterProvider>().Current(); }
    QualityChangeText& Texts() { return Services.Resolve<QualityChangeText>(); }

    /// In the middle, for recorded input.
    static std::string PlaceOf(const Component& shown) {
        const RectTransform& rect = *shown.Object().Get<RectTransform>();
        const Vec2F place = rect.ToWorld().Apply(rect.Rect().Center());
        return std::to_string(int(place.X)) + " " + std::to_string(int(place.Y)) + "\n";
    }
    void Click(const Component& control) {
        RunFrames(2);
        Play("click " + PlaceOf(control));
    }

    static std::string TextAt(const Component& view, const std::string& path) {
        const Ref<Transform> found = view.GetTransform().FindChild(path);
        return found && found->Object().IsActive() ? found->Object().Get<Label>()->Text() : "";
    }
    static bool IsShown(const Component& view, const std::string& path) {
        return view.GetTransform().FindChild(path)->Object().IsActive();
    }
};

}  // namespace vaylorn
