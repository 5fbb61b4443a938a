#pragma once

namespace vaylorn {

class Container;

/// Puts the game together for the engine that runs it.
class GameInstaller {
public:
    /// Before the first scene is loaded.
    static void Install();
    /// When the last object is gone.
    static void Uninstall();
    /// Says which class serves for what in the whole game.
    static void BindServices(Container& container);
    /// Makes all data assets and components of the game known to files.
    static void RegisterTypes();
};

}  // namespace vaylorn
