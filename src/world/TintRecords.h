#pragma once

#include "engine/render/SpriteRenderer.h"

namespace vaylorn {

/// Something and the four numbers of its colour, kept so that the colour can be given back.
struct TintRecord {
    Ref<Tracked> Subject;
    Colour Tint;
};

struct TaggedTintRecord : TintRecord {
    int32_t Tag = 0;
};

inline TintRecord CreatePlainRecord(Ref<Tracked> subject, float r, float g, float b, float a) {
    return {std::move(subject), {r, g, b, a}};
}

inline TaggedTintRecord CreateTaggedRecord(Ref<Tracked> subject, float r, float g, float b, float a) {
    return {CreatePlainRecord(std::move(subject), r, g, b, a)};
}

/// With the colour of the first renderer while that is enabled, and otherwise with that of the second.
inline TintRecord CreatePlainRecordFrom(Ref<Tracked> subject, const SpriteRenderer& first,
                                        const SpriteRenderer& second) {
    return {std::move(subject), (first.IsEnabled() ? first : second).Tint};
}

}  // namespace vaylorn
