#include "engine/wiring/Service.h"

namespace vaylorn {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string> events;

struct IClock {
    virtual ~IClock() = default;
    virtual int Hour() const = 0;
};
struct INamed {
    virtual ~INamed() = default;
    std::string Name = "named";
};
struct Clock : INamed, IClock {
    Clock() { events.push_back("clock"); }
    ~Clock() override { events.push_back("clock ends"); }
    int Hour() const override { return 7; }
};
struct Bell {
    Bell(const IClock& clock, INamed& named) : Hour(clock.Hour()), Label(named.Name) {
        events.push_back("bell");
    }
    ~Bell() { events.push_back("bell ends"); }
    int Hour;
    std::string Label;
};
struct Right;
struct Left : Wired {
    Service<Right> Other{this};
};
struct Right {
    explicit Right(Left& left) : Other(&left) {}
    Left* Other;
};
struct Egg;
struct Hen {
    explicit Hen(Egg&) {}
};
struct Egg {
    explicit Egg(Hen&) {}
};

struct Panel : Wired {
    Service<IClock> Time{this};
    void OnWired() override { events.push_back(Time && Sign() ? "all there" : "too early"); }
    virtual bool Sign() const { return true; }
};
struct NamedPanel : Panel {
    Service<INamed> Name{this};
    bool Sign() const override { return Name; }
};

TEST(ContainerTest, MakesEachServiceOnceWithWhatItsConstructorNeeds) {
    events.clear();
    {
        Container container;
        container.Bind<Bell>();
        container.Bind<Clock>().As<IClock, INamed>();
        EXPECT_TRUE(events.empty());
        EXPECT_EQ(container.Resolve<Bell>().Hour, 7);
        EXPECT_EQ(&container.Resolve<Bell>(), &container.Resolve<Bell>());
        EXPECT_EQ(static_cast<Clock*>(&container.Resolve<IClock>()), &container.Resolve<Clock>());
        EXPECT_EQ(container.Find<Left>(), nullptr);
    }
    EXPECT_THAT(events, ElementsAre("clock", "bell", "bell ends", "clock ends"));
}

TEST(ContainerTest, WiresCirclesThroughMembers) {
    Container container;
    container.Bind<Left>();
    container.Bind<Right>();
    EXPECT_EQ(container.Resolve<Left>().Other->Other, &container.Resolve<Left>());
}

TEST(ContainerTest, FillsTheServicesOfEveryClassBeforeAnythingRuns) {
    Clock clock;
    Container container;
    container.BindInstance(clock).As<IClock, INamed>();
    events.clear();
    NamedPanel panel;
    panel.TakeServices(container);
    EXPECT_EQ(panel.Time->Hour(), 7);
    EXPECT_EQ(panel.Name->Name, "named");
    EXPECT_THAT(events, ElementsAre("all there"));
}

TEST(ContainerTest, NamesWhatIsMissingAndWhoAskedForIt) {
    Container container;
    container.Bind<Bell>();
    container.Bind<Hen>();
    container.Bind<Egg>();
    const auto errorOf = [](auto action) -> std::string {
        try {
            action();
            return "none";
        } catch (const WiringError& error) {
            return error.what();
        }
    };
    EXPECT_EQ(errorOf([&] { container.Resolve<Bell>(); }), "IClock is not bound; asked for by Bell");
    EXPECT_THAT(errorOf([&] { container.Resolve<Hen>(); }), HasSubstr("Hen -> Egg -> Hen"));
    EXPECT_THAT(errorOf([&] { container.Bind<Bell>(); }), HasSubstr("twice"));
}

}  // namespace
}  // namespace vaylorn
