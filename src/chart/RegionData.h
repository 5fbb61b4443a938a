#pragma once

#include "chart/TagAssets.h"
#include "engine/assets/Texture.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Scratch.h"

namespace vaylorn {

enum class ChartMarkerKind { Label, Port, Discovery, Other };
ENUM_NAMES(ChartMarkerKind, Label, Port, Discovery, Other)

/// The state codes of marks that mean more than an icon.
namespace MarkState {

/// The icon of what has been heard of but not seen.
constexpr int32_t Unknown = 0;
constexpr int32_t Port = 1;
/// Where a vessel that leaves a dock reappears.
constexpr int32_t Roads = 8;
constexpr int32_t NeverShown = 9;
constexpr int32_t PortVariant = 10;
/// The same as `Unknown`, in waters where hearsay counts for nothing.
constexpr int32_t Rumoured = 11;
constexpr int32_t NoIcon = 12;

}  // namespace MarkState

/// What the chart shows of one object in a cell's scene.
struct ChartMarker : Described {
    FIELDS(Described, Name, Target, LabelText, LabelStyle, Kind, Position, EntityId, ContentId, PortFlag,
           Description, Caption, StateCode)

    std::string Name;
    /// The key of the place that the object stands for; what markers are compared by.
    std::string Target;
    std::string LabelText;
    int32_t LabelStyle = 0;
    ChartMarkerKind Kind = ChartMarkerKind::Label;
    /// From the root of the scene.
    Vec2F Position;
    /// Of a port: its story context, 0 for none, and its content.
    int32_t EntityId = 0;
    int32_t ContentId = 0;
    /// Whoever comes to these waters by no gate of theirs arrives here.
    bool PortFlag = false;
    std::string Description;
    std::string Caption;
    /// Chooses its icon; see `MarkState`.
    int32_t StateCode = 0;
};

/// A named area of a cell's scene with the markers in it.
struct ChartAreaRecord : Described {
    FIELDS(Described, AreaName, Markers)
    std::vector<Ref<ZoneTag>> AreaName;
    std::vector<ChartMarker> Markers;
};

/// A stretch of coast as the chart draws it.
struct ChartInset : Described {
    FIELDS(Described, Part, Area)
    /// Of the chart texture, in pixels.
    RectF Part;
    /// What it shows, from the root of the scene.
    RectF Area;
};

/// The content of one cell of a region's chart: a scene, and what the chart knows of it.
class SceneData final : public Asset {
public:
    FIELDS(Asset, Key, SceneName, MusicTrack, HasAmbientColor, AmbientColor, HasAmbientHdrColor,
           AmbientHdrColor, CellMessages, ChartMarkers, Areas, Kind, RingIndex, ChartTexture, ChartInsets)

    std::string Key;
    std::string SceneName;
    Ref<AudioClip> MusicTrack;
    bool HasAmbientColor = false;
    Colour AmbientColor;
    bool HasAmbientHdrColor = false;
    Colour AmbientHdrColor;
    /// One of them is shown when the vessel comes here.
    std::vector<std::string> CellMessages;
    std::vector<ChartMarker> ChartMarkers;
    std::vector<ChartAreaRecord> Areas;
    /// The kind of chart that the scene fits into, and its ring there.
    int32_t Kind = 0;
    int32_t RingIndex = 0;
    /// Without insets it shows the whole cell, down from the outer edge of its ring.
    Ref<Texture> ChartTexture;
    std::vector<ChartInset> ChartInsets;

    /// The chart markers that have a caption.
    std::vector<ChartMarker> NamedMarkers() const;
    /// The rings that a chart of its kind has.
    std::vector<int32_t> GetRingIndexOptions() const;
};

class SceneLibrary final : public Asset {
public:
    FIELDS(Asset, Scenes)
    std::vector<Ref<SceneData>> Scenes;
};

/// A region of the world: a disc around its centre, whose cells are filled with scenes.
class RegionData final : public Asset {
public:
    FIELDS(Asset, Key, Kind, Title, Subtitle, IsShown, Radius, Centre, ChartBlock, SizeMeasure, DivisorA,
           DivisorB, CentreItem, FirstRingItems, SecondRingItems, MainSceneName, SecondarySceneName,
           BackgroundMaterial, ChartTexture, ChartInsets)

    std::string Key;
    int32_t Kind = 0;
    std::string Title;
    std::string Subtitle;
    bool IsShown = false;
    int32_t Radius = 15000;
    Vec2F Centre;
    std::array<int32_t, 4> ChartBlock{};
    /// Experience for charting the region; the spans are the parts of it that each discovery brings.
    int32_t SizeMeasure = 0;
    int32_t DivisorA = 0;
    int32_t DivisorB = 0;
    Ref<SceneData> CentreItem;
    std::vector<Ref<SceneData>> FirstRingItems;
    std::vector<Ref<SceneData>> SecondRingItems;
    std::string MainSceneName;
    std::string SecondarySceneName;
    Ref<Asset> BackgroundMaterial;
    /// The coasts of the main scene.
    Ref<Texture> ChartTexture;
    std::vector<ChartInset> ChartInsets;

    /// Refuses more places than a ring has sectors: one of them would be missing from every voyage.
    void Read(AssetReader& reader) override;
    /// Throws `InvalidArgument` for a divisor of 0.
    int32_t SpanA() const { return SpanOf(DivisorA); }
    int32_t SpanB() const { return SpanOf(DivisorB); }
    /// The scene of the centre, then those of the first and the second ring.
    Scratch<Ref<SceneData>> AllItems() const;

private:
    void CheckRing(size_t ring, const std::vector<Ref<SceneData>>& places) const;
    int32_t SpanOf(int32_t divisor) const;
};

/// For those who write the world: the game takes its regions from the configuration.
class RegionLibrary final : public Asset {
public:
    FIELDS(Asset, Regions)
    std::vector<Ref<RegionData>> Regions;
};

}  // namespace vaylorn
