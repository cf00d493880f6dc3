/*
 * Plays the game as a person would, by looking at the screen and tapping. An enter method first
 * prepares the role, new or furnished with the rewards of earlier tasks, and playUntil then takes
 * turns until its condition holds. A turn reacts to the most pressing thing in view, waits a
 * moment and turns suspicious log lines into test failures. Progress is read from the server's
 * ledger, not from the screen, so a run that taps without getting anywhere is noticed.
 */
#include "journey/Traveller.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Text.h"
#include "features/battle/Fights.h"
#include "features/guide/Guide.h"
#include "features/guide/Highlight.h"
#include "features/guide/TouchLayer.h"
#include "features/login/LoginFlow.h"
#include "features/story/stage.h"
#include "model/pets/PetInfoData.h"
#include "model/tasks/StoryTaskData.h"
#include "server/features/Pets.h"
#include "server/features/events/Events.h"
#include "server/features/items/Items.h"
#include "server/features/rewards/Claims.h"
#include "server/features/tasks/Records.h"
#include "server/features/tasks/Tasks.h"
#include "support/Misses.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

namespace tasks = server::tasks;

constexpr double kTurnSeconds = 0.4;
constexpr double kPatienceSeconds = 900;  // a chapter's last fight may be lost several times in a row
// With turns of 0.4 seconds this is roughly 1.6 seconds of standing still.
constexpr int kTurnsBeforeTapping = 4;

// The role must already own a weapon, as at(0) throws on an empty result.
void wearWeapon(server::Player& player) {
    server::changeItems(player, [](server::Belongings& own) {
        const auto isWeapon = [](const ItemRecord& item) {
            const ItemRow& row = *ItemsConf::getItemsDataByItemId(item.id);
            return row.isEquipment() && row.subType == g_EQUIP_WEAPON;
        };
        own.wear(own.where(isWeapon).at(0).oid, g_ITEM_POSITION_WILD, g_EQUIP_WEAPON);
        return std::string();
    });
}

// Walks the story in order and stops before taskId itself. An id that is not in the story would
// grant the rewards of all of it.
void giveRewardsBefore(server::Player& player, int taskId) {
    bool hasPet = false;
    for (const tasks::Plan& plan : tasks::storyPlans()) {
        if (plan.id == taskId) break;
        // Granted before the weapon is put on, since it may be this very reward. It is worked out
        // from the role as the earlier rewards have left it.
        server::grant(player, tasks::rewardOf(player.role, plan));
        if (plan.goal == tasks::Goal::WearWeapon) wearWeapon(player);
        hasPet |= plan.goal == tasks::Goal::ChoosePet;
    }
    // Comes after the loop so that the pet gets the level which the role has reached by then.
    if (hasPet) server::grantPet(player, tasks::kFirstPets[0], player.role.level);
}

std::string whatIsOpen() {
    std::string names = valueToString("map ", MapManager::mMapId, g_ShowStage ? ", a story" : "",
                                      Fights::isShown() ? ", a fight" : "", ", guide ", Guide::state().currTaskId);
    for (const BasePage* page : BasePage::openPages()) names += ", " + page->GetClassName();
    return names;
}

}  // namespace

// Sets the server's switches before a role enters. A test can still change them between building
// the traveller and entering.
Traveller::Traveller(Game::Options options) : game(std::move(options)) {
    game.server.options.inhabited = true;
    auto& hub = game.server.service<server::HubRecords>();
    hub.announced = hub.paced = true;
    game.server.service<server::TimedEvents>().running = true;
}

void Traveller::enterAsNewRole(int job) {
    // Connected before entering, so that it is in place when the role is created. It captures job
    // by value because it outlives this call.
    game.server.roleCreated.connect([job](server::Role& role) { role.job = job; });
    game.server.service<server::Story>().told = true;
    game.enterWorld();
}

// The order matters: the rewards need a role in the world, the windows they may open are closed
// next, and the jump to the task comes last, onto a clear screen. The task must have a plan, as
// the result of planOf is dereferenced.
void Traveller::enterAtTask(int taskId, int job) {
    game.server.roleCreated.connect([job](server::Role& role) { role.job = job; });
    game.enterWorld();
    giveRewardsBefore(game.server.player(), taskId);
    const auto pets = server::petsOf(role());
    // A task that asks for the pet to be fielded must find it not yet fielded, or there would be
    // nothing left to do.
    if (!pets.empty() && tasks::planOf(taskId)->goal != tasks::Goal::FieldPet) PetInfoData::requestFight(pets[0].oid);
    game.wait(3);
    BasePage::CloseAll();
    game.server.service<server::Story>().told = true;
    server::jumpToStoryTask(game.server.player(), taskId);
    game.wait(0.5);
}

// Gives -1 when there is no story task, which matches no task id.
int Traveller::storyTask() { return role().state<tasks::Ledger>().storyTask.value_or(-1); }

void Traveller::playUntilTask(int taskId) {
    playUntil([&] { return storyTask() == taskId; });
}

// Tests the condition before each turn, so nothing is tapped if it already holds. A change in the
// held tasks restarts the clock: after one at 100 seconds, the exception comes past 1000 seconds
// and not past 900.
void Traveller::playUntil(const std::function<bool()>& done) {
    Value held;
    for (double movedAt = Clock::monotonic(); !done(); takeTurn()) {
        if (Value now = server::toSaved(role().state<tasks::Ledger>().held); now != held) {
            held = std::move(now);
            movedAt = Clock::monotonic();
        }
        if (Clock::monotonic() - movedAt > kPatienceSeconds)
            throw std::runtime_error(valueToString("stuck at task ", storyTask(), ": ", whatIsOpen()));
    }
}

// Does not enter again: the client has to reconnect by itself, whereas quitAndReturn() goes
// through the login.
void Traveller::cutLink() {
    game.server.cut();
    game.wait(1);
}

void Traveller::quitAndReturn() {
    CloseGameSock([] { setLoginWin(); });
    game.wait(3);
    game.enterWorld();
}

// The first branch that fits decides the turn, and the chain of taps ends at the first widget
// found. Talk and the guide's finger come before fights and windows, since they may lie on top of
// these. A scene that is being watched gets no tap at all.
void Traveller::takeTurn() {
    if (look) look();
    if (g_ShowStage) {
        if (!watchesStories) tapIfSeen("btnSkipStory");
    } else if (tapIfSeen("btnFight") || tapIfSeen("btnindex1__btnSel") || tapIfSeen("speech") || followFinger()) {
        idleTurns_ = 0;
    } else if (Fights::isShown()) {
        tapIfSeen("cmd10");
    } else if (!answerWindow()) {
        tapTask();
    }
    game.wait(kTurnSeconds);
    checkLog();
}

bool Traveller::tapIfSeen(std::string_view widget) {
    if (!game.sees(widget)) return false;
    game.tap(widget);
    return true;
}

// Tries the guide's opening first, then its mark. A mark that is off the screen has to count as
// not followed, or each turn would end here and no window would be answered.
bool Traveller::followFinger() {
    if (const auto hole = Guide::touchRules().guideRect; hole && Guide::touchRules().TouchEnable) {
        game.touch(hole->center());
        return true;
    }
    const Node* mark = Guide::GetOldGuideByIdStep();
    if (!mark || !mark->isOnScreen()) return false;
    game.touch(mark->toWorld({}));
    return true;
}

// Returns whether something was tapped; if not, the turn goes on to the task list. The general
// buttons for closing come last, because they could dismiss a window that wants a real answer.
bool Traveller::answerWindow() {
    if (UIManager::isShow("ChallengeLose")) return tapIfSeen("btnOk");
    if (UIManager::isShow("PetSelect") && tapIfSeen("btn_sure")) return true;
    if (tapIfSeen("choice1") || tapIfSeen("gmItemBtn")) return true;
    if (UIManager::isShow("CommitTaskItemUI")) {
        game.tap("cell1");
        for (int taps = 0; taps < 2; ++taps) {  // the first may only take the item's tip away
            game.wait(kTurnSeconds);
            tapIfSeen("tiJiaoBtn");
        }
        return true;
    }
    return tapIfSeen("opBtn") || tapIfSeen("btnClose") || tapIfSeen("btn_cancel");
}

void Traveller::tapTask() {
    const BaseObject* me = ObjectMng::getSelfObject();
    // Walking or changing maps counts as progress and restarts the count, so a task under way is
    // not tapped again.
    const bool busy = !me || me->IsInMove() || !MapManager::mMapValid;
    idleTurns_ = busy ? 0 : idleTurns_ + 1;
    if (idleTurns_ < kTurnsBeforeTapping) return;
    idleTurns_ = 0;
    // Goes by the client's sorted list and takes its first task. Nothing happens if the list is
    // empty or the entry is not in view.
    if (const auto list = StoryTaskData::tbTaskSortData(); !list.empty())
        tapIfSeen(valueToString("homeTask", list.front()->taskID));
}

// ADD_FAILURE marks the test as failed but lets play go on. Clearing the log afterwards keeps a
// line from being reported again next turn.
void Traveller::checkLog() {
    for (const std::string& line : split(Log::collected(), "\n")) {
        if (tellsOfAMiss(line)) ADD_FAILURE() << line;
    }
    Log::clearCollected();
}

}  // namespace vuro
