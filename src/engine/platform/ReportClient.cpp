#include "engine/platform/ReportClient.h"

#include <algorithm>
#include <array>

#include "engine/assets/Texture.h"
#include "engine/base/Log.h"
#include "engine/platform/Application.h"
#include "engine/platform/Files.h"
#include "engine/platform/Screen.h"

namespace vaylorn {

namespace {

namespace fs = std::filesystem;

/// The same picture within the given size; each pixel is the mean of those that it stands for.
std::unique_ptr<Texture> Shrunk(std::unique_ptr<Texture> picture, int32_t maximumWidth,
                                int32_t maximumHeight) {
    const double scale = std::min({1.0, static_cast<double>(maximumWidth) / picture->Width(),
                                   static_cast<double>(maximumHeight) / picture->Height()});
    if (scale >= 1) return picture;
    const int32_t width = std::max(1, TruncateToInt(picture->Width() * scale));
    const int32_t height = std::max(1, TruncateToInt(picture->Height() * scale));
    auto shrunk = std::make_unique<Texture>(width, height);
    const auto edge = [](int32_t i, int32_t from, int32_t to) {
        return static_cast<int32_t>(static_cast<int64_t>(i) * from / to);
    };
    constexpr size_t channels = 4;
    for (int32_t y = 0; y < height; ++y) {
        const int32_t bottom = edge(y, picture->Height(), height);
        const int32_t top = edge(y + 1, picture->Height(), height);
        for (int32_t x = 0; x < width; ++x) {
            const int32_t left = edge(x, picture->Width(), width);
            const int32_t right = edge(x + 1, picture->Width(), width);
            std::array<uint32_t, channels> sums{};
            for (int32_t row = bottom; row < top; ++row) {
                const size_t start = static_cast<size_t>(row) * picture->Width();
                for (size_t i = (start + left) * channels; i < (start + right) * channels; ++i) {
                    sums[i % channels] += picture->Bytes()[i];
                }
            }
            const uint32_t count = static_cast<uint32_t>((top - bottom) * (right - left));
            uint8_t* const pixel = &shrunk->Bytes()[(static_cast<size_t>(y) * width + x) * channels];
            for (size_t i = 0; i < channels; ++i) pixel[i] = static_cast<uint8_t>(sums[i] / count);
        }
    }
    return shrunk;
}

fs::path NewFolderFor(const Report& report) {
    const std::string name = "reports/" + report.Created.Format("%Y-%m-%d %H-%M-%S");
    fs::path folder = UserPath(name);
    std::error_code error;
    for (int i = 2; fs::exists(folder, error); ++i) folder = UserPath(name + " " + std::to_string(i));
    fs::create_directories(folder, error);
    return folder;
}

}  // namespace

void LocalReportClient::TakeScreenshot(int32_t maximumWidth, int32_t maximumHeight,
                                       std::function<void(const std::string& png)> taken) {
    _requests.push_back([=, this] {
        std::string png;
        Guarded("a report's screenshot", [&] {
            std::unique_ptr<Texture> picture = Screen::Capture();
            if (picture) png = Shrunk(std::move(picture), maximumWidth, maximumHeight)->EncodePng();
        });
        if (!png.empty()) _screenshots.push_back(png);
        if (taken) taken(png);
    });
}

void LocalReportClient::CreateReport(std::function<void(const Shared<Report>&)> created) {
    _requests.push_back([=, this] {
        const Shared<Report> report = MakeShared<Report>();
        report->Created = DateTime::Now();
        report->Screenshots = _screenshots;
        if (_settings.HasDeviceMetadata) {
            for (const auto& [name, value] : Application::SystemFacts()) {
                report->DeviceMetadata.emplace_back(name, value);
            }
        }
        if (created) created(report);
    });
}

void LocalReportClient::Send(const Shared<Report>& report, std::function<void(float progress)> progress,
                             std::function<void(bool isSent)> finished) {
    Sending sending{{}, {}, 0, std::move(progress), std::move(finished)};
    if (!Guarded("the report client", [&] { sending.Folder = NewFolderFor(*report); })) {
        _requests.push_back([finished = std::move(sending.Finished)] {
            if (finished) finished(false);
        });
        return;
    }
    report->Place = sending.Folder.string();
    sending.Files.emplace_back("report.json", Json::Write(*report, {.Indent = 2}));
    for (size_t i = 0; i < report->Screenshots.size(); ++i) {
        sending.Files.emplace_back("screenshot " + std::to_string(i + 1) + ".png", report->Screenshots[i]);
    }
    for (const ReportAttachment& attachment : report->Attachments) {
        // Whatever folders the name has: all files lie side by side, and none outside.
        const std::string name = fs::path(attachment.FileName).filename().string();
        const bool isUsable = !name.empty() && name != "." && name != ".." &&
                              std::none_of(sending.Files.begin(), sending.Files.end(),
                                           [&](const auto& file) { return file.first == name; });
        sending.Files.emplace_back(
            isUsable ? name : "attachment " + std::to_string(sending.Files.size()) + " " + name,
            attachment.Bytes);
    }
    _sendings.push_back(std::move(sending));
}

void LocalReportClient::Update() {
    // Answers may ask for more, which then waits for the next frame.
    for (const auto& request : std::exchange(_requests, {})) Guarded("the report client", request);
    std::vector<Sending> present = std::exchange(_sendings, {});
    for (Sending& sending : present) {
        if (WriteNext(sending)) _sendings.push_back(std::move(sending));
    }
}

bool LocalReportClient::WriteNext(Sending& sending) {
    const auto& [name, content] = sending.Files[sending.Written];
    const bool isWritten = Guarded("the report client", [&] { ReplaceFile(sending.Folder / name, content); });
    const size_t count = sending.Files.size();
    ++sending.Written;
    Guarded("the report client", [&] {
        if (isWritten && sending.Progress) {
            sending.Progress(static_cast<float>(sending.Written) / static_cast<float>(count));
        }
        if (sending.Finished && (!isWritten || sending.Written == count)) sending.Finished(isWritten);
    });
    return isWritten && sending.Written < count;
}

}  // namespace vaylorn
