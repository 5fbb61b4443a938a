#include "world/captain/Autosave.h"

#include "engine/base/Log.h"
#include "narrative/above/ICharacterProvider.h"
#include "narrative/text/Sentence.h"
#include "world/VoyageTexts.h"
#include "world/above/IDialogService.h"

namespace vaylorn {

void Autosave(ICharacterProvider& characters, IDialogService& dialogs) {
    if (!characters.CanSave()) return;
    try {
        characters.SaveCurrent();
    } catch (const std::exception& error) {
        Log::Error(std::string("saving the voyage: ") + error.what());
        const VoyageTexts& texts = VoyageTexts::Get();
        dialogs.ShowMessage(texts.SaveProblemTitle, Sentence(texts.SaveProblem, {error.what()}));
    }
}

}  // namespace vaylorn
