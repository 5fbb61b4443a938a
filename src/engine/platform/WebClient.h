#pragma once

#include <atomic>
#include <future>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace vaylorn {

/// Whether it begins with http:// or https://; the game follows no other address.
bool IsWebAddress(std::string_view address);

/// A server that is slower, or says more, has failed.
struct WebLimits {
    /// Of real time, for the whole request.
    double Seconds = 30;
    size_t Bytes = 8 << 20;
};

struct WebAnswer {
    /// Why there is no body; empty when all of it has come.
    std::string Error;
    std::string Body;

    bool HasFailed() const { return !Error.empty(); }
};

/// A question to a server, on its way. Whoever lets go of it calls it off, and doesn't wait for that.
class WebRequest {
public:
    using StopFlag = std::shared_ptr<std::atomic<bool>>;

    WebRequest(std::shared_future<WebAnswer> answer, StopFlag isStopped)
        : _answer(std::move(answer)), _isStopped(std::move(isStopped)) {}
    WebRequest(const WebRequest&) = delete;
    WebRequest& operator=(const WebRequest&) = delete;
    ~WebRequest() { *_isStopped = true; }

    bool IsDone() const;
    /// Waits for it when it has not come yet.
    const WebAnswer& Answer() const { return _answer.get(); }

private:
    std::shared_future<WebAnswer> _answer;
    StopFlag _isStopped;
};

/// Fetches documents and pictures from the web, beside the main thread.
class IWebClient {
public:
    virtual ~IWebClient() = default;

    /// Whatever goes wrong is told by the answer: no web address, no server, a certificate that can't be
    /// trusted, an error status, a limit.
    virtual std::unique_ptr<WebRequest> Get(const std::string& address, const WebLimits& limits) = 0;
};

/// With a thread for each request.
class WebClient final : public IWebClient {
public:
    /// Calls off what is still on its way.
    ~WebClient() override;

    std::unique_ptr<WebRequest> Get(const std::string& address, const WebLimits& limits) override;

private:
    struct Transfer {
        /// The last one to hold it waits for its thread.
        std::shared_future<WebAnswer> Answer;
        WebRequest::StopFlag IsStopped;
    };

    std::vector<Transfer> _transfers;
};

}  // namespace vaylorn
