#pragma once

namespace vaylorn {

class ICharacterProvider;
class IDialogService;

/// Stores the captain at a port or a gate, if that can be done now. When it fails the player is told, and the
/// voyage goes on.
void Autosave(ICharacterProvider& characters, IDialogService& dialogs);

}  // namespace vaylorn
