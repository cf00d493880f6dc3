#include "core/Features.h"
#include "features/links/LinkKinds.h"
#include "features/links/ScreenKeys.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/links/Links.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

void registerGates(Features& features) {
    GameFunctionOpen::events().refused.connect([](std::string_view notice) { tell(notice); });
    OwnPlayer::getInstance().levelUpShown.connect(GameFunctionOpen::updateIconBtnShow);
    // Icons are asked for before the login has told the level.
    OwnPlayer::getInstance().enteredWorld.connect(GameFunctionOpen::updateIconBtnShow);
    features.reset(ResetStage::Models, GameFunctionOpen::resetIconBtnData);
}

}  // namespace

// Links, the server's screen keys, and the gates before them.
void registerLinks(Features& features) {
    FuncKey::dispatcher = followLink;
    features.script("s2cShowUiFn", s2cShowUiFn);
    for (const char* key : {"npcShowTreasureUI", "npcShowPurgatoryUI", "npcShowHeartDemonUI"})
        features.script(key, [key](const Value&) { s2cShowUiFn(Value::table({{"uikey", key}})); });
    features.reset(ResetStage::Models, cancelHunt);
    registerGates(features);
}

}  // namespace vuro
