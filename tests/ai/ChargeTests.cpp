#include "ai/ActorTest.h"
#include "ai/agents/IAgent.h"
#include "ai/weapons/AgentWeapon.h"
#include "ai/weapons/ChargeAttackBehaviour.h"

namespace vaylorn {
namespace {

/// Keeps on charging its target.
class Narwhal final : public AgentMovementBase {
public:
    FIELDS_HERE(AgentMovementBase)

    float Lost = 0;
    Ref<ChargeAttackBehaviour> Charge;

    void FixedUpdate() override { ApplyThrust(true); }
    void Update() override {
        if (Charge->IsActive()) Charge->Tick(Time::Delta());
    }
    void OnCollisionEnter(const Collision& collision) override { Charge->OnContact(collision); }
    void TakeDamage(float amount, Vec2F, const Ref<Component>&) override { Lost += amount; }

protected:
    void UpdatePresentation() override {}
};

class ChargeTest : public ActorTest {
protected:
    ChargeTest() {
        GameObject& object = World::Get().Create("narwhal");
        object.Tag = tags::Agent;
        object.Add<RigidBody>();
        object.Add<CircleCollider>().Radius = 20;
        Beast = object.Add<Narwhal>();
        Beast->AiSteered = true;
        Beast->Mass = 1;
        Beast->AngularThrust = 1000;
        Beast->AngularDrag = 5;
        Beast->Drag = 1;
        Beast->MaxSpeed = 80;
        Beast->Charge = object.Add<ChargeAttackBehaviour>();
        Beast->Charge->Init(*Beast);

        Horn = object.Add<AgentWeapon>();
        Horn->Kind = WeaponKind::Charge;
        Horn->Damage = 25;
        Horn->WindUpSeconds = 1;
        Horn->Cooldown = 4;
        Horn->ChargeMaxSpeed = 300;
        Horn->ChargeAngularThrust = 1500;
        Horn->MissSelfDamage = 7;
    }

    Ref<Narwhal> Beast;
    Ref<AgentWeapon> Horn;
};

TEST_F(ChargeTest, TurnsWindsUpAndRunsItsTargetDown) {
    Boat& prey = MakeBoat({300, 0});
    Beast->Body->Velocity = {0, 70};
    Beast->Charge->Begin(Horn, prey.Object());
    Sail(0.1f);
    EXPECT_EQ(Beast->TurnInput, 1) << "clockwise, towards the prey";
    Sail(1);
    EXPECT_EQ(Beast->MaxSpeed, 80);
    Sail(0.7f);
    EXPECT_EQ(Beast->MaxSpeed, 300);
    Sail(2);
    EXPECT_EQ(prey.Wounds, std::vector<float>{25});
    EXPECT_EQ(Beast->Lost, 0);
    EXPECT_FALSE(Beast->Charge->IsActive());
    EXPECT_EQ(Beast->MaxSpeed, 80);
}

TEST_F(ChargeTest, AMissHurtsTheAttackerAndEndsTheWindUp) {
    Boat& prey = MakeBoat({0, 1000});
    Beast->Charge->Begin(Horn, prey.Object());
    Sail(0.5f);
    Boat& other = MakeBoat({0, -60}, "Driftwood");
    other.Body->Velocity = {0, 90};
    Sail(0.5f);
    EXPECT_EQ(Beast->Lost, 7);
    EXPECT_TRUE(other.Wounds.empty()) << "only actors are hurt";
    EXPECT_TRUE(Horn->Busy) << "it can't attack anew at once, while they still touch";
    Sail(2);
    EXPECT_EQ(Beast->MaxSpeed, 80);
    EXPECT_FALSE(Beast->Charge->IsActive());
}

TEST_F(ChargeTest, EndsWhenItsTimeIsOverOrItsTargetIsGone) {
    Boat& prey = MakeBoat({0, 5000});
    Beast->Charge->Begin(Horn, prey.Object());
    Sail(2);
    EXPECT_EQ(Beast->MaxSpeed, 300);
    Sail(1.2f);
    EXPECT_EQ(Beast->MaxSpeed, 80);

    Beast->Charge->Begin(Horn, prey.Object());
    World::Get().Destroy(prey.Object());
    Sail(0.1f);
    EXPECT_FALSE(Beast->Charge->IsActive());
}

}  // namespace
}  // namespace vaylorn
