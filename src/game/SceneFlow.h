#pragma once

#include <string_view>

namespace vaylorn {

class IGameState;

/// The scenes that code names.
namespace SceneNames {

constexpr std::string_view Persistent = "Persistent";
constexpr std::string_view Title = "Title";
constexpr std::string_view Game = "Game";
/// A backdrop for the making of a character.
constexpr std::string_view Creation = "Creation";
/// Enters the world anew.
constexpr std::string_view FollowOn = "FollowOn";
constexpr std::string_view Upgrade = "Upgrade";

}  // namespace SceneNames

// Call these behind a black screen: there is nothing to see until the new scene stands.

/// Loads the scene in place of all others but the persistent ones. When it can't be loaded, the title comes.
void EnterScene(std::string_view name);
/// The same with the game scene, once everything that belongs to the world was told that it ends.
void EnterGame(IGameState& state);
/// Ends the world and unloads all its scenes.
void LeaveWorld(IGameState& state);
/// The present character's world is entered anew.
void LoadFollowOnScene(IGameState& state);

}  // namespace vaylorn
