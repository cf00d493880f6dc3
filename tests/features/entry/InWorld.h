#pragma once

#include "features/login/Road.h"
#include "network/Protocol.h"
#include "ui/notice/TipsLayer.h"
#include "world/map/MapManager.h"

namespace vuro {

// A role that has entered the world, and what the server may say to it.
class InWorld : public OnlineGame {
public:
    explicit InWorld(Options options = {}) : OnlineGame(std::move(options)) {
        enterWorld();
        takeNotices();
    }

    int64_t oid() { return server.player().role.oid(); }

    // Both let it arrive.
    void say(MessageCode code, const Value& payload) {
        server.player().send(code, payload);
        wait(kDispatchSeconds);
    }
    void sayScript(std::string_view fn, const Value& data) {
        server.player().script(fn, data);
        wait(kDispatchSeconds);
    }

    void travel(server::Place place) {
        server.world.transfer(server.player(), place);
        ASSERT_TRUE(waitUntil([&] { return MapManager::mMapId == place.mapId && MapManager::mMapValid; }));
    }

    // These two answer what has come since they were last asked.
    std::vector<int> takeStages() {
        std::vector<int> stages;
        for (const Value& report : server.received(C2S_CLIENT_STAT)) stages.push_back(report["type"].toInt());
        std::erase_if(server.requests, [](const auto& request) { return request.code == C2S_CLIENT_STAT; });
        return stages;
    }
    std::vector<std::string> takeNotices() { return std::exchange(notices_, {}); }

private:
    static constexpr double kDispatchSeconds = 0.2;

    std::vector<std::string> notices_;
    Subscription listening_ =
        TipsLayer::events().chatEcho.subscribe([this](const ChatEcho& echo) { notices_.push_back(echo.msg); });
};

inline const std::vector<int> kAllStages{1, 2, 3, 4, 5, 6, 7, 100};

}  // namespace vuro
