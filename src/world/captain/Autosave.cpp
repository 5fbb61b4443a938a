#include "world/captain/Autosave.h"

#include "engine/base/Log.h"
#include "narrative/above/ICharacterProvider.h"
#include "world/VoyageTexts.h"
#include "world/above/IDialogService.h"

namespace vaylorn {

void Autosave(ICharacterProvider& characters, IDialogService& dialogs) {
    if (!characters.CanSave()) return;
    if (Guarded("saving the voyage", [&] { characters.SaveCurrent(); })) return;
    const VoyageTexts& texts = VoyageTexts::Get();
    dialogs.ShowMessage(texts.SaveProblemTitle, texts.SaveProblem);
}

}  // namespace vaylorn
