#pragma once

#include "features/bag/BagGame.h"
#include "model/baby/BabyData.h"
#include "model/links/Links.h"
#include "server/features/baby/Baby.h"

namespace vuro {

// A role of level 50 with a baby, whose window is open.
class BabyGame : public BagGame {
public:
    explicit BabyGame(const std::function<void(server::Baby&)>& shape = {}) : BagGame(50, {.draw = true}) {
        if (shape) shape(baby());
        server.playerStarted(server.player());
        settle();
        FuncKey::goTo("ui_BabyUI");
        settle();
    }

    server::Baby& baby() { return role().state<server::Baby>(); }

    std::vector<Value> sent(int code) const {
        std::vector<Value> requests = server.receivedScripts("L_C2S_M_47");
        std::erase_if(requests, [&](const Value& request) { return request["code"].toInt() != code; });
        return requests;
    }

    void click(std::string_view widget) { BagGame::click(widget), wait(0.2); }  // longer than a double tap
    void agree(std::string_view widget) { click(widget), click("btn_sure"); }
};

}  // namespace vuro
