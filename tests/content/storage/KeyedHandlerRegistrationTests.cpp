#include "content/storage/KeyedHandlerRegistration.h"

#include "support/LogCapture.h"

namespace vaylorn {
namespace {

struct Target {
    template <class T>
    void Receive(int first, const std::string& second) {
        Received.push_back(std::string(TypeName<T>()) + " " + std::to_string(first) + " " + second);
    }
    std::vector<std::string> Received;
};

struct Source {
    struct Channel {
        void Attach(std::function<void(int, std::string)> handler) { Handlers.push_back(std::move(handler)); }
        std::vector<std::function<void(int, std::string)>> Handlers;
    };
    template <class T>
    Channel& GetChannel(std::string_view key) {
        return Channels[std::string(key)];
    }
    std::map<std::string, Channel> Channels;
};

TEST(KeyedHandlerRegistrationTest, ListensToEveryListUnderItsName) {
    const LogCapture silence;
    Target target;
    Source source;
    EXPECT_TRUE(KeyedHandlerRegistration(target, source).Register().IsSuccess());
    EXPECT_EQ(source.Channels.size(), 9u);
    source.Channels.at("Storylet").Handlers.at(0)(3, "x");
    EXPECT_THAT(target.Received, testing::ElementsAre("Storylet 3 x"));
}

}  // namespace
}  // namespace vaylorn
