#pragma once

namespace vaylorn {

/// The character's panel beside the instruments.
class ICharacterStatusPresenter {
public:
    virtual ~ICharacterStatusPresenter() = default;
    virtual void Open() = 0;
    /// After the character got another name or picture.
    virtual void RefreshHeader() = 0;
    virtual void Close() = 0;
};

}  // namespace vaylorn
