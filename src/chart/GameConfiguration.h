#pragma once

#include "chart/IGameConfiguration.h"
#include "chart/RegionData.h"
#include "engine/assets/Assets.h"

namespace vaylorn {

/// The configuration as it lies in data/Configuration.
class GameConfiguration final : public Asset, public IGameConfiguration {
public:
    FIELDS(Asset, DataFolderName, StorageFolderName, IntroAsset, DataDownloadPrefix, Regions, GeneralFloatA,
           DebugMode, OptionValueRange, EntityIdA, EntityIdB, GeneralIntegerA, GeneralIntegerB,
           VesselStartPosition, RegistryStreamCount, RegistryPercent, FarDistance, ChartRevealRadius,
           BusyDuration, SurfaceReference, SurfaceReferenceA, SurfaceReferenceB, SurfaceReferenceC,
           GeneralFloatB, OutfittingFactorA, OutfittingFactorB, GeneralIntegerC, VesselFixedStepFactor,
           OutfittingFactorC, WrathStreamCount, OutfittingFactorD, OutfittingFactorE, OutfittingFactorF,
           OutfittingFactorG, GaugeCapacity, HudAnimatorThreshold, ChartFogCellSize, AgentTargetDistance,
           SectorSpawnValue, VesselFactorA, AimAngle, AgentRangeA, VesselScanDistance, PlacementAttemptLimit,
           OutfittingSlotValueA, OutfittingSlotValueB, OutfittingSlotValueC, OutfittingSlotValueD,
           AudioThreshold, CameraZoomBase, CameraZoomFactorA, CameraZoomFactorB, VesselRandomValue,
           VesselFactorC, VesselDistance, ZoneStreamCountA, ZoneStreamCountB, NavSampleRadius,
           SectorSpawnDistanceA, SectorSpawnDistanceB, SectorSpawnCountA, SectorSpawnCountB, MovementValueA,
           MovementValueB, WrathChainValueA, WrathChainValueB, WrathChainCount, WrathChainValueC,
           ProvocationRange, DamageEffectThresholdA, DamageEffectThresholdB, ChartDiscoveryRadius,
           OutfittingValueE, ChartZoomMin, ChartZoomMax, ChartLabelZoom, AmbientColorValueA,
           AmbientColorValueB, AmbientColorValueC, TurretRange, AgentNameValue, AmbientTimingA,
           AmbientMessageDelay, AmbientMessageValueA, AmbientMessageValueB, DockTerrorReduction,
           TutorialCharacterIdA, TutorialCharacterIdB, TutorialCharacterFractionA, TutorialCharacterFractionB,
           TutorialCharacterTextA, TutorialCharacterTextB, TutorialTriggerRange, TutorialRangeB,
           TutorialRangeC, StoryletListLimit, ProspectsValueA, ProspectsValueB, ProspectsCount, MusicVolume,
           GamepadScrollMargin, GamepadScrollSpeedA, GamepadScrollSpeedB, GamepadScrollCurve,
           DifficultyFactorALevels, DifficultyFactorBLevels, DifficultyFactorCLevels, DifficultyFactorDLevels,
           DifficultyFactorELevels, DifficultyFactorFLevels, ProvocationCooldown2, ProvocationCooldown3,
           ProvocationCooldown4)
};

}  // namespace vaylorn
