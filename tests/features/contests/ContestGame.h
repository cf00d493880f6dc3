/*
 * Gives the contest tests a logged-in game at a fixed hour, with helpers that wait on the screen,
 * talk to npcs, speak for the server and decide fights. The clock and the server's options are set
 * before the world is entered, because the role is made from them. The helpers poll while game
 * time runs on, so a test reads as a list of steps.
 */
#pragma once

#include "base/Clock.h"
#include "engine/widget/Widget.h"
#include "features/battle/Fights.h"
#include "network/NetSend.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Fight.h"
#include "server/features/world/Inhabitants.h"
#include "support/OnlineGame.h"
#include "ui/page/UIManager.h"

namespace vuro {

// Fifty minutes before midnight.
inline void lateInTheEvening() { Clock::setWall(double(server::allDay(int64_t(Clock::wall())).end - 50 * 60)); }

// A role of level 50 with its pets and generals, who fights by itself late in the evening.
struct ContestGame : OnlineGame {
    explicit ContestGame(bool draw = false) : OnlineGame({.draw = draw}) {
        lateInTheEvening();
        server.options.startLevel = 50;
        server.options.inhabited = true;
        enterWorld();
        wait(1);
        // Set last, as the role exists only after entering the world.
        role().state<server::battle::AutoFight>().on = true;
    }

    server::Player& player() { return server.player(); }
    server::Role& role() { return player().role; }

    void say(std::string_view message, const Value& data) { player().script(message, data), wait(0.2); }
    bool hears(std::string_view text, double seconds = 10) {
        return waitUntil([&] { return seesText(text); }, seconds);
    }
    // Counts everything received since the start, so a test compares before and after.
    size_t sent(std::string_view request) const { return server.receivedScripts(request).size(); }

    void choose(int npcId, std::string_view service) {
        server.world.talkedTo(player(), server::npcOid(npcId));
        choose(service);
    }
    // In the menu that is about to open.
    void choose(std::string_view service) {
        ASSERT_TRUE(waitFor("btnindex1", 30));
        wait(0.5);
        // Rows are numbered from 1 without gaps, and the first number missing ends the search.
        for (int number = 1; Node* row = Hands::findOnScreen(valueToString("btnindex", number)); ++number) {
            if (holdsText(*row, service)) return tap(row->name() + "__btnSel");
        }
        FAIL() << "no service " << service;
    }
    // Looks at the node's own text first and then down through all its children, so a caption
    // nested in a row is found too.
    static bool holdsText(const Node& node, std::string_view text) {
        const auto* widget = dynamic_cast<const Widget*>(&node);
        return (widget && widget->text().find(text) != text.npos) ||
               std::ranges::any_of(node.children(), [&](const Node* child) { return holdsText(*child, text); });
    }

    // As if the process had slept.
    void suspend(double seconds) { Clock::advance(seconds), wait(1.1); }

    // Waits for a fight, and lets one side fall at the first blow.
    void fight(bool win = true) {
        ASSERT_TRUE(waitUntil(Fights::isShown, 15));
        const auto& fighters = server::fightOf(player())->battle().fighters;
        for (auto& one : const_cast<std::deque<server::battle::Fighter>&>(fighters)) {
            // Side 0 gets the strength if win is true, the others if it is false. Where the player
            // isn't on side 0, false is what lets him win.
            if ((one.side == 0) == win) {
                one.attributes[server::Attr::LQ] = one.attributes[server::Attr::MZ] = 100'000;
                one.attributes[server::Attr::GJ] = 100'000;
                one.attributes[server::Attr::HP] = one.attributes[server::Attr::MHP] = 1'000'000;
            } else {
                one.attributes[server::Attr::HP] = 1;
            }
        }
        ASSERT_TRUE(waitUntil([] { return !Fights::isShown(); }, 200));
    }
};

}  // namespace vuro
