#include "ui/menus/title/ExternalLinkButton.h"

#include "engine/base/Json.h"
#include "engine/platform/Application.h"

namespace vaylorn {

namespace {

constexpr WebLimits bannerInfoLimits = {.Seconds = 3, .Bytes = 64 << 10};
constexpr WebLimits bannerPictureLimits = {.Seconds = 3, .Bytes = 4 << 20};
constexpr float shortestBannerFade = 0.01f;

std::optional<BannerInfo> ReadBannerInfo(const std::string& document) {
    try {
        BannerInfo info;
        Json::Read(document, info);
        return info;
    } catch (const DataError&) {
        return std::nullopt;
    }
}

}  // namespace

void ExternalLinkButton::OnEnable() {
    _image->SetEnabled(!Address.empty());
    // A download ends when the banner is hidden, so it begins again.
    if (!Address.empty() && !_isLoaded) StartRoutine(DownloadBanner());
}

Routine ExternalLinkButton::DownloadBanner() {
    _image->SetColour({1, 1, 1, 0});
    const std::unique_ptr<WebRequest> request = _web->Get(Address, bannerInfoLimits);
    while (!request->IsDone()) co_yield NextFrame();
    const WebAnswer& answer = request->Answer();
    if (answer.HasFailed()) {
        Log::Error("the banner could not be fetched: " + answer.Error);
    } else if (const std::optional<BannerInfo> info = ReadBannerInfo(answer.Body)) {
        if (IsWebAddress(info->Link)) {
            _link = info->Link;
        } else if (!info->Link.empty()) {
            Log::Warning("the banner's link is no web address");
        }
        co_yield DownloadPicture(info->Image);
    }
    co_yield FadeIn();
    _isLoaded = true;
}

Routine ExternalLinkButton::DownloadPicture(std::string address) {
    const std::unique_ptr<WebRequest> request = _web->Get(address, bannerPictureLimits);
    while (!request->IsDone()) co_yield NextFrame();
    const WebAnswer& answer = request->Answer();
    auto picture = std::make_unique<Texture>();
    if (answer.HasFailed() || !picture->DecodePng(answer.Body)) {
        Log::Error("the banner's picture could not be fetched: " +
                   (answer.HasFailed() ? answer.Error : "it is no picture"));
        co_return;
    }
    _picture = std::move(picture);
    _image->SetTexture(*_picture);
}

Routine ExternalLinkButton::FadeIn() {
    for (float elapsed = 0; elapsed < FadeDuration;) {
        elapsed += Time::UnscaledDelta();
        _image->SetColour({1, 1, 1, Clamp01(elapsed / std::max(FadeDuration, shortestBannerFade))});
        co_yield NextFrame();
    }
    _image->SetColour({1, 1, 1, 1});
}

void ExternalLinkButton::OpenLink() {
    if (!Destination().empty()) Application::OpenUrl(_link);
}

}  // namespace vaylorn
