#pragma once

#include "features/chat/ChatGame.h"
#include "features/home/Home.h"
#include "network/Protocol.h"
#include "ui/kit/RedCircle.h"
#include "world/click/ObjectClicks.h"
#include "world/player/ObjectManager.h"

namespace vuro {

// The player and a second one beside him.
class SocialGame : public ChatGame {
public:
    explicit SocialGame(Options options = {}) : ChatGame(60, std::move(options)) {
        other.enter();
        EXPECT_TRUE(waitUntil([&] { return ObjectManager::getObject(other.oid()) != nullptr; }));
    }

    server::Player& me() { return server.player("程远山"); }
    server::Player& her() { return server.player("叶小满"); }

    void press(std::string_view widget) { tap(widget), wait(0.3); }
    void hearScript(std::string_view fn, std::string_view data) { me().script(fn, json(data)), wait(0.15); }
    void hearFrame(MessageCode code, const Value& payload) { me().send(code, payload), wait(0.15); }
    void offerToHer(std::string_view button) {
        ObjectManager::clickObject(ObjectManager::getObject(other.oid()));
        press(button);
    }
    static bool isDotted(std::string_view widget) {
        const Node* found = Hands::findOnScreen(widget);
        return found && found->child(Func::kRedCircleTag);
    }

    Peer other{server, "叶小满"};
};

// The newest notice; and forgets what has come.
inline std::string noticeOf(Peer& peer) {
    const auto notices = peer.received(S2C_SYSTEM_MSG_ME);
    peer.forget();
    return notices.empty() ? "" : notices.back()["data"].toText();
}

inline Value about(std::string_view key, int64_t id) { return Value::table({{key, id}}); }

}  // namespace vuro
