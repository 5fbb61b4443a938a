#pragma once

#include <string_view>

namespace vaylorn {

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

/// Loads the scene in place of all others but the persistent ones. Call it behind a black screen: there is
/// nothing to see until the new scene stands.
void EnterScene(std::string_view name);

}  // namespace vaylorn
