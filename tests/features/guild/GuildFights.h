/*
 * Puts the player into an existing guild and gives the tests short ways to fight. The strength of
 * a fight is set through might, which the server adds whenever it works out bonuses, and fightOn()
 * then carries a running fight through to the map.
 */
#pragma once

#include "base/Clock.h"
#include "base/Json.h"
#include "core/constants/Social.h"
#include "core/state/FightState.h"
#include "features/guild/GuildGame.h"
#include "network/Protocol.h"
#include "server/Attributes.h"
#include "server/features/battle/Fights.h"

namespace vuro {

// A member of the first guild of stand-ins.
class GuildFights : public GuildGame {
public:
    explicit GuildFights(Options options = {.draw = true}) : GuildGame(true, std::move(options)) {
        // The role is not looked at, so mates on the same server gain might too. It is read afresh
        // at each call, so a later change counts from the next calculation.
        server.addingBonuses.connect([this](const server::Role&, server::Attributes& bonuses) {
            for (const auto attribute : {server::Attr::GJ, server::Attr::JS, server::Attr::MHP})
                bonuses[attribute] += might;
        });
        NetSendScript("c2s_apply_faction", withId(server::guildsOf(server, role().serverid).front()->id));
        // Throws because a fatal test assertion cannot be used in a constructor.
        if (!waitUntil([] { return Guild::IsJoinFaction(); })) throw std::runtime_error("the guild took nobody in");
    }

    void sayJson(std::string_view fn, std::string_view json) { say(fn, parseJson(json).value()); }
    void ask(std::string_view fn, const Value& data = Value::table()) { NetSendScript(fn, data), settle(); }
    void skip(double seconds) { Clock::advance(seconds), wait(1.1); }
    size_t sent(std::string_view fn) const { return server.receivedScripts(fn).size(); }

    void openCard(int id) {
        open("FactionFunction");
        const auto card = [&] { return Hands::findOnScreen("PanelList")->find(id); };
        const Vec2 middle = Hands::findOnScreen("PanelList")->worldBox().center();
        // Drags the list down until the card's centre is at most 190 above the middle: with the
        // middle at 360, from 170 on. The card is looked up anew each time.
        for (int tries = 0; tries < 12 && (!card() || card()->worldBox().center().y < middle.y - 190); ++tries)
            drag(middle, middle + Vec2(0, 100), 12), wait(0.5);
        touch(card()->find("opBtn")->worldBox().center());
        settle();
    }

    void fightOn() {
        ASSERT_TRUE(waitUntil([] { return fightState().inFight; }));
        NetSend(CS2_AUTO_FIGHT, Value::table());
        awaitMap();
    }
    void awaitMap() {
        // Server and client leave a fight at different moments, so both must be out of it.
        ASSERT_TRUE(waitUntil([&] { return !server::isFighting(server.player()) && !fightState().inFight; }, 200));
        wait(1);
    }

    int64_t might = 0;  // added to the role's attack and life
};

}  // namespace vuro
