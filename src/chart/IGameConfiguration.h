#pragma once

#include <string>
#include <vector>

#include "engine/base/Tracked.h"
#include "engine/base/Values.h"

namespace vaylorn {

class RegionData;

/// The tuning values of the game; nobody writes them while it runs, but for `DebugMode`. Distances are world
/// units, times seconds; one tick is one second of game time.
class IGameConfiguration {
public:
    virtual ~IGameConfiguration() = default;

    // Files

    /// Folder of the content lists.
    std::string DataFolderName;
    /// Root folder of every `FileStorage` path.
    std::string StorageFolderName;

    // Developers

    /// Agent debug labels, developer menu, a fresh deal of the charts that nobody sees either, and the
    /// content lists from `DataDownloadPrefix`.
    bool DebugMode = false;
    /// Address prefix of store downloads.
    std::string DataDownloadPrefix;

    // Regions

    /// Index = position in the character's chart list = chart tab.
    std::vector<Ref<RegionData>> Regions;
    /// The state "at sea".
    int32_t DefaultContentGroupId = 0;
    int32_t DefaultStoryContextId = 0;
    /// Where a fresh start places the vessel.
    Vec2F VesselStartPosition;
    /// Distance from the region centre at which world entry places the vessel.
    float ArrivalDistance = 0;
    /// Distance beyond the region radius at which the warning shows.
    float BoundaryWarningDistance = 100;
    /// Distance beyond the region radius at which the leave event opens.
    float BoundaryLeaveDistance = 200;

    // Supplies

    float SuppliesPerTick = 0;
    /// On top of that, for each tick and head.
    float SuppliesPerCrew = 0;
    /// For each barrel, before the character's fuel-rate factor.
    float SecondsPerFuel = 30;

    // Heat

    /// Overheat at it; also the side panel's threshold. Tutorials take 100 as full: leave it.
    int32_t HeatCapacity = 100;
    /// Heat above which the meter's alarm plays.
    int32_t MeterAlarmThreshold = 70;
    /// Heat per second of a held lateral thruster.
    float LateralThrustHeatRate = 0;
    /// A divisor.
    float CoolingPeriod = 0;
    /// Heat points removed per cooling period.
    float CoolingHeatPoints = 0;
    /// The batch lasts 1000 / value ms: 0 divides by zero.
    float CoolingStepsPerSecond = 0;
    float OverheatDuration = 0;
    /// Fraction of the hull maximum that more heat costs during an overheat.
    float OverheatHullCost = 0;

    // Dread

    /// Seconds per terror point in band -1 (falling); a divisor, as are those of bands 1 to 3.
    float TerrorPeriodFalling = 0;
    float TerrorPeriodSlow = 0;
    float TerrorPeriodMedium = 0;
    float TerrorPeriodFast = 0;
    /// Terror removed on the first approach to a dock.
    int32_t DockTerrorReduction = 20;

    // Docking

    /// Length of the docking tween.
    float DockDuration = 3;
    /// Degrees off the dock's axis that still count as aligned.
    int32_t DockAlignmentTolerance = 45;

    // Collisions

    /// Time during which further collisions are ignored.
    float ImpactCooldown = 0;
    int32_t ImpactDamageMultiplier = 0;
    int32_t ImpactDamageLight = 0;
    int32_t ImpactDamageMedium = 0;
    int32_t ImpactDamageHeavy = 0;

    // Scouts

    /// Supplies that a launch needs and costs.
    float ScoutLaunchCost = 0.2f;
    /// Search radius of a scout whose radius choice is 1.
    float ScoutRadiusNear = 5000;
    /// Search radius of any other scout.
    float ScoutRadiusFar = 10000;
    /// Objects wanted when the count choice is 1.
    int32_t ScoutCountFew = 1;
    /// Objects wanted otherwise.
    int32_t ScoutCountMany = 3;

    // Spawning

    /// Percentage over every spawner's own chance; 0 = nothing spawns.
    int32_t SpawnPercent = 0;
    /// Ticks per spawn attempt of a route spawner whose own interval is -1; must be at least 1.
    int32_t SpawnAttemptTicks = 0;
    /// Placement attempts per spawned entry.
    int32_t SpawnAttempts = 5;
    /// Spawners place only beyond it; agents are removed beyond it in despawn passes; discoveries act only
    /// within it.
    int32_t AgentDespawnDistance = 0;

    // Agents

    /// Within it an agent that targets the player counts as engaged.
    float AgentEngageDistance = 0;
    /// A targeting agent within it puts the vessel in combat.
    float CombatRange = 2000;
    /// Health fraction below which the damage stage is 1.
    float AgentDamagedFraction = 0;
    /// Health fraction below which the damage stage is 2.
    float AgentBadlyDamagedFraction = 0;
    /// Radius of the waypoint search around start and end.
    int32_t WaypointSearchRadius = 350;
    /// Scale of every effector contribution to the speed limit.
    float EffectorSpeedScale = 0.004f;
    /// Extra factor of a positive one.
    float EffectorBoostScale = 2.5f;
    /// Margin of the turret's fallback aim.
    float AimFallbackMargin = 50;
    /// Seconds until a name kind can be used again.
    float KindCooldownSeconds = 120;

    // Wrath

    /// Ticks per presence evaluation of an agent; 1 at least.
    int32_t WrathEvaluationInterval = 0;
    /// Provocation count from which an agent attacks; a divisor.
    float WrathThreshold = 20;
    /// Beyond it agents forget the player and sleep; lapsed route groups are removed only beyond it; IK
    /// updates stop beyond it.
    float WrathForgetDistance = 4000;
    /// Pack members within it become allies.
    float WrathRecruitRadius = 0;
    /// Allies farther away are dropped.
    float WrathAllyRange = 0;
    /// Provocation that allies gain against a killer.
    int32_t WrathChainAmount = 0;
    /// Allies within it gain that provocation.
    float WrathChainRadius = 0;
    /// Seconds until an agent can be provoked again by being met, by contact, and by a collision.
    float ContactFromCooldown = 10;
    float ContactCooldown = 10;
    float CollisionCooldown = 10;

    // Zones

    /// Ticks per damage step of a zone effect area.
    int32_t ZoneDamageTicks = 1;
    /// Ticks per periodic effect of a zone effect area.
    int32_t ZoneEffectTicks = 1;

    // Chart

    /// World units per fog cell; a divisor.
    int32_t ChartFogCellSize = 0;
    /// Cells under 8 points at this distance from the vessel stay visible; keep it below 6400, or the central
    /// cell hides around the vessel.
    int32_t ChartRevealRadius = 0;
    /// Radius of the vessel's discovery trigger.
    float ChartDiscoveryRadius = 550;
    float ChartZoomMin = 1;
    /// Also the start zoom of every framing; a divisor.
    float ChartZoomMax = 10;
    /// Marker labels fade in below it.
    float ChartLabelZoom = 4;
    /// Fade time of the chart picture between two regions.
    float PreviewFadeDuration = 0.5f;
    /// Hold time between the two fades.
    float PreviewHoldDuration = 1;

    // Camera

    /// Orthographic size at zoom 0; a divisor.
    float CameraBaseSize = 490;
    /// Extra fraction at zoom 1.
    float CameraZoomOutFactor = 0.2f;
    /// Extra fraction at zoom 2 (Overdrive).
    float CameraOverdriveZoomFactor = 0.35f;
    /// Margin beyond the region radius for the camera; 0 works.
    float CameraRegionMargin = 0;

    // Messages

    /// Time for which a world label or approach prompt stays.
    float LabelDisplayTime = 16;
    /// Label of the approach prompt.
    std::string ApproachPromptText;
    /// Full-show time of a message popup between its fades.
    float PopupHoldTime = 15;
    /// Fade-in and fade-out time of a message popup; 0 leaves the text invisible.
    float PopupFadeTime = 2;
    /// Overlap of successive queued messages.
    float MessageOverlap = 2;

    // Captains

    /// Id of the template of an ordinary new character, no tutorial.
    int32_t StartingPresetId = 8596;
    /// Id of the template of a prologue (tutorial) start.
    int32_t ProloguePresetId = 9563;
    /// Ship name of a prologue start (nested record of quality 131240).
    std::string PrologueShipText;
    /// First fractional accumulator of a prologue start.
    float PrologueFuelFraction = 0.9f;
    /// Second accumulator.
    float PrologueSuppliesFraction = 0.6f;
    /// Distance from a RadiusTrigger beyond which `FixedStorylets::Boundary` opens; 0 opens it at once.
    float BoundaryRadius = 0;

    // Trade

    /// Bargains drawn per location.
    int32_t BargainCount = 0;
    /// Prospects kept per location, first pool.
    int32_t ProspectCountFirstPool = 0;
    /// Prospects kept per location, second pool, and most special prospects taken at once.
    int32_t ProspectCountSecondPool = 0;
    /// Most prospects taken at once; number of prospect slots of the outfitting screen.
    int32_t MaxTakenProspects = 0;

    // Difficulty: one number for each, the standard one first

    /// Divisor of what supplies and fuel are used up.
    std::vector<float> DifficultyDivisorLevels;
    /// Enemy shots: factor of homing force, search angle and speed.
    std::vector<float> EnemyHomingScaleLevels;
    /// The player's shots: factor of the homing force.
    std::vector<float> PlayerHomingScaleLevels;
    /// Homing force, search range and search angle given to a player's shot that has none.
    std::vector<float> AimAssistForceLevels;
    std::vector<float> AimAssistRangeLevels;
    std::vector<float> AimAssistAngleLevels;

    // Music

    /// Terror level (0 to 100) from which the level music plays.
    float TerrorMusicThreshold = 0;
    /// Seconds before the next music request is honoured.
    float MusicRequestCooldown = 0;

    // Interface

    /// Smallest screen width and height offered.
    Vec2F MinimumResolution;
    /// Idle time before an open popup closes in mouse mode; 0 closes it at once.
    float PopupAutoCloseDelay = 0;
    /// Stick dead zone (x) and full-deflection threshold (y).
    Vec2F StickRange = {0.2f, 0.8f};
    float GamepadScrollSpeed = 100;
    float GamepadScrollDeceleration = 10;
    Curve GamepadScrollCurve = Curve::Linear();

    // Nothing reads these

    std::string IntroAsset;
    float AmbientColorValueC = 1;
    float GeneralFloatA = 512;
    float GeneralFloatB = 0;
    int32_t GeneralIntegerA = 0;
    int32_t GeneralIntegerB = 0;
    int32_t GeneralIntegerC = 0;

    float EnemyHomingScale(int32_t difficulty) const { return LevelOf(EnemyHomingScaleLevels, difficulty); }
    float DifficultyDivisor(int32_t difficulty) const { return LevelOf(DifficultyDivisorLevels, difficulty); }
    float PlayerHomingScale(int32_t difficulty) const { return LevelOf(PlayerHomingScaleLevels, difficulty); }
    float AimAssistForce(int32_t difficulty) const { return LevelOf(AimAssistForceLevels, difficulty); }
    float AimAssistRange(int32_t difficulty) const { return LevelOf(AimAssistRangeLevels, difficulty); }
    float AimAssistAngle(int32_t difficulty) const { return LevelOf(AimAssistAngleLevels, difficulty); }
    /// -1 for the kinds that have none.
    float GetProvocationCooldown(int32_t kind) const;

private:
    /// Throws `IndexOutOfRange` for a difficulty that the configuration leaves out.
    static float LevelOf(const std::vector<float>& levels, int32_t difficulty);
};

}  // namespace vaylorn
