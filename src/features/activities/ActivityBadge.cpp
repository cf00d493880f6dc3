/*
 * Works out the red circle of the home screen's activity button and sends a chest picture flying
 * to it when a liveness total reaches a chest's step. The circle is rechecked from a timer that
 * markStale sets; the flight starts directly from the two totals passed in.
 */
#include "features/activities/ActivityBadge.h"

#include <algorithm>

#include "config/items/ItemsConf.h"
#include "core/KMTimer.h"
#include "features/home/Home.h"
#include "model/activities/Activities.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/guild/Guild.h"
#include "model/guild/GuildBoss.h"
#include "ui/cells/CellImages.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/TipsLayer.h"

namespace vuro::ActivityBadge {

namespace {

constexpr int kGuildBossIndex = 19;
constexpr int kLeastRiseWithoutFlight = 20;
constexpr Vec2 kWithoutButton{260, 680};

bool calls(const ActivityRow& row) {
    if (row.type != ActivityRow::kTimed || !Activities::checkActivityOpenById(row.id)) return false;
    const ActivityState* state = Activities::getActivityDataById(row.id);
    return state && !state->completeFlag && state->status == ev_status_6 && isAllowed(row);
}

void updateRedCircle() {
    // The liveness chests light the circle on their own, while opFlag silences only the part that
    // comes from running activities.
    Func::checkActivityUIRedCircle(Activities::checkHydjlRedCircle() || (isRedCircle() && !Activities::opFlag()));
    updated();
}

void fly(const ItemRow& chest) {
    const Node* button = Home::getChild("PanelMap__PanelTopBtn__btnActivity");
    // Without the button in the home screen the picture flies to a fixed point instead.
    TipsLayer::Instance().showImageFlyAction(
        make<ImageView>(numberedImage("itemsIcon/", chest.icon)),
        {.to = button ? button->worldBox().center() : kWithoutButton, .endScale = 0.2f, .moveSeconds = 1});
}

}  // namespace

bool isAllowed(const ActivityRow& row) {
    if (row.factionFlag != 1) return true;
    if (Guild::GetFactionId() == 0) return false;
    return row.index != kGuildBossIndex || GuildBoss::IsCanFight();
}

bool isRedCircle() {
    return Activities::getEventListB() && GameFunctionOpen::checkOpenActivity() &&
           std::ranges::any_of(ActivityConf::data(), calls);
}

void markStale() { KMTimer::delayCall("ActivityUI_checkRedCircle", KMTimer::kEveryFrame, updateRedCircle); }

void checkHydjlMoveAction(int oldTotal, int newTotal) {
    if (newTotal - oldTotal >= kLeastRiseWithoutFlight) return;
    // Only the first chest whose step was crossed flies. From 15 to 25 a step of 20 matches, as 15
    // < 20 <= 25; a total that stays or falls matches none. place advances even for an unknown
    // item, which keeps steps and chests paired.
    for (size_t place = 0; const int itemId : ActivityConf::livenessChests().reward) {
        const int step = Activities::lqhyjlTb.at(place++);
        const ItemRow* chest = ItemsConf::getItemsDataByItemId(itemId);
        if (chest && oldTotal < step && step <= newTotal) return fly(*chest);
    }
}

}  // namespace vuro::ActivityBadge
