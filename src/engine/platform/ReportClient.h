#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Fields.h"

namespace vaylorn {

struct ReportValue : Described {
    ReportValue() = default;
    ReportValue(std::string name, std::string value) : Name(std::move(name)), Value(std::move(value)) {}
    FIELDS(Described, Name, Value)
    std::string Name;
    std::string Value;
};

struct ReportAttachment {
    std::string Name;
    std::string FileName;
    std::string ContentType;
    std::string Bytes;
};

/// What a player tells the makers of the game about a fault.
class Report : public Described {
public:
    FIELDS(Described, Created, Summary, Fields, Dimensions, DeviceMetadata)

    DateTime Created;
    std::string Summary;
    std::vector<ReportValue> Fields;
    /// By which reports are sorted and counted.
    std::vector<ReportValue> Dimensions;
    std::vector<ReportValue> DeviceMetadata;
    std::vector<ReportAttachment> Attachments;
    /// PNG files.
    std::vector<std::string> Screenshots;
    /// Where it has gone, for the player; known once it is being sent.
    std::string Place;
};

struct ReportSettings {
    /// Reports tell about the player's machine.
    bool HasDeviceMetadata = true;
};

/// Makes reports and sends them to where they are read. Answers come during `Update`, never inside a call.
class IReportClient {
public:
    virtual ~IReportClient() = default;

    virtual void Configure(const ReportSettings& settings) = 0;
    virtual void ClearScreenshots() = 0;
    /// Takes a picture of the game, made smaller when it is larger than that, and keeps it for the next
    /// report. `taken` gets it as PNG; nothing when there is no picture.
    virtual void TakeScreenshot(int32_t maximumWidth, int32_t maximumHeight,
                                std::function<void(const std::string& png)> taken = {}) = 0;
    virtual void CreateReport(std::function<void(const Shared<Report>&)> created) = 0;
    /// `progress` goes from 0 to 1.
    virtual void Send(const Shared<Report>& report, std::function<void(float progress)> progress,
                      std::function<void(bool isSent)> finished) = 0;
    /// Once a frame.
    virtual void Update() = 0;
};

/// Where there is nobody to send to: each report becomes a folder under "reports" in the player's folder.
class LocalReportClient final : public IReportClient {
public:
    void Configure(const ReportSettings& settings) override { _settings = settings; }
    void ClearScreenshots() override { _screenshots.clear(); }
    void TakeScreenshot(int32_t maximumWidth, int32_t maximumHeight,
                        std::function<void(const std::string& png)> taken) override;
    void CreateReport(std::function<void(const Shared<Report>&)> created) override;
    void Send(const Shared<Report>& report, std::function<void(float progress)> progress,
              std::function<void(bool isSent)> finished) override;
    void Update() override;

private:
    struct Sending {
        std::filesystem::path Folder;
        /// Names and contents; one is written a frame.
        std::vector<std::pair<std::string, std::string>> Files;
        size_t Written = 0;
        std::function<void(float)> Progress;
        std::function<void(bool)> Finished;
    };
    /// False when it has ended.
    static bool WriteNext(Sending& sending);

    ReportSettings _settings;
    std::vector<std::string> _screenshots;
    /// What the next `Update` does, in the order of asking.
    std::vector<std::function<void()>> _requests;
    std::vector<Sending> _sendings;
};

}  // namespace vaylorn
