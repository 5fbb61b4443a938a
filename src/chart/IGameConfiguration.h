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
    Vec2F OptionValueRange;
    /// Id of the default content group (CurrentGroup), the state "at sea".
    int32_t EntityIdA = 0;
    /// Id of the default story context (CurrentContext).
    int32_t EntityIdB = 0;
    /// Nothing reads it.
    int32_t GeneralIntegerA = 0;
    /// Nothing reads it.
    int32_t GeneralIntegerB = 0;
    /// Vessel position of a fresh start.
    Vec2F VesselStartPosition;
    /// Ticks per spawn attempt of a route spawner whose own interval is -1; must be at least 1.
    int32_t RegistryStreamCount = 0;
    /// Percentage over every spawner's own chance; 0 = nothing spawns.
    int32_t RegistryPercent = 0;
    /// Spawners place only beyond it; agents are removed beyond it in despawn passes; discoveries act only
    /// within it.
    int32_t FarDistance = 0;
    /// Cells under 8 points at this distance from the vessel stay visible; keep it below 6400, or the central
    /// cell hides around the vessel.
    int32_t ChartRevealRadius = 0;
    /// Time during which further collisions are ignored.
    float BusyDuration = 0;
    /// Factor of all collision damage.
    int32_t SurfaceReference = 0;
    /// Light collision damage.
    int32_t SurfaceReferenceA = 0;
    /// Medium collision damage.
    int32_t SurfaceReferenceB = 0;
    /// Heavy collision damage.
    int32_t SurfaceReferenceC = 0;
    /// Nothing reads it.
    float GeneralFloatB = 0;
    /// Base supplies consumed per tick.
    float OutfittingFactorA = 0;
    /// Supplies consumed per tick and unit of gauge B.
    float OutfittingFactorB = 0;
    /// Nothing reads it.
    int32_t GeneralIntegerC = 0;
    /// Heat per second of a held lateral thruster.
    float VesselFixedStepFactor = 0;
    /// Cooling steps per second; the batch lasts 1000 / value ms: 0 divides by zero.
    float OutfittingFactorC = 0;
    /// Ticks per presence evaluation of an agent; 1 at least.
    int32_t WrathStreamCount = 0;
    /// Length of an overheat.
    float OutfittingFactorD = 0;
    /// Fraction of the hull maximum that more heat costs during an overheat.
    float OutfittingFactorE = 0;
    /// Length of a cooling period; a divisor.
    float OutfittingFactorF = 0;
    /// Heat points removed per cooling period.
    float OutfittingFactorG = 0;
    /// Maximum heat; overheat at it; also the side panel's threshold. Tutorials take 100 as full: leave it.
    int32_t GaugeCapacity = 100;
    /// Heat level above which the HUD meter's alarm plays.
    int32_t HudAnimatorThreshold = 70;
    /// World units per fog cell; a divisor.
    int32_t ChartFogCellSize = 0;
    /// Within it an agent that targets the player counts as engaged.
    float AgentTargetDistance = 0;
    /// Supplies that a scout launch needs and costs.
    float SectorSpawnValue = 0.2f;
    /// Length of the docking tween.
    float VesselFactorA = 3;
    /// Degrees off the dock's axis that still count as aligned.
    int32_t AimAngle = 45;
    /// Beyond it agents forget the player and sleep; lapsed route groups are removed only beyond it; IK
    /// updates stop beyond it.
    float AgentRangeA = 4000;
    /// A targeting agent within it puts the vessel in combat.
    float VesselScanDistance = 2000;
    /// Placement attempts per spawned entry.
    int32_t PlacementAttemptLimit = 5;
    /// Seconds per terror point in band -1 (falling); a divisor.
    float OutfittingSlotValueA = 0;
    /// The same, band 1.
    float OutfittingSlotValueB = 0;
    /// The same, band 2.
    float OutfittingSlotValueC = 0;
    /// The same, band 3.
    float OutfittingSlotValueD = 0;
    /// Terror level (0 to 100) from which the level music plays.
    float AudioThreshold = 0;
    /// Orthographic size at zoom 0; a divisor.
    float CameraZoomBase = 490;
    /// Extra fraction at zoom 1.
    float CameraZoomFactorA = 0.2f;
    /// Extra fraction at zoom 2 (Overdrive).
    float CameraZoomFactorB = 0.35f;
    /// Distance beyond the region radius at which the warning shows.
    float VesselRandomValue = 100;
    /// Distance beyond the region radius at which the leave event opens.
    float VesselFactorC = 200;
    /// Margin beyond the region radius for the camera; 0 works.
    float VesselDistance = 0;
    /// Ticks per damage step of a zone effect area.
    int32_t ZoneStreamCountA = 1;
    /// Ticks per periodic effect of a zone effect area.
    int32_t ZoneStreamCountB = 1;
    /// Radius of the waypoint search around start and end.
    int32_t NavSampleRadius = 350;
    /// Search radius of a scout whose radius choice is 1.
    float SectorSpawnDistanceA = 5000;
    /// Search radius of any other scout.
    float SectorSpawnDistanceB = 10000;
    /// Objects wanted when the count choice is 1.
    int32_t SectorSpawnCountA = 1;
    /// Objects wanted otherwise.
    int32_t SectorSpawnCountB = 3;
    /// Extra factor of a positive effector contribution to the speed limit.
    float MovementValueA = 2.5f;
    /// Scale of every effector contribution.
    float MovementValueB = 0.004f;
    /// Pack members within it become allies.
    float WrathChainValueA = 0;
    /// Allies farther away are dropped.
    float WrathChainValueB = 0;
    /// Provocation that allies gain against a killer.
    int32_t WrathChainCount = 0;
    /// Allies within it gain that provocation.
    float WrathChainValueC = 0;
    /// Provocation count from which an agent attacks; a divisor; no distance.
    float ProvocationRange = 20;
    /// Health fraction below which the damage stage is 1.
    float DamageEffectThresholdA = 0;
    /// Health fraction below which the damage stage is 2.
    float DamageEffectThresholdB = 0;
    /// Radius of the vessel's discovery trigger.
    float ChartDiscoveryRadius = 550;
    /// Seconds per barrel of fuel, before the character's fuel-rate factor.
    float OutfittingValueE = 30;
    /// Lower zoom limit.
    float ChartZoomMin = 1;
    /// Upper limit and start zoom of every framing; a divisor.
    float ChartZoomMax = 10;
    /// Marker labels fade in below it.
    float ChartLabelZoom = 4;
    /// Fade time of the chart picture between two regions.
    float AmbientColorValueA = 0.5f;
    /// Hold time between the two fades.
    float AmbientColorValueB = 1;
    /// Nothing reads it.
    float AmbientColorValueC = 1;
    /// Margin of the turret's fallback aim.
    float TurretRange = 50;
    /// Seconds until a name kind can be used again.
    float AgentNameValue = 120;
    /// Time for which a world label or approach prompt stays.
    float AmbientTimingA = 16;
    /// Full-show time of a message popup between its fades.
    float AmbientMessageDelay = 15;
    /// Fade-in and fade-out time of a message popup; 0 leaves the text invisible.
    float AmbientMessageValueA = 2;
    /// Overlap of successive queued messages.
    float AmbientMessageValueB = 2;
    /// Terror removed on the first approach to a dock.
    int32_t DockTerrorReduction = 20;
    /// Id of the template of an ordinary new character, no tutorial.
    int32_t TutorialCharacterIdA = 8596;
    /// Id of the template of a prologue (tutorial) start.
    int32_t TutorialCharacterIdB = 9563;
    /// First fractional accumulator of a prologue start.
    float TutorialCharacterFractionA = 0.9f;
    /// Second accumulator.
    float TutorialCharacterFractionB = 0.6f;
    /// Ship name of a prologue start (nested record of quality 131240).
    std::string TutorialCharacterTextA;
    /// Label of the approach prompt.
    std::string TutorialCharacterTextB;
    /// Distance from a RadiusTrigger beyond which event 305676 opens; 0 opens it at once.
    float TutorialTriggerRange = 0;
    /// Distance from the region centre at which world entry places the vessel.
    float TutorialRangeB = 0;
    /// Idle time before an open popup closes in mouse mode; 0 closes it at once.
    float TutorialRangeC = 0;
    /// Most prospects taken at once; number of prospect slots of the outfitting screen.
    int32_t StoryletListLimit = 0;
    /// Bargains drawn per location.
    int32_t ProspectsValueA = 0;
    /// Prospects kept per location, first pool.
    int32_t ProspectsValueB = 0;
    /// Prospects kept per location, second pool, and most special prospects taken at once.
    int32_t ProspectsCount = 0;
    /// Seconds before the next music request is honoured; no volume.
    float MusicVolume = 0;
    /// Stick dead zone (x) and full-deflection threshold (y).
    Vec2F GamepadScrollMargin = {0.2f, 0.8f};
    /// Stick scrolling speed.
    float GamepadScrollSpeedA = 100;
    /// Run-down rate of stick scrolling.
    float GamepadScrollSpeedB = 10;
    /// Response curve of stick scrolling.
    Curve GamepadScrollCurve = Curve::Linear();

    // One number for each difficulty, the standard one first.

    /// Enemy shots: factor of homing force, search angle and speed.
    std::vector<float> DifficultyFactorALevels;
    /// Divisor of what supplies and fuel are used up.
    std::vector<float> DifficultyFactorBLevels;
    /// The player's shots: factor of the homing force.
    std::vector<float> DifficultyFactorCLevels;
    /// Homing force, search range and search angle given to a player's shot that has none.
    std::vector<float> DifficultyFactorDLevels;
    std::vector<float> DifficultyFactorELevels;
    std::vector<float> DifficultyFactorFLevels;

    float DifficultyFactorA(int32_t difficulty) const { return LevelOf(DifficultyFactorALevels, difficulty); }
    float DifficultyFactorB(int32_t difficulty) const { return LevelOf(DifficultyFactorBLevels, difficulty); }
    float DifficultyFactorC(int32_t difficulty) const { return LevelOf(DifficultyFactorCLevels, difficulty); }
    float DifficultyFactorD(int32_t difficulty) const { return LevelOf(DifficultyFactorDLevels, difficulty); }
    float DifficultyFactorE(int32_t difficulty) const { return LevelOf(DifficultyFactorELevels, difficulty); }
    float DifficultyFactorF(int32_t difficulty) const { return LevelOf(DifficultyFactorFLevels, difficulty); }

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
