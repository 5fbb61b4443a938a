#pragma once

#include "chart/IGameConfiguration.h"
#include "chart/RegionData.h"
#include "engine/assets/Assets.h"

namespace vaylorn {

/// The configuration as it lies in data/Configuration.
class GameConfiguration final : public Asset, public IGameConfiguration {
public:
    FIELDS(Asset, DataFolderName, StorageFolderName, IntroAsset, DataDownloadPrefix, Regions, GeneralFloatA,
           DebugMode, MinimumResolution, DefaultContentGroupId, DefaultStoryContextId, GeneralIntegerA,
           GeneralIntegerB, VesselStartPosition, SpawnAttemptTicks, SpawnPercent, AgentDespawnDistance,
           ChartRevealRadius, ImpactCooldown, ImpactDamageMultiplier, ImpactDamageLight, ImpactDamageMedium,
           ImpactDamageHeavy, GeneralFloatB, SuppliesPerTick, SuppliesPerCrew, GeneralIntegerC,
           LateralThrustHeatRate, CoolingStepsPerSecond, WrathEvaluationInterval, OverheatDuration,
           OverheatHullCost, CoolingPeriod, CoolingHeatPoints, HeatCapacity, MeterAlarmThreshold,
           ChartFogCellSize, AgentEngageDistance, ScoutLaunchCost, DockDuration, DockAlignmentTolerance,
           WrathForgetDistance, CombatRange, SpawnAttempts, TerrorPeriodFalling, TerrorPeriodSlow,
           TerrorPeriodMedium, TerrorPeriodFast, TerrorMusicThreshold, CameraBaseSize, CameraZoomOutFactor,
           CameraOverdriveZoomFactor, BoundaryWarningDistance, BoundaryLeaveDistance, CameraRegionMargin,
           ZoneDamageTicks, ZoneEffectTicks, WaypointSearchRadius, ScoutRadiusNear, ScoutRadiusFar,
           ScoutCountFew, ScoutCountMany, EffectorBoostScale, EffectorSpeedScale, WrathRecruitRadius,
           WrathAllyRange, WrathChainAmount, WrathChainRadius, WrathThreshold, AgentDamagedFraction,
           AgentBadlyDamagedFraction, ChartDiscoveryRadius, SecondsPerFuel, ChartZoomMin, ChartZoomMax,
           ChartLabelZoom, PreviewFadeDuration, PreviewHoldDuration, AmbientColorValueC, AimFallbackMargin,
           KindCooldownSeconds, LabelDisplayTime, PopupHoldTime, PopupFadeTime, MessageOverlap,
           DockTerrorReduction, StartingPresetId, ProloguePresetId, PrologueFuelFraction,
           PrologueSuppliesFraction, PrologueShipText, ApproachPromptText, BoundaryRadius, ArrivalDistance,
           PopupAutoCloseDelay, MaxTakenProspects, BargainCount, ProspectCountFirstPool,
           ProspectCountSecondPool, MusicRequestCooldown, StickRange, GamepadScrollSpeed,
           GamepadScrollDeceleration, GamepadScrollCurve, EnemyHomingScaleLevels, DifficultyDivisorLevels,
           PlayerHomingScaleLevels, AimAssistForceLevels, AimAssistRangeLevels, AimAssistAngleLevels,
           ProvocationCooldown2, ProvocationCooldown3, ProvocationCooldown4)
};

}  // namespace vaylorn
