#include "engine/platform/WebClient.h"

#include <curl/curl.h>

#include "engine/platform/Application.h"

namespace vaylorn {

namespace {

constexpr long mostRedirections = 5;
/// How soon a transfer notices that it was called off.
constexpr int pollMilliseconds = 50;

bool HasCome(const std::shared_future<WebAnswer>& answer) {
    return answer.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

/// One request, from the address to its answer, on the calling thread.
class Download {
public:
    Download(const std::string& address, const WebLimits& limits, const std::string& agent)
        : _room(limits.Bytes) {
        CURL* const request = _request.get();
        curl_easy_setopt(request, CURLOPT_URL, address.c_str());
        curl_easy_setopt(request, CURLOPT_USERAGENT, agent.c_str());
        curl_easy_setopt(request, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(request, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(request, CURLOPT_MAXREDIRS, mostRedirections);
        // What was asked for in secret is not fetched in the open.
        curl_easy_setopt(request, CURLOPT_REDIR_PROTOCOLS_STR,
                         address.starts_with("https") ? "https" : "http,https");
        curl_easy_setopt(request, CURLOPT_SSL_VERIFYPEER, 1L);
        curl_easy_setopt(request, CURLOPT_SSL_VERIFYHOST, 2L);
        curl_easy_setopt(request, CURLOPT_NOSIGNAL, 1L);
        // 0 would be no limit.
        curl_easy_setopt(request, CURLOPT_TIMEOUT_MS, std::max(1L, std::lround(limits.Seconds * 1000)));
        curl_easy_setopt(request, CURLOPT_ERRORBUFFER, _reason.data());
        curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, &Download::Take);
        curl_easy_setopt(request, CURLOPT_WRITEDATA, this);
        curl_multi_add_handle(_driver.get(), request);
    }
    ~Download() { curl_multi_remove_handle(_driver.get(), _request.get()); }

    WebAnswer Run(const std::atomic<bool>& isStopped) {
        int count = 0;
        while (curl_multi_perform(_driver.get(), &count) == CURLM_OK && count > 0) {
            if (isStopped) return Failure("it was called off");
            curl_multi_poll(_driver.get(), nullptr, 0, pollMilliseconds, nullptr);
        }
        const CURLMsg* const end = curl_multi_info_read(_driver.get(), &count);
        if (!end) return Failure("the request could not be made");
        if (_isTooLarge) return Failure("the answer is larger than " + std::to_string(_room) + " bytes");
        if (end->data.result != CURLE_OK) {
            return Failure(_reason[0] ? _reason.data() : curl_easy_strerror(end->data.result));
        }
        long status = 0;
        curl_easy_getinfo(_request.get(), CURLINFO_RESPONSE_CODE, &status);
        if (status / 100 != 2) return Failure("the server answered with status " + std::to_string(status));
        return {.Error = {}, .Body = std::move(_body)};
    }

private:
    static WebAnswer Failure(std::string reason) { return {.Error = std::move(reason), .Body = {}}; }

    static size_t Take(char* bytes, size_t, size_t count, void* download) {
        Download& self = *static_cast<Download*>(download);
        self._isTooLarge = count > self._room - self._body.size();
        if (self._isTooLarge) return 0;
        self._body.append(bytes, count);
        return count;
    }

    size_t _room;
    bool _isTooLarge = false;
    std::string _body;
    std::array<char, CURL_ERROR_SIZE> _reason{};
    std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)> _driver{curl_multi_init(), curl_multi_cleanup};
    std::unique_ptr<CURL, void (*)(CURL*)> _request{curl_easy_init(), curl_easy_cleanup};
};

}  // namespace

bool IsWebAddress(std::string_view address) {
    return address.starts_with("https://") || address.starts_with("http://");
}

bool WebRequest::IsDone() const { return HasCome(_answer); }

WebClient::~WebClient() {
    for (const Transfer& transfer : _transfers) *transfer.IsStopped = true;
}

std::unique_ptr<WebRequest> WebClient::Get(const std::string& address, const WebLimits& limits) {
    // Not before the first request: most runs of the game make none.
    [[maybe_unused]] static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    std::erase_if(_transfers, [](const Transfer& transfer) { return HasCome(transfer.Answer); });

    const auto isStopped = std::make_shared<std::atomic<bool>>(false);
    const std::string agent = Application::Name() + "/" + Application::Version();
    const auto fetch = [=]() -> WebAnswer {
        if (!IsWebAddress(address)) return {.Error = "that is no web address", .Body = {}};
        return Download(address, limits, agent).Run(*isStopped);
    };
    _transfers.push_back({std::async(std::launch::async, fetch).share(), isStopped});
    return std::make_unique<WebRequest>(_transfers.back().Answer, isStopped);
}

}  // namespace vaylorn
