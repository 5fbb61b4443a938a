#pragma once

#include "content/entities/IdentifiedEntity.h"

namespace vaylorn {

class Character;
class StoryContext;

/// The record that most content belongs to.
class ContentRoot : public IdentifiedEntity {
public:
    ENTITY_DECLARED

    ContentRoot();

    /// Storylets under the root with the highest number come first.
    int32_t Number1 = 0;
    bool Flag1 = false, Flag2 = true, Flag3 = false, Flag4 = false, Flag5 = false, Flag6 = false;
    /// No branch of a storylet under this root can be chosen.
    bool Flag7 = false;
    std::optional<std::string> Text1, Text2, Text3, Text4, Text5, Text6, Text7, Text8, Text9, Text10, Text11,
        Text12, Text13, Text14, Text15, Text16, Text17, Text18, Text19, Text20, Text21, Text22, Text23,
        Text24;
    Shared<StoryContext> Context1, Context2;
    Shared<vaylorn::Character> Character;
    int32_t Kind1 = 1, Kind2 = 0;
    DateTime Stamp;

    std::string PrefixedText() const;
    const Shared<StoryContext>& LinkedContext() const { return Context1; }
    bool IsNotFirst() const { return Id != 1; }
    /// The kind of content under this root, told by the marks in `Text8`: 0 the first root, 1 any other, 2 to
    /// 4 marked ones.
    int32_t TextClass() const;
    bool TextClassIsTwo() const { return TextClass() == 2; }
};

}  // namespace vaylorn
