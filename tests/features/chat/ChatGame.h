/*
 * Puts a player into the world for chat tests and gives them short ways to talk, listen and tap
 * links. A test usually lets its peers enter, forms the team if it needs one, then speaks through
 * the real input panel or has lines sent to the client. Notices are gathered from the start and
 * handed out on request, and the free functions at the end do the talking and listening for a
 * peer.
 */
#pragma once

#include "features/chat/ChatLines.h"
#include "features/chat/input/ChatComposer.h"
#include "features/login/Road.h"
#include "network/Protocol.h"
#include "server/features/chat/Chat.h"
#include "support/Peer.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/team/Team.h"

namespace vuro {

// A role of that level in the world, and ways to talk.
class ChatGame : public OnlineGame {
public:
    explicit ChatGame(int level = 60, Options options = {}) : OnlineGame(std::move(options)) {
        // The level has to be set before the role enters, and notices that came up on entering are
        // thrown away so that a test sees its own.
        server.options.startLevel = level;
        enterWorld();
        takeNotices();
    }

    // All who are online hear the team channel.
    void formTeam() {
        // Replaces the lookup of team members, whose id argument is ignored here.
        server::setChatAudience(server, server::ChatChannel::Team,
                                [](server::Player& speaker, int64_t) { return server::playersOnServerOf(speaker); });
        Value members = Value::list();
        // The team is made of those in the world at this moment, so peers must have entered before
        // the call.
        for (const server::Player* player : server.world.players()) {
            const server::Role& role = player->role;
            members.append(
                Value::table({{"oid", role.oid()}, {"char_id", role.charid}, {"name", role.name}, {"job", role.job}}));
        }
        Team::getInstance().setTeamInfo(Value::table({{"id", 1}, {"members", members}}));
    }

    // The cast to a reference throws if the input's parent is no composer, which fails the test at
    // once.
    ChatComposer& composer() { return dynamic_cast<ChatComposer&>(*Hands::findOnScreen("input")->parent()); }
    void say(std::string text) {
        composer().setInputPanel(std::move(text));
        tap("sendBtn");
        wait(0.6);
    }
    void hear(const Value& line) { server::sendChat({&server.player()}, line); }

    // Sweeps the text of the newest line from the right until a tap has met what `done` waits for.
    bool tapLink(const std::function<bool()>& done) {
        const Rect box = Hands::findOnScreen("chatView")->find("_richText")->worldBox();
        // Taps go left in steps of 30, 18 below the top of the text. With a box from 0 to 100 they
        // fall at 90, 60 and 30.
        for (float x = box.right() - 10; x > box.x && !done(); x -= 30) {
            touch({x, box.top() - 18});
            wait(0.2);
        }
        // Asked once more, because the last tap may have been the one that hit.
        return done();
    }

    static std::string newest(std::string_view channel) {
        // The history has its newest line in front; an empty channel gives an empty text.
        const auto& lines = ChatLines::getInstance().history(channel);
        return lines.empty() ? "" : lines.front().msg;
    }
    // Hands over the notices and leaves an empty list, so each call brings what came since the one
    // before.
    std::vector<std::string> takeNotices() { return std::exchange(notices_, {}); }

private:
    std::vector<std::string> notices_;
    // Declared after notices_, so it stops listening before the list is destroyed. It is active
    // before the constructor's body runs, so notices from entering are caught as well.
    Subscription listening_ =
        TipsLayer::events().chatEcho.subscribe([this](const ChatEcho& echo) { notices_.push_back(echo.msg); });
};

inline void peerSays(Peer& peer, int channel, std::string_view text, Value more = Value::table()) {
    // The channel and text are set last, on top of the extra fields given by the caller.
    peer.send(C2S_SAY, more.set("type", channel).set("msg", text));
}

// The lines that have come since the last call.
inline std::vector<std::string> heardBy(Peer& peer) {
    std::vector<std::string> lines;
    for (const Value& data : peer.receivedScripts("chatReceived")) lines.push_back(data["msg"]["msg"].toText());
    // Without this the next call would return the same lines again.
    peer.forget();
    return lines;
}

}  // namespace vuro
