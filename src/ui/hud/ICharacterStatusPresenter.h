#pragma once

namespace vaylorn {

/// The character's panel beside the instruments.
class ICharacterStatusPresenter {
public:
    virtual ~ICharacterStatusPresenter() = default;
    virtual void Open() = 0;
};

}  // namespace vaylorn
