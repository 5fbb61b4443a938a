#pragma once

#include "chart/IGameConfiguration.h"
#include "chart/RegionData.h"
#include "engine/assets/Assets.h"

namespace vaylorn {

/// The configuration as it lies in data/Configuration.
class GameConfiguration final : public Asset, public IGameConfiguration {
public:
    FIELDS(Asset, DataFolderName, StorageFolderName, DebugMode, DataDownloadPrefix, Regions,
           DefaultContentGroupId, DefaultStoryContextId, VesselStartPosition, ArrivalDistance,
           BoundaryWarningDistance, BoundaryLeaveDistance, SuppliesPerTick, SuppliesPerCrew, SecondsPerFuel,
           HeatCapacity, MeterAlarmThreshold, LateralThrustHeatRate, CoolingPeriod, CoolingHeatPoints,
           CoolingStepsPerSecond, OverheatDuration, OverheatHullCost, TerrorPeriodFalling, TerrorPeriodSlow,
           TerrorPeriodMedium, TerrorPeriodFast, DockTerrorReduction, DockDuration, DockAlignmentTolerance,
           ImpactCooldown, ImpactDamageMultiplier, ImpactDamageLight, ImpactDamageMedium, ImpactDamageHeavy,
           ScoutLaunchCost, ScoutRadiusNear, ScoutRadiusFar, ScoutCountFew, ScoutCountMany, SpawnPercent,
           SpawnAttemptTicks, SpawnAttempts, AgentDespawnDistance, AgentEngageDistance, CombatRange,
           AgentDamagedFraction, AgentBadlyDamagedFraction, WaypointSearchRadius, EffectorSpeedScale,
           EffectorBoostScale, AimFallbackMargin, KindCooldownSeconds, WrathEvaluationInterval,
           WrathThreshold, WrathForgetDistance, WrathRecruitRadius, WrathAllyRange, WrathChainAmount,
           WrathChainRadius, ContactFromCooldown, ContactCooldown, CollisionCooldown, ZoneDamageTicks,
           ZoneEffectTicks, ChartFogCellSize, ChartRevealRadius, ChartDiscoveryRadius, ChartZoomMin,
           ChartZoomMax, ChartLabelZoom, PreviewFadeDuration, PreviewHoldDuration, CameraBaseSize,
           CameraZoomOutFactor, CameraOverdriveZoomFactor, CameraRegionMargin, LabelDisplayTime,
           ApproachPromptText, PopupHoldTime, PopupFadeTime, MessageOverlap, StartingPresetId,
           ProloguePresetId, PrologueShipText, PrologueFuelFraction, PrologueSuppliesFraction, BoundaryRadius,
           BargainCount, ProspectCountFirstPool, ProspectCountSecondPool, MaxTakenProspects,
           DifficultyDivisorLevels, EnemyHomingScaleLevels, PlayerHomingScaleLevels, AimAssistForceLevels,
           AimAssistRangeLevels, AimAssistAngleLevels, TerrorMusicThreshold, MusicRequestCooldown,
           MinimumResolution, PopupAutoCloseDelay, StickRange, GamepadScrollSpeed, GamepadScrollDeceleration,
           GamepadScrollCurve, IntroAsset, AmbientColorValueC, GeneralFloatA, GeneralFloatB, GeneralIntegerA,
           GeneralIntegerB, GeneralIntegerC)
};

}  // namespace vaylorn
