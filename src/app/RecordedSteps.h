#pragma once

namespace vaylorn {

class Container;

/// Lets recorded games ask the game itself, and skip what would take minutes of steering.
///
///     wait 60 quality Fuel >= 3    by its name or id; =, <, <=, > and >= compare
///     wait 60 flag IsVesselDocked  any flag of `IGameState`
///     wait 60 region R3            the key of the region that the vessel is in
///     wait 60 charted 0 -1500      the fog has lifted there, from the centre of that region
///     wait 60 thing Hunter         an active object of the world whose path ends like that
///     wait 60 heading 90           the vessel is turned by about so many degrees
///     wait 60 achievement HEIR     the store has it, by its name there
///     grant Fuel 3                 sets the quality's level
///     fit Ship's Gull              puts what the captain has into the first slot of its kind, also at sea
///     story 300100                 opens the storylet
///     captain ashore               notes all that the captain has; when that name comes again, as after a
///                                  restart, nothing may have changed
///     screen journal               the same for what can be read and seen
///     walk                         steers through the open page, with the D-pad if a gamepad is there, and
///                                  tells what can't be reached: see `PageWalk`
///     walk new                     only if a page is open that is unlike those walked before
///     quit                         closes the window; with more steps behind it, they answer what is asked
///     move 55350 -60000 90         puts the vessel there, at rest, turned by so many degrees
///     move Town/Dock 0 -150        or so far to the right of and ahead of a thing, turned as that is; it may
///                                  lie in a far place of the region, which is hidden until then
///     approach R3 0 -1800          or so far from the chart's mark with that key, wherever it was dealt,
///                                  and along the jetty if it is a port
void AddRecordedSteps(Container& services);

}  // namespace vaylorn
