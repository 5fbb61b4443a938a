#pragma once

#include "engine/platform/WebClient.h"
#include "engine/ui/graphics/RawImage.h"

namespace vaylorn {

/// What the server says that the banner is.
struct BannerInfo : Described {
    FIELDS(Described, Image, Link)
    // Web addresses.
    std::string Image;
    std::string Link;
};

/// News from the makers: a picture from the web that leads to a page. Whatever fails, it ends up shown with
/// what has come. Without an address it stays away and asks nobody.
class ExternalLinkButton final : public Component {
public:
    FIELDS(Component, Address, FadeDuration, _image)
    CALLS(Component, OpenLink)

    /// Of the `BannerInfo`.
    std::string Address;
    float FadeDuration = 0.3f;

    bool IsLoaded() const { return _isLoaded; }
    /// Where a click leads now; empty when nowhere.
    std::string Destination() const { return _isLoaded ? _link : ""; }
    void OpenLink();

    void OnEnable() override;

private:
    Routine DownloadBanner();
    Routine DownloadPicture(std::string address);
    Routine FadeIn();

    Ref<RawImage> _image;

    Service<IWebClient> _web{this};
    std::unique_ptr<Texture> _picture;
    std::string _link;
    bool _isLoaded = false;
};

}  // namespace vaylorn
