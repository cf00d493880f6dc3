/*
 * Plays the game by chance through touches, keys and typed text, and now and then through the test
 * server, which moves the player, starts fights or cuts the link. A step looks at a new Screen,
 * picks one action and lets some frames pass; targets touched often lose weight. goHome() is the
 * opposite of that play: it works towards the free home screen until it is there or its patience
 * ends. The random choices draw on one seeded generator, so adding or moving a draw changes all
 * that follow it.
 */
#include "app/monkey/Player.h"

#include "base/Clock.h"
#include "base/Text.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/Player.h"
#include "features/battle/Fights.h"
#include "features/guide/Highlight.h"
#include "features/guide/TouchLayer.h"
#include "features/home/Home.h"
#include "features/login/LoginFlow.h"
#include "features/login/reconnectLogin.h"
#include "features/story/stage.h"
#include "network/TGameSocket.h"
#include "server/Maps.h"
#include "server/features/battle/Fights.h"
#include "server/features/tasks/Plans.h"
#include "server/features/tasks/Tasks.h"
#include "server/features/world/Inhabitants.h"
#include "ui/page/BasePage.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro::monkey {

namespace {

constexpr size_t kTrailLength = 40;
constexpr int kFirstMonster = 10001;
constexpr int kTurnsOfSayingNo = 6;
// goHome() gives up after 90 seconds without a fight. A fight renews them, but only during the
// first 900, so the search ends after about 990 at the latest.
constexpr double kPatienceSeconds = 90, kFightPatienceSeconds = 900;
constexpr std::string_view kQuitButton = "btnExit";  // would end the process

// Node names only, in no order of preference. They count as less attractive in play, rule out the
// home screen while one can be touched, and are what goHome() looks for.
constexpr std::string_view kWaysOut[] = {"btnClose", "close",       "btn_cancel",    "btnCancel",    "btnBack",
                                         "backBtn",  "btnDone",     "btnLBClose",    "btnSkipStory", "btnSkipTalk",
                                         "btnSkip",  "btnContinue", "btnSkipOpening"};

// Inputs at the edges of what a field may take: nothing, a blank, a negative number, one beyond 64
// bits, printf marks with quotes, colour markup, emoji with a line break, and 300 letters.
const std::string kTexts[] = {"",
                              " ",
                              "1",
                              "0",
                              "-1",
                              "50",
                              "99999999999999999999",
                              "花果山",
                              "齐天大圣",
                              "hello",
                              "%s%n\\\"'",
                              "#red<size=99>字</color>#12",
                              "🐒\n🍑",
                              std::string(300, 'W')};

bool isWayOut(const Target& target) { return std::ranges::count(kWaysOut, target.name) > 0; }

// A connection alone isn't enough: the map and the player's own figure must be there as well, and
// no reconnecting may be under way.
bool isInWorld() {
    return TGameSocket::getInstance().isConnected() && MapManager::mMapValid && ObjectMng::getSelfObject() &&
           reconnectLogin::reconnectStatus() == reconnectLogin::Status::Idle;
}

bool isSignedOut() { return IsPageShow("Login") || IsPageShow("ServerUI"); }

// Stricter than having the ground free: a way out that can still be touched means that some window
// is open.
bool isHome(const Screen& screen) {
    return isInWorld() && !Fights::isShown() && !g_ShowStage && !Guide::touchRules().cRect && Home::screen() &&
           Home::screen()->isOnScreen() && screen.isGroundFree() && std::ranges::none_of(screen.targets(), isWayOut);
}

// The mark's own position if its node exists, or else the middle of the guide's rectangle; nothing
// if the guide has none.
std::optional<Vec2> tutorialMark() {
    const auto box = Guide::touchRules().guideRect;
    if (!box) return std::nullopt;
    const Node* mark = Guide::GetOldGuideByIdStep();
    return mark ? mark->toWorld({}) : box->center();
}

// The base weight before wear: a control counts fully, a figure a little less, and close buttons
// and large backgrounds hardly at all, as they'd mostly end what has just been opened.
double interestIn(const Target& target) {
    if (isWayOut(target)) return 0.15;
    if (target.kind == Target::Kind::Backdrop) return 0.1;
    return target.kind == Target::Kind::Figure ? 0.6 : 1;
}

}  // namespace

// Signing in takes its own time, so it replaces the whole step. Otherwise 15 % of the steps leave
// no frame at all, about 78 % leave 2 to 10, and about 7 % leave 30 to 89.
void Player::step() {
    ++steps_;
    if (isSignedOut()) return signInAnew();
    act(Screen());
    // Mostly quicker than a person, and now and then before the server can have answered.
    game_.frames(chance(15) ? 0 : chance(92) ? 2 + static_cast<int>(below(9)) : 30 + static_cast<int>(below(60)));
}

void Player::act(const Screen& screen) {
    if (chance(0.4)) return cutLink();
    if (chance(0.3)) return note("the back key"), game_.press(Key::Escape);
    if (Director::focus() && chance(60)) return typeSomething();
    if (const auto mark = tutorialMark(); mark && chance(50)) return tap(*mark, "the mark");
    // setOut() may refuse, for instance during a fight on the server; then the step goes on to an
    // ordinary touch.
    if (isHome(screen) && chance(25) && setOut()) return;
    if (chance(6)) return tap(anywhere(), "anywhere");
    if (chance(2)) {
        const Vec2 from = anywhere();
        return drag(from, anywhere(), 4, "anywhere");
    }
    if (const Target* target = choose(screen)) use(*target);
}

// Rows of one list share their chance.
const Target* Player::choose(const Screen& screen) {
    // The result points into `screen`, so it is valid only as long as that object.
    std::map<std::string, int> alike;
    for (const Target& target : screen.targets()) ++alike[target.path];
    std::vector<double> weights;
    for (const Target& target : screen.targets()) {
        // The weight is interest / wear / root of the number of targets with the same path. A
        // control used three times has 1 / 4 = 0.25. Of nine equal rows each gets a third, so the
        // list weighs as much as three controls, not nine. A way out always counts as used twice,
        // 0.15 / 3 = 0.05, so that it never wears off.
        const double uses = isWayOut(target) ? 2 : uses_[target.path + target.label];
        // In a fight figures keep a steady wear of 2, as the same few must be touched again and
        // again. For the rest 25 uses are the limit, so no target drops to nothing.
        const double wear = target.kind == Target::Kind::Figure && Fights::isShown() ? 2 : 1 + std::min(uses, 25.0);
        weights.push_back(interestIn(target) / wear / std::sqrt(alike[target.path]));
    }
    // Without weights the distribution would always give 0, an index that an empty list doesn't
    // have.
    if (weights.empty()) return nullptr;
    return &screen.targets()[std::discrete_distribution<size_t>(weights.begin(), weights.end())(random_)];
}

void Player::use(const Target& target) {
    ++uses_[target.path + target.label];
    if (target.kind == Target::Kind::List || chance(4)) {
        // Seven tenths of the way from the centre to a random point, so at most 35 % of the
        // window's width and height in either direction.
        const Vec2 way = (anywhere() - Director::windowSize().center()) * 0.7f;
        return drag(target.point, target.point + way, 4, target.path);
    }
    if (chance(3)) return drag(target.point, target.point, 40, target.path);  // a long press
    tap(target.point, target.path);
    if (chance(5)) tap(target.point, "again");
}

void Player::tap(Vec2 point, const std::string& what) {
    // Checked before the note, so the trail holds only touches that were really sent. The margin
    // keeps near misses away from the button too.
    if (const Node* quit = Hands::findOnScreen(kQuitButton); quit && quit->contains(point, 20)) return;
    note(strformat("tap %.0f,%.0f %s", point.x, point.y, what.c_str()));
    game_.touchAtOnce(point);
}

void Player::drag(Vec2 from, Vec2 to, int frames, const std::string& what) {
    // A drag isn't judged by its points: none is made while the button is on the screen.
    if (game_.sees(kQuitButton)) return;
    note(strformat("drag %.0f,%.0f to %.0f,%.0f %s", from.x, from.y, to.x, to.y, what.c_str()));
    game_.drag(from, to, frames);
}

void Player::typeSomething() {
    const std::string& text = kTexts[below(std::size(kTexts))];
    note("type " + text.substr(0, 30));
    Hands::type(text);
    game_.press(Key::Enter);
}

void Player::cutLink() {
    // Without a connection there is nothing to cut, and `cuts_` must count only real ones.
    if (!onServer()) return;
    ++cuts_;
    note("the link is cut");
    game_.server.cut(kName);
}

// Random walks would never get round to the NPCs, monsters and tasks that are the entrances of half the game; nor would
// the purse last.
bool Player::setOut() {
    server::Player* player = onServer();
    if (!player || server::isFighting(*player)) return false;
    // Instances are mostly left alone, so that what happens in them can run on; one time in ten
    // the player sets out all the same.
    if (server::isInstance(player->role.place.mapId) && chance(90)) return false;
    // Refills the purse on the 1st, 21st, 41st outing and so on.
    if (++outings_ % 20 == 1)
        grant(*player, server::Goods::coin(g_COINS_MONEY, 1'000'000) + server::Goods::coin(g_COINS_COIN, 5000));
    // Of the outings 80 % go to an NPC, 20 % x 65 % = 13 % to a task, and the remaining 7 % to
    // monsters.
    if (chance(80)) return visitNpc(*player);
    if (chance(65)) return takeUpStory(*player), true;
    note("monsters attack");
    // One to five of the same kind, with a number from 10001 to 10006.
    return fightMonsters(*player, std::vector<int>(1 + below(5), kFirstMonster + static_cast<int>(below(6))));
}

bool Player::visitNpc(server::Player& player) {
    // The list is used up before it is filled and shuffled again, so each NPC comes once in a
    // round instead of by luck. Left out are those in instances and on maps without an entrance.
    if (npcsToVisit_.empty()) {
        for (const NpcRow& npc : NpcInfoConf::data()) {
            if (!server::isInstance(npc.mapId) && server::entranceOf(npc.mapId)) npcsToVisit_.push_back(npc.npcId);
        }
        std::ranges::shuffle(npcsToVisit_, random_);
    }
    const NpcRow& npc = *NpcInfoConf::getDataById(npcsToVisit_.back());
    npcsToVisit_.pop_back();
    note(valueToString("travel to NPC ", npc.npcId));
    // Puts the player beside the NPC, not on it, so that the figure can be touched.
    game_.server.world.transfer(player, server::freePlaceNear({npc.mapId, {npc.mapX + 2, npc.mapY - 1}}));
    game_.wait(0.7);
    // The figure may not have reached the client yet. The outing counts as made either way.
    if (const BaseObject* figure = ObjectMng::getRealIdObject(server::npcOid(npc.npcId)))
        tap(pointOf(*figure), "the NPC");
    game_.wait(0.4);
    return true;
}

// Stays with the task for a while, as its talks, fights and cut-scenes come only to one who doesn't walk off.
void Player::takeUpStory(server::Player& player) {
    const auto plans = server::tasks::storyPlans();
    const int task = plans[below(plans.size())].id;
    note(valueToString("go on with task ", task));
    server::jumpToStoryTask(player, task);
    // At most 40 turns of half a second, so 20 seconds. A fight or a stage ends it early, and
    // step() plays on from there.
    for (int turn = 0; turn < 40 && !Fights::isShown() && !g_ShowStage; ++turn) {
        game_.wait(0.5);
        const Screen screen;
        // Speech goes first, as a talk has to be tapped on. The task's entry is touched only at
        // turns 0, 8, 16 and so on, which leaves time for what it sets off. Anything else that
        // covers the ground ends the stay.
        if (const Target* line = screen.find("speech")) {
            tap(line->point, line->path);
        } else if (const Target* entry = screen.find(valueToString("homeTask", task)); entry && turn % 8 == 0) {
            tap(entry->point, entry->path);
        } else if (!screen.isGroundFree()) {
            return;
        }
    }
}

bool Player::goHome() {
    note("looking for the way home");
    const double began = Clock::monotonic();
    double lastBusy = began;
    for (int turn = 0; Clock::monotonic() - lastBusy < kPatienceSeconds; ++turn) {
        // Before the look at the screen, so that `screen` shows what the signing in has led to.
        if (isSignedOut()) signInAnew();
        const Screen screen;
        if (isHome(screen)) return true;
        if (Fights::isShown() && Clock::monotonic() - began < kFightPatienceSeconds) lastBusy = Clock::monotonic();
        stepTowardsHome(screen, turn);
        game_.wait(0.4);
    }
    return false;
}

// Tries one thing a turn, from the most to the least certain: the tutorial's mark, a way out, the
// fight's commands, and then whatever is there. It may also do nothing, when the ground is free
// and waiting is all that is left.
void Player::stepTowardsHome(const Screen& screen, int turn) {
    // Not at every turn: a window may lie over the mark.
    if (const auto mark = tutorialMark(); mark && chance(60)) return tap(*mark, "the mark");
    const auto wayOut = std::ranges::find_if(screen.targets(), isWayOut);
    if (wayOut != screen.targets().end()) {
        // A window may ask whether it is really to close.
        const Target* yes = screen.find("btn_sure");
        // For the first turns it takes the way out, even if that means no to a question. From turn
        // 7 on it says yes half the time, in case no leads round in a circle.
        const Target& choice = yes && turn > kTurnsOfSayingNo && chance(50) ? *yes : *wayOut;
        return tap(choice.point, choice.path);
    }
    if (Fights::isShown()) {
        for (const char* name : {"fight", "cmd10"}) {
            if (const Target* command = screen.find(name)) return tap(command->point, command->path);
        }
    }
    if (screen.isGroundFree() || screen.targets().empty()) return;

    // What has no close button: a tip, a line of talk, a question that must be answered.
    const Size window = Director::windowSize();
    // Changes sides, as one of them may be covered: turn 0 touches the right edge, turn 3 the
    // left, turn 6 the right again.
    if (turn % 3 == 0) return tap({window.width * (turn % 2 ? 0.02f : 0.98f), window.height * 0.3f}, "beside it");
    // Screen lists what lies on top first, so the first four belong most likely to what is in the
    // way. The list isn't empty here, so below() never gets 0.
    const Target& offer = screen.targets()[below(std::min<size_t>(screen.targets().size(), 4))];
    tap(offer.point, offer.path);
}

void Player::signInAnew() {
    note("sign in");
    // The old link goes first, so that the login starts without one.
    disconnectSilently();
    setLoginWin(/*changeAccount=*/true);
    game_.wait(1);
    game_.enterWorld(kName);
}

void Player::travelToStart() {
    note("travel to the start");
    server::Player* player = onServer();
    // A player who is fighting or not connected stays where he is; the wait follows in any case.
    if (player && !server::isFighting(*player)) game_.server.world.transfer(*player, server::kStartPlace);
    game_.wait(3);
}

server::Player* Player::onServer() {
    for (server::Player* player : game_.server.world.players()) {
        // Null after a cut until the player is back, so callers must check. An entry of the right
        // name without a connection doesn't count.
        if (player->role.name == kName && player->connection) return player;
    }
    return nullptr;
}

Vec2 Player::anywhere() {
    const Size window = Director::windowSize();
    // Whole numbers from 0 up to one less than the window's size.
    return {static_cast<float>(below(static_cast<size_t>(window.width))),
            static_cast<float>(below(static_cast<size_t>(window.height)))};
}

void Player::note(const std::string& step) {
    // Step number, local time and action. The oldest line goes once there are more than 40, so
    // lastSteps() reads from old to new.
    trail_.push_back(valueToString(steps_, Clock::formatLocalTime(" %H:%M:%S ", Clock::wall()), step));
    if (trail_.size() > kTrailLength) trail_.pop_front();
}

std::string Player::lastSteps() const {
    std::string text;
    for (const std::string& step : trail_) text += step + "\n";
    return text;
}

}  // namespace vuro::monkey
