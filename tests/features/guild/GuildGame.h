/*
 * Sets up a player of level 60 on a test server and wraps the usual steps of guild play. Requests
 * go out as the client or a Peer would send them, and settle() then runs a few frames so that the
 * answer has arrived before a test looks. Guild membership comes from joinGuild() or a derived
 * class, and guild(), takeIn() and appointMe() rely on it.
 */
#pragma once

#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "server/features/guild/Guilds.h"
#include "support/OnlineGame.h"
#include "support/Peer.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/UIManager.h"

namespace vuro {

inline Value withId(int64_t id) { return Value::table({{"id", id}}); }

// Of a peer that is in the world.
inline server::Guild& foundGuild(TestServer& server, Peer& founder, std::string_view name = "云溪") {
    // Written straight into the role so that the request to found a guild is not turned down for
    // lack of them.
    founder.role().vip = 1;
    founder.role().coins[g_COINS_GMONEY] = 1500;
    founder.script("c2s_create_faction", Value::table({{"name", name}}));
    server::Guild* guild = server::guildOf(server, founder.role());
    if (!guild) throw std::runtime_error("no guild was founded");
    return *guild;
}

// A role of level 60 in the world.
class GuildGame : public OnlineGame {
public:
    explicit GuildGame(bool inhabited = false, Options options = {}) : OnlineGame(std::move(options)) {
        // The options must be set before enterWorld(), which brings the role into the world with
        // them.
        server.options.startLevel = 60;
        server.options.inhabited = inhabited;
        enterWorld();
        settle();
    }

    void settle() { frames(5); }
    void hearNews() { wait(1.1); }  // of what others have done
    void click(std::string_view widget) { tap(widget), settle(); }
    void confirm(std::string_view widget) { click(widget), click("btn_sure"); }
    void open(std::string_view window) { UIManager::showUI(window), settle(); }
    void say(std::string_view fn, const Value& data) { server.player().script(fn, data), settle(); }
    void give(const server::Goods& goods) { server::grant(server.player(), goods), settle(); }
    // The widget has to be on screen, as the result of the search is used unchecked.
    bool hasDot(std::string_view widget) const { return Hands::findOnScreen(widget)->child(Func::kRedCircleTag); }

    server::Role& role() { return server.player().role; }
    // Valid only while the player is in a guild.
    server::Guild& guild() { return *server::guildOf(server, role()); }

    // A peer founds a guild and takes the player in.
    Peer& joinGuild() {
        // Kept in a deque, so the returned reference survives further peers.
        Peer& leader = peers.emplace_back(server, "醉山翁");
        leader.enter();
        NetSendScript("c2s_apply_faction", withId(foundGuild(server, leader).id));
        settle();
        leader.script("c2s_faction_agree", withId(role().charid));
        settle();
        return leader;
    }
    // A peer enters the world and the player's guild, which takes in all who apply.
    void takeIn(Peer& mate) {
        mate.enter();
        mate.script("c2s_apply_faction", withId(guild().id));
        ASSERT_TRUE(waitUntil([&] { return server::guildOf(server, mate.role()) != nullptr; }));
    }
    // The caller may pass further fields in the invitation; char_id is filled in here.
    void teamUpWith(Peer& mate, Value invitation = Value::table({})) {
        NetSendScript("c2s_invite_join_team", invitation.set("char_id", mate.role().charid));
        settle();
        mate.script("c2s_team_invite_reply", Value::table({{"char_id", role().charid}, {"ok", 1}}));
    }
    // The first peer must be the leader from joinGuild(), for it is he who hands out the post.
    void appointMe(int post) {
        peers.front().script("c2s_faction_set_post", withId(role().charid).set("post", post));
        hearNews();
    }

    std::deque<Peer> peers;
};

}  // namespace vuro
