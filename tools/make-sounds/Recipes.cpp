#include "Recipes.h"

#include <algorithm>

namespace sounds {

Track Event(double seconds, double room, const std::function<void(Track&)>& play, double drive) {
    Track track(seconds);
    play(track);
    if (drive > 0) track.Saturate(drive);
    if (room > 0) track.AddRoom(room, 1.3);
    track.FadeOut(seconds * 0.35);
    return track;
}

void Add(Track& track, double start, double seconds, double volume, const Voice& voice) {
    // What still rings at the end fades, and doesn't click.
    track.Add(start, seconds, 0, [&](double time) {
        return volume * voice(time) * std::min((seconds - time) / seconds * 5, 1.0);
    });
}

}  // namespace sounds
