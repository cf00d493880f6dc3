#include "core/Features.h"
#include "features/lineup/CampFightList.h"
#include "features/lineup/StarFightUI.h"
#include "features/lineup/StarGeneralInfoUI.h"
#include "features/lineup/ZhenFaTipsUI.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr int kFightSet = 2, kBrawl = 3;

void s2c_SpecLineupData(const NetMessage& frame) {
    switch (frame.msg["1"].toInt()) {
        case CampFightList::kLineUpType: return CampFightList::getInstance().SetData(frame.msg);
        case kFightSet: UIManager::callUIFunction("FightSetUI", "SetData", frame.msg); break;
        case kBrawl: UIManager::callUIFunction("KuaFuDLDFightUI", "SetData", frame.msg); break;
    }
}

void s2c_PkLineupData(const NetMessage& frame) {
    if (frame.msg.isTable()) StarFightUI::getInstance().SetData(frame.msg);
}

}  // namespace

void registerLineUps(Features& features) {
    features.window<CampFightList>("CampFightList").opener("ShowDataUI", &CampFightList::ShowDataUI);
    features.window<StarFightUI>("StarFightUI").opener("ShowDataUI", &StarFightUI::ShowDataUI);
    features.window<StarGeneralInfoUI>("StarGeneralInfoUI")
        .opener("showById", &StarGeneralInfoUI::showById)
        .opener("showByTab", &StarGeneralInfoUI::showByTab);
    features.window<ZhenFaTipsUI>("ZhenFaTipsUI");
    features.frame("s2c_SpecLineupData", s2c_SpecLineupData);
    features.frame("s2c_PkLineupData", s2c_PkLineupData);
}

}  // namespace vuro
