#pragma once

#include "ai/agents/EffectSpawner.h"
#include "engine/objects/Prefab.h"
#include "presentation/above/IMusicDirector.h"
#include "presentation/audio/SoundSettings.h"
#include "rules/KnownQualities.h"
#include "support/BlankChart.h"
#include "support/HandClock.h"
#include "ui/dialogs/PromptPairView.h"
#include "ui/flow/ScreensTest.h"
#include "ui/hud/HudTypes.h"
#include "world/RandomNamePicker.h"
#include "world/above/IDockService.h"
#include "world/captain/IAchievementService.h"
#include "world/captain/ProgressionService.h"
#include "world/things/PropInteractionService.h"
#include "world/things/VesselContact.h"
#include "world/things/docks/DockPoint.h"
#include "world/things/messages/AmbientMessageQueue.h"
#include "world/things/messages/WorldTextPopup.h"
#include "world/vessel/IVesselCueSink.h"

namespace vaylorn {

/// A hull that a test moves. It arrives wherever it is sent at once.
class FakeVessel final : public Component, public IPlayerVessel {
public:
    FIELDS_HERE(Component)

    VesselAttachState State = VesselAttachState::Free;
    /// What zones said, the latest last: their kind, and −1 when they ended.
    std::vector<int32_t> Zones;
    std::vector<int32_t> Feedback;
    std::function<void()> WhenOpen;

    VesselAttachState AttachState() const override { return State; }
    VesselSpeedBand SpeedBand() const override { return VesselSpeedBand::Slow; }
    int32_t HullPercent() const override { return 100; }
    int32_t TerrorState() const override { return 1; }
    void SetTerrorState(int32_t) override {}
    void SetTerrorState(int32_t kind, float strength, bool isLeaving) override {
        Zones.push_back(isLeaving ? -1 : strength > 0 ? kind : 0);
    }
    void DockAt(const Ref<DockPoint>& dock, DockedCallback onDocked, bool isHomePort) override {
        State = VesselAttachState::Attached;
        onDocked(dock, isHomePort);
    }
    void DockAtObject(const Ref<Animator>&, const Ref<SoundPlayer>&, const Ref<GameObject>&,
                      DockedCallback onDocked) override {
        DockAt(nullptr, std::move(onDocked), false);
    }
    void FinishMoving() override {}
    void Attach(const Ref<DockPoint>& dock, const DockedCallback& onDocked) override {
        DockAt(dock, onDocked, false);
    }
    void Detach(const Ref<DockPoint>&) override { State = VesselAttachState::Free; }
    void RunWhenScreenOpen(std::function<void()> action) override { WhenOpen = std::move(action); }
    void StartPassage(const std::string&) override {}
    void EndPassage() override {}
    void StoreVoyage() override {}
    void ClearAttachFlag() override {}
    void HideShipModel() override {}
    void ShowShipModel() override {}
    void StartItemOffer() override {}
    void CountUnusableItems() override {}
    bool IsCruising() const override { return false; }
    void ShowFeedback(const Shared<Quality>&, int32_t amount, int32_t) override {
        Feedback.push_back(amount);
    }
};

/// The harbour master and the shipyard in one.
class FakeHarbour final : public IVesselProvider, public IDockService {
public:
    explicit FakeHarbour(IGameState& state) : _state(state) {}

    Ref<FakeVessel> Ship;

    Ref<IPlayerVessel> Vessel() const override { return Ship; }
    Ref<Transform> VesselTransform() const override { return Ship ? &Ship->GetTransform() : nullptr; }
    VesselSpeedBand GetVesselSpeedBand() const override { return VesselSpeedBand::Slow; }
    VesselAttachState GetVesselAttachState() const override { return Ship->State; }
    Shared<ChartRingData> SpawnVessel(Vec3F, float) override { return nullptr; }
    void DestroyVessel() override {}
    void ChangeShip(const Shared<Quality>&) override {}
    void ApplyShipStats() override {}
    void RefreshVesselMounts() override {}
    void Interact() override {}
    Ref<AiNavigationGraph> GetZoneAtVessel() const override { return nullptr; }
    Ref<AiNavNode> GetNavigationNodeAtVessel() const override { return nullptr; }
    Shared<Quality> GetShipPossessionQuality() const override { return nullptr; }
    ReactiveProperty<int32_t>& EngagedAgents() override { return _engaged; }

    void MoveToDock(const Ref<DockPoint>& dock, bool isHomePort) override {
        const auto arrive = [this](const Ref<DockPoint>& reached, bool) {
            _state.IsVesselDocked.Set(true);
            reached->RefreshPrompt();
        };
        Ship->DockAt(dock, arrive, isHomePort);
    }
    void PutAtDock(const Ref<DockPoint>& dock, bool isHomePort) override { MoveToDock(dock, isHomePort); }
    void Undock(const Ref<DockPoint>& dock) override {
        _state.IsVesselDocked.Set(false);
        Ship->Detach(dock);
        dock->RefreshPrompt();
    }
    bool IsExchangePending() const override { return _state.IsExchangePending; }
    void ReleaseWorldHold() override { _state.IsExchangePending = false; }
    VesselAttachState GetAttachState() const override { return Ship->State; }
    void LetVesselInteract() override {}

private:
    IGameState& _state;
    ReactiveProperty<int32_t> _engaged;
};

/// What opens and what is earned, for a test to read.
class Logbook final : public IEventScreen, public IAchievementService {
public:
    std::vector<int32_t> Storylets;

    void Initialize() override {}
    void Open() override {}
    void OpenStorylet(int32_t id) override { Storylets.push_back(id); }
    void Interrupt(int32_t id) override { OpenStorylet(id); }
    void ResumeCurrentStorylet() override {}
    void ResetIfOpenedInPort() override {}
    void SubscribeAll() override {}
    void DisposeAll() override {}
    void ProgressDebtFree() override {}
    void Unlock(int32_t) override {}
    void CheckOwnFlag() override {}
    void ProgressDockStats() override {}
    void CheckAll() override {}
    void ProgressAtTurningPoint() override {}
    void CheckAllWaters() override {}
};

/// A stretch of sea with a vessel on it, and the game's own interface, character and physics.
class ThingsTest : public ScreensTest {
protected:
    ThingsTest() {
        BindHudServices(Services);
        Share<ICharacterProvider, IDiscardScreen, IEntryTextProvider, IGameConfiguration, IGameState,
              IInputDeviceService, IKnownQualities, IMusicDirector, INoticePopup, IProgressionService,
              IDialogService, IQualityRepository, IRandomNamePicker, IRandomSource, IScreenStack,
              ITooltipBinder, ITutorialTriggers, IVesselCueSink, QualityChangeText>();
        Sea.BindInstance(Harbour).As<IVesselProvider, IDockService>();
        Sea.BindInstance(Book).As<IEventScreen, IAchievementService>();
        Sea.BindInstance(Clock).As<ITickSource>();
        Sea.BindInstance(Sounds).As<ISoundCueService>();
        Sea.Bind<BlankChart>().As<IChartPresenter>();
        Sea.Bind<EffectSpawner>().As<IAgentSpawner>();
        Sea.Bind<AmbientMessageQueue>().As<IMessageService>();
        Sea.Bind<PropInteractionService>().As<IPropInteractionService>();
        World::Get().SetServices(&Sea);

        GameRandom::Shared().Seed(1);
        Characters.StartNewCharacter("Ida Harrow", true, "", false);
        Services.Resolve<IScreenStack>().Start();
        Notice().Initialize();

        GameObject& hull = World::Get().Create("Vessel");
        hull.Tag = tags::Player;
        hull.Add<RigidBody>();
        hull.Add<CircleCollider>().Radius = 30;
        Harbour.Ship = hull.Add<FakeVessel>();
        SailTo({-5000, 0});
    }
    ~ThingsTest() override { World::Get().Clear(); }

    FakeVessel& Ship() { return *Harbour.Ship; }
    void SailTo(Vec2F place, float heading = 0) {
        Ship().GetTransform().SetWorldPosition(place);
        Ship().GetTransform().SetWorldAngle(heading);
        RunFrames(3);
    }
    /// From the files that the game ships, around the zero point.
    static GameObject& Place(const std::string& prefab) {
        GameObject& placed =
            World::Get().Instantiate(Assets::Load<Prefab>("prefabs/things/" + prefab)->Root());
        RunFrames(2);
        return placed;
    }
    /// A trigger around the zero point, with a component set up by the test before it starts.
    template <class T>
    static T& PlaceNew(const std::function<void(T&)>& setUp = {}) {
        GameObject& object = World::Get().Create("Thing");
        auto& shape = object.Add<CircleCollider>();
        shape.Radius = 100;
        shape.IsTrigger = true;
        T& thing = object.Add<T>();
        if (setUp) setUp(thing);
        RunFrames(2);
        return thing;
    }

    /// What the prompt at the vessel says; nothing when there is none.
    std::vector<std::string> Prompts() {
        std::vector<std::string> texts;
        if (!Notice().IsShowing()) return texts;
        const Ref<PromptPairView> view = World::Get().FindFirst<PromptPairView>();
        for (const Ref<PromptItemView>& item : view->Object().GetAllInChildren<PromptItemView>()) {
            texts.push_back(item->GetTransform().FindChild("Text")->Get<Label>()->Text());
        }
        return texts;
    }
    /// The texts in the world that can be read at this moment.
    static std::vector<std::string> Messages() {
        std::vector<std::string> texts;
        for (const Ref<WorldTextPopup>& popup : World::Get().FindAll<WorldTextPopup>()) {
            if (popup->Label->Tint.A > 0) texts.push_back(popup->Label->Text);
        }
        return texts;
    }
    void Press(const std::string& key) { Play("tap " + key + "\n"); }

    CharacterEquipmentModel& Captain() { return *Characters.Current(); }
    int32_t Level(const Shared<Quality>& quality) { return Captain().GetEffectiveLevel(quality); }

    ICharacterProvider& Characters = Services.Resolve<ICharacterProvider>();
    IKnownQualities& Known = Services.Resolve<IKnownQualities>();
    FakeHarbour Harbour{State()};
    Logbook Book;
    HandClock Clock;
    SilentSounds Sounds;
    Container Sea;

protected:
    template <class... Shared>
    void Share() {
        (Sea.BindInstance(Services.Resolve<Shared>()), ...);
    }
};

}  // namespace vaylorn
