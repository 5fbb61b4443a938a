#include "engine/platform/WebClient.h"
#include "support/WebServer.h"

namespace vaylorn {
namespace {

TEST(WebClientTest, GivesTheWholeBodyOrTheReasonWhyNot) {
    WebServer server;
    server.Serve("/news", "Fog.");
    server.Serve("/moved", "", "302 Found\r\nLocation: /news");
    server.Serve("/trap", "", "302 Found\r\nLocation: file:///etc/hostname");
    server.Serve("/short", "Fo", "200 OK\r\nContent-Length: 4");
    WebClient web;
    const auto get = [&](const std::string& address, double seconds = 30) {
        return WebAnswer(web.Get(address, {.Seconds = seconds, .Bytes = 10000})->Answer());
    };
    EXPECT_EQ(get(server.AddressOf("/news")).Body, "Fog.");
    EXPECT_EQ(get(server.AddressOf("/moved")).Body, "Fog.");
    EXPECT_THAT(get(server.AddressOf("/silent"), 0.1).Error, testing::HasSubstr("timed out"));
    for (const auto& [address, reason] :
         std::map<std::string, std::string>{{server.AddressOf("/none"), "404"},
                                            {server.AddressOf("/endless"), "larger than"},
                                            {server.AddressOf("/short"), "bytes"},
                                            {server.AddressOf("/trap"), "file"},
                                            {"file:///etc/hostname", "no web address"}}) {
        const WebAnswer answer = get(address);
        EXPECT_THAT(answer.Error, testing::HasSubstr(reason)) << address;
        EXPECT_EQ(answer.Body, "") << address;
    }
}

TEST(WebClientTest, DoesNotWaitForASilentServerWhenItEnds) {
    WebServer server;
    auto web = std::make_unique<WebClient>();
    const auto request = web->Get(server.AddressOf("/silent"), {.Seconds = 60});
    EXPECT_FALSE(request->IsDone());
    web.reset();
    EXPECT_THAT(request->Answer().Error, testing::HasSubstr("called off"));
}

}  // namespace
}  // namespace vaylorn
