#include "ui/menus/title/SessionTexts.h"

#include "narrative/text/Sentence.h"
#include "ui/menus/title/SaveVersions.h"
#include "ui/menus/title/TitleTexts.h"

namespace vaylorn {

namespace {

const std::string& Or(const std::string& text, const std::string& usual) {
    return text.empty() ? usual : text;
}

}  // namespace

std::string SessionTexts::Title(const SessionSummary& session) {
    const TitleTexts& texts = TitleTexts::Get();
    return Sentence(texts.SessionTitle,
                    {Or(session.CharacterName, texts.Nameless), Or(session.Label, texts.UsualLabel)});
}

std::string SessionTexts::Details(const SessionSummary& session) {
    const TitleTexts& texts = TitleTexts::Get();
    const std::string place =
        session.Place.empty() ? session.Region : Join({session.Place, session.Region}, ", ");
    const std::string version = SaveVersions::IsCompatible(session.Version)
                                    ? Sentence(texts.Version, {session.Version})
                                    : texts.OldVersion;
    return Sentence(texts.SessionDetails, {place, session.SavedAt.Format("%d %b %Y, %H:%M"), version});
}

}  // namespace vaylorn
