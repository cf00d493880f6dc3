#pragma once

#include "features/entry/InWorld.h"
#include "model/links/Links.h"
#include "model/player/OwnPlayer.h"
#include "support/CallLog.h"
#include "ui/page/BasePage.h"

namespace vuro {

using Texts = std::vector<std::string>;

// A role in the world, who follows links.
class Linked : public testing::Test {
protected:
    static void setLevel(int level) { OwnPlayer::getInstance().setLevel(level); }

    // The names of the open windows, which it closes.
    static Texts takeWindows() {
        Texts names;
        for (const BasePage* page : BasePage::openPages()) names.push_back(page->GetClassName());
        BasePage::CloseAll();
        return names;
    }

    std::vector<Value> sent(std::string_view script) {
        game.wait(0.2);
        return game.server.receivedScripts(script);
    }

    InWorld game;
};

}  // namespace vuro
