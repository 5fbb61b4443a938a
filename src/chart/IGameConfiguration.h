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

    /// Folder of the content list files and of the version and store files.
    std::string DataFolderName;
    /// Root folder of every FileStorage path.
    std::string StorageFolderName;
    /// Resource folder of the content text assets that the title scene loads in the background.
    std::string IntroAsset;
    /// Address prefix of store downloads.
    std::string DataDownloadPrefix;
    /// The regions; index = position in the character's chart list = chart tab.
    std::vector<Ref<RegionData>> Regions;
    /// Nothing reads it.
    float GeneralFloatA = 512;
    /// Agent debug labels, developer menu, all regions on the chart, fresh deal of all charts, content loaded
    /// in one blocking call.
    bool DebugMode = false;
    /// Smallest screen width and height offered.
    Vec2F MinimumResolution;
    /// Id of the default content group (CurrentGroup), the state "at sea".
    int32_t DefaultContentGroupId = 0;
    /// Id of the default story context (CurrentContext).
    int32_t DefaultStoryContextId = 0;
    /// Nothing reads it.
    int32_t GeneralIntegerA = 0;
    /// Nothing reads it.
    int32_t GeneralIntegerB = 0;
    /// Vessel position of a fresh start.
    Vec2F VesselStartPosition;
    /// Ticks per spawn attempt of a route spawner whose own interval is -1; must be at least 1.
    int32_t SpawnAttemptTicks = 0;
    /// Percentage over every spawner's own chance; 0 = nothing spawns.
    int32_t SpawnPercent = 0;
    /// Spawners place only beyond it; agents are removed beyond it in despawn passes; discoveries act only
    /// within it.
    int32_t AgentDespawnDistance = 0;
    /// Cells under 8 points at this distance from the vessel stay visible; keep it below 6400, or the central
    /// cell hides around the vessel.
    int32_t ChartRevealRadius = 0;
    /// Time during which further collisions are ignored.
    float ImpactCooldown = 0;
    /// Factor of all collision damage.
    int32_t ImpactDamageMultiplier = 0;
    /// Light collision damage.
    int32_t ImpactDamageLight = 0;
    /// Medium collision damage.
    int32_t ImpactDamageMedium = 0;
    /// Heavy collision damage.
    int32_t ImpactDamageHeavy = 0;
    /// Nothing reads it.
    float GeneralFloatB = 0;
    /// Base supplies consumed per tick.
    float SuppliesPerTick = 0;
    /// Supplies consumed per tick and unit of gauge B.
    float SuppliesPerCrew = 0;
    /// Nothing reads it.
    int32_t GeneralIntegerC = 0;
    /// Heat per second of a held lateral thruster.
    float LateralThrustHeatRate = 0;
    /// Cooling steps per second; the batch lasts 1000 / value ms: 0 divides by zero.
    float CoolingStepsPerSecond = 0;
    /// Ticks per presence evaluation of an agent; 1 at least.
    int32_t WrathEvaluationInterval = 0;
    /// Length of an overheat.
    float OverheatDuration = 0;
    /// Fraction of the hull maximum that more heat costs during an overheat.
    float OverheatHullCost = 0;
    /// Length of a cooling period; a divisor.
    float CoolingPeriod = 0;
    /// Heat points removed per cooling period.
    float CoolingHeatPoints = 0;
    /// Maximum heat; overheat at it; also the side panel's threshold. Tutorials take 100 as full: leave it.
    int32_t HeatCapacity = 100;
    /// Heat level above which the HUD meter's alarm plays.
    int32_t MeterAlarmThreshold = 70;
    /// World units per fog cell; a divisor.
    int32_t ChartFogCellSize = 0;
    /// Within it an agent that targets the player counts as engaged.
    float AgentEngageDistance = 0;
    /// Supplies that a scout launch needs and costs.
    float ScoutLaunchCost = 0.2f;
    /// Length of the docking tween.
    float DockDuration = 3;
    /// Degrees off the dock's axis that still count as aligned.
    int32_t DockAlignmentTolerance = 45;
    /// Beyond it agents forget the player and sleep; lapsed route groups are removed only beyond it; IK
    /// updates stop beyond it.
    float WrathForgetDistance = 4000;
    /// A targeting agent within it puts the vessel in combat.
    float CombatRange = 2000;
    /// Placement attempts per spawned entry.
    int32_t SpawnAttempts = 5;
    /// Seconds per terror point in band -1 (falling); a divisor.
    float TerrorPeriodFalling = 0;
    /// The same, band 1.
    float TerrorPeriodSlow = 0;
    /// The same, band 2.
    float TerrorPeriodMedium = 0;
    /// The same, band 3.
    float TerrorPeriodFast = 0;
    /// Terror level (0 to 100) from which the level music plays.
    float TerrorMusicThreshold = 0;
    /// Orthographic size at zoom 0; a divisor.
    float CameraBaseSize = 490;
    /// Extra fraction at zoom 1.
    float CameraZoomOutFactor = 0.2f;
    /// Extra fraction at zoom 2 (Overdrive).
    float CameraOverdriveZoomFactor = 0.35f;
    /// Distance beyond the region radius at which the warning shows.
    float BoundaryWarningDistance = 100;
    /// Distance beyond the region radius at which the leave event opens.
    float BoundaryLeaveDistance = 200;
    /// Margin beyond the region radius for the camera; 0 works.
    float CameraRegionMargin = 0;
    /// Ticks per damage step of a zone effect area.
    int32_t ZoneDamageTicks = 1;
    /// Ticks per periodic effect of a zone effect area.
    int32_t ZoneEffectTicks = 1;
    /// Radius of the waypoint search around start and end.
    int32_t WaypointSearchRadius = 350;
    /// Search radius of a scout whose radius choice is 1.
    float ScoutRadiusNear = 5000;
    /// Search radius of any other scout.
    float ScoutRadiusFar = 10000;
    /// Objects wanted when the count choice is 1.
    int32_t ScoutCountFew = 1;
    /// Objects wanted otherwise.
    int32_t ScoutCountMany = 3;
    /// Extra factor of a positive effector contribution to the speed limit.
    float EffectorBoostScale = 2.5f;
    /// Scale of every effector contribution.
    float EffectorSpeedScale = 0.004f;
    /// Pack members within it become allies.
    float WrathRecruitRadius = 0;
    /// Allies farther away are dropped.
    float WrathAllyRange = 0;
    /// Provocation that allies gain against a killer.
    int32_t WrathChainAmount = 0;
    /// Allies within it gain that provocation.
    float WrathChainRadius = 0;
    /// Provocation count from which an agent attacks; a divisor; no distance.
    float WrathThreshold = 20;
    /// Health fraction below which the damage stage is 1.
    float AgentDamagedFraction = 0;
    /// Health fraction below which the damage stage is 2.
    float AgentBadlyDamagedFraction = 0;
    /// Radius of the vessel's discovery trigger.
    float ChartDiscoveryRadius = 550;
    /// Seconds per barrel of fuel, before the character's fuel-rate factor.
    float SecondsPerFuel = 30;
    /// Lower zoom limit.
    float ChartZoomMin = 1;
    /// Upper limit and start zoom of every framing; a divisor.
    float ChartZoomMax = 10;
    /// Marker labels fade in below it.
    float ChartLabelZoom = 4;
    /// Fade time of the chart picture between two regions.
    float PreviewFadeDuration = 0.5f;
    /// Hold time between the two fades.
    float PreviewHoldDuration = 1;
    /// Nothing reads it.
    float AmbientColorValueC = 1;
    /// Margin of the turret's fallback aim.
    float AimFallbackMargin = 50;
    /// Seconds until a name kind can be used again.
    float KindCooldownSeconds = 120;
    /// Time for which a world label or approach prompt stays.
    float LabelDisplayTime = 16;
    /// Full-show time of a message popup between its fades.
    float PopupHoldTime = 15;
    /// Fade-in and fade-out time of a message popup; 0 leaves the text invisible.
    float PopupFadeTime = 2;
    /// Overlap of successive queued messages.
    float MessageOverlap = 2;
    /// Terror removed on the first approach to a dock.
    int32_t DockTerrorReduction = 20;
    /// Id of the template of an ordinary new character, no tutorial.
    int32_t StartingPresetId = 8596;
    /// Id of the template of a prologue (tutorial) start.
    int32_t ProloguePresetId = 9563;
    /// First fractional accumulator of a prologue start.
    float PrologueFuelFraction = 0.9f;
    /// Second accumulator.
    float PrologueSuppliesFraction = 0.6f;
    /// Ship name of a prologue start (nested record of quality 131240).
    std::string PrologueShipText;
    /// Label of the approach prompt.
    std::string ApproachPromptText;
    /// Distance from a RadiusTrigger beyond which event 305676 opens; 0 opens it at once.
    float BoundaryRadius = 0;
    /// Distance from the region centre at which world entry places the vessel.
    float ArrivalDistance = 0;
    /// Idle time before an open popup closes in mouse mode; 0 closes it at once.
    float PopupAutoCloseDelay = 0;
    /// Most prospects taken at once; number of prospect slots of the outfitting screen.
    int32_t MaxTakenProspects = 0;
    /// Bargains drawn per location.
    int32_t BargainCount = 0;
    /// Prospects kept per location, first pool.
    int32_t ProspectCountFirstPool = 0;
    /// Prospects kept per location, second pool, and most special prospects taken at once.
    int32_t ProspectCountSecondPool = 0;
    /// Seconds before the next music request is honoured; no volume.
    float MusicRequestCooldown = 0;
    /// Stick dead zone (x) and full-deflection threshold (y).
    Vec2F StickRange = {0.2f, 0.8f};
    /// Stick scrolling speed.
    float GamepadScrollSpeed = 100;
    /// Run-down rate of stick scrolling.
    float GamepadScrollDeceleration = 10;
    /// Response curve of stick scrolling.
    Curve GamepadScrollCurve = Curve::Linear();

    // One number for each difficulty, the standard one first.

    /// Enemy shots: factor of homing force, search angle and speed.
    std::vector<float> EnemyHomingScaleLevels;
    /// Divisor of what supplies and fuel are used up.
    std::vector<float> DifficultyDivisorLevels;
    /// The player's shots: factor of the homing force.
    std::vector<float> PlayerHomingScaleLevels;
    /// Homing force, search range and search angle given to a player's shot that has none.
    std::vector<float> AimAssistForceLevels;
    std::vector<float> AimAssistRangeLevels;
    std::vector<float> AimAssistAngleLevels;

    float EnemyHomingScale(int32_t difficulty) const { return LevelOf(EnemyHomingScaleLevels, difficulty); }
    float DifficultyDivisor(int32_t difficulty) const { return LevelOf(DifficultyDivisorLevels, difficulty); }
    float PlayerHomingScale(int32_t difficulty) const { return LevelOf(PlayerHomingScaleLevels, difficulty); }
    float AimAssistForce(int32_t difficulty) const { return LevelOf(AimAssistForceLevels, difficulty); }
    float AimAssistRange(int32_t difficulty) const { return LevelOf(AimAssistRangeLevels, difficulty); }
    float AimAssistAngle(int32_t difficulty) const { return LevelOf(AimAssistAngleLevels, difficulty); }

    /// Seconds between provocations of kind 2, 3 or 4 on one agent.
    float ProvocationCooldown2 = 10;
    float ProvocationCooldown3 = 10;
    float ProvocationCooldown4 = 10;
    /// -1 for the kinds that have none.
    float GetProvocationCooldown(int32_t kind) const;

private:
    /// Throws `IndexOutOfRange` for a difficulty that the configuration leaves out.
    static float LevelOf(const std::vector<float>& levels, int32_t difficulty);
};

}  // namespace vaylorn
