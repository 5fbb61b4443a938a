#include "world/captain/Autosave.h"

#include "engine/base/Log.h"
#include "ui/dialogs/IDialogService.h"
#include "world/VoyageTexts.h"
#include "world/captain/ICharacterProvider.h"

namespace vaylorn {

void Autosave(ICharacterProvider& characters, IDialogService& dialogs) {
    if (Guarded("saving the voyage", [&] { characters.SaveCurrent(); })) return;
    const VoyageTexts& texts = VoyageTexts::Get();
    dialogs.ShowMessage(texts.SaveProblemTitle, texts.SaveProblem);
}

}  // namespace vaylorn
