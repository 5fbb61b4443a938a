#include "content/entities/ContentRoot.h"
#include "content/entities/StoryContext.h"

namespace vaylorn {

namespace {

constexpr std::string_view prefix = "Root: ";

struct Mark {
    std::string_view Text;
    int32_t TextClass;
};
constexpr Mark marks[] = {{"[draft]", 2}, {"[event]", 3}, {"[season]", 3}, {"[archive]", 4}};
constexpr std::string_view archivePrefix = "Archive";

}  // namespace

std::string ContentRoot::PrefixedText() const { return std::string(prefix) + Text8.value_or(""); }

int32_t ContentRoot::TextClass() const {
    const std::string text = Text8.value_or("");
    for (const Mark& mark : marks) {
        if (text.find(mark.Text) != std::string::npos) return mark.TextClass;
    }
    if (text.starts_with(archivePrefix)) return 4;
    return IsNotFirst() ? 1 : 0;
}

}  // namespace vaylorn
