// How the server's fights go for a party that fights automatically: won % / rounds / life left %; of the story, also
// about how many seconds they are shown for. Each fight is begun by its own request; a cell takes in a role of each
// class.
//
//     build/bench_fights          the story, and all other fights at some levels
//     build/bench_fights 35 45    the others at these levels only
//
// It fails when a fight of the story is lost by who has only what the story gives, ends too soon or drags on, and when
// another is no test (see Kind). Such cells bear an exclamation mark.
#include <cmath>
#include <cstdio>

#include "base/Log.h"
#include "base/Random.h"
#include "config/rewards/LevelGiftsConf.h"
#include "config/tasks/ChapterConf.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/Pets.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Parties.h"
#include "server/features/battle/rules/SkillRules.h"
#include "server/features/battle/rules/Tactics.h"
#include "server/features/contests/Contests.h"
#include "server/features/guild/Roster.h"
#include "server/features/guild/war/Match.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Ledger.h"
#include "server/features/tasks/Tasks.h"
#include "server/features/team/Roster.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using namespace server;

constexpr int kJobs[] = {1, 3, 5, 7, 9, 11, 13};  // one of each class
constexpr int kLevelsAChapter = 9;
constexpr int kServer = 101, kTimes = 10;  // that each fight is played, with other dice
constexpr int kPetGoods = 3;               // a type of items
constexpr int kAllOpen = 60;               // the level from which every fight can be had

// How hard a fight is meant to be. In per cent won, in rounds, and in seconds.
struct Kind {
    double leastWon, mostWon, leastRounds, mostRounds, mostSeconds = 0;  // 0: not judged
};
constexpr Kind kStory{95, 100, 2, 5, 30};                                 // plainly
constexpr Kind kFinale{65, 92, 4, 8, 60}, kCommanded{95, 100, 4, 8, 60};  // the end of a chapter, and when one chooses
constexpr Kind kHunt{95, 100, 1, 4};                                      // many times a day, or in passing
constexpr Kind kOrdinary{85, 100, 1.8, 9};                                // nobody should fall asleep
constexpr Kind kTest{40, 99, 2, 12};                                      // of gear, pets and formation
constexpr double kSecondsABlow = 1.7, kTogether = 0.45;                   // as the client shows them

bool allHolds = true;

struct Tally {
    int fights = 0, rounds = 0;
    double won = 0, life = 0;  // per cent, summed up
    double seconds = 0;

    std::string judged(const Kind& kind) const {
        if (fights == 0) return "-";
        const double wins = won / fights, length = std::round(10. * rounds / fights) / 10, shown = seconds / fights;
        const bool judgesTime = kind.mostSeconds > 0;
        const bool holds = wins >= kind.leastWon && wins <= kind.mostWon && length >= kind.leastRounds &&
                           length <= kind.mostRounds && (!judgesTime || shown <= kind.mostSeconds);
        allHolds &= holds;
        char cell[48];
        std::snprintf(cell, sizeof cell, "%.0f/%.1f/%.0f", wins, length, life / fights);
        return valueToString(cell, judgesTime ? valueToString(" ", std::lround(shown), " s") : "", holds ? "" : "!");
    }
};

double lifeLeft(const battle::Battle& battle, int side) {
    int64_t life = 0, most = 0;
    for (const battle::Fighter& one : battle.fighters) {
        if (one.side != side || !one.hasEntered) continue;
        most += one.maxLife();
        life += one.isDead() ? 0 : one.life();
    }
    return 100.0 * double(life) / double(most);
}

enum class Targets { Any, LastFoe };

// The role and its pet use their best attacks, as automatic fighting does unless it is told otherwise, and peerless
// skills are used when they help. A last foe that is aimed at is marked for the star generals, too.
battle::RoundLog playRound(battle::Battle& battle, Targets targets) {
    const int lastFoe = battle.standing(1).back()->index;
    if (targets == Targets::LastFoe) battle.marked[0] = lastFoe;
    for (const battle::Fighter& one : battle.fighters) {
        const bool commanded = one.owner != 0 && (one.kind == battle::Kind::Role || one.isCompanion());
        if (commanded && one.stands()) {
            battle::Command& command = battle.commands[one.index] = {battle::Command::What::CastBest};
            if (targets == Targets::LastFoe) command = {.id = bestAttack(battle, one)};
            if (targets == Targets::LastFoe && !battle::ruleOf(command.id).helps()) command.target = lastFoe;
        }
        if (battle.peerlessReadiness(one) == battle::Readiness::Ready &&
            isWorthUsing(battle, one, *one.peerlessSkill()))
            battle.choosePeerless(one.index);
    }
    return battle.playRound();
}

double secondsOf(const battle::RoundLog& round) {
    const auto isBlow = [](const auto& step) { return std::holds_alternative<battle::Attack>(step.deed); };
    return kSecondsABlow * double(std::ranges::count_if(round.steps, isBlow));
}

// A fight of few rounds wears its foe down: there the life that it takes counts.
void play(const battle::Battle& begun, Targets targets, Tally& tally) {
    const bool wearsDown = begun.mostRounds < FightSetup().mostRounds;
    for (int time = 1; time <= kTimes; ++time) {
        battle::Battle battle = begun;
        battle.dice = battle::Dice(7919 * static_cast<uint64_t>(time));
        battle.takeItem = [](const battle::Fighter&, int) { return false; };
        double seconds = secondsOf(playRound(battle, targets));
        for (; !battle.isOver(); seconds += secondsOf(playRound(battle, targets))) battle.beginRound();
        tally.seconds += seconds * (battle::isCrowded(begun) ? kTogether : 1);
        ++tally.fights;
        tally.rounds += battle.round;
        tally.won += wearsDown ? 100 - lifeLeft(battle, 1) : 100 * (battle.winner() == 0);
        tally.life += lifeLeft(battle, 0);
    }
}

class Contestant {
public:
    Contestant(TestServer& server, int level, int job)
        : server_(server), name_(nextName()), peer_(server, name_, kServer, job) {
        server.options.startLevel = level;
        peer_.enter();
    }

    Player& player() { return server_.player(name_); }
    Role& role() { return peer_.role(); }
    Server& server() { return server_; }
    std::vector<Value> receivedScripts(std::string_view fn) { return peer_.receivedScripts(fn); }
    void ask(std::string_view fn, const Value& data = {}) { peer_.script(fn, data); }
    void send(MessageCode code, const Value& payload) { peer_.send(code, payload); }
    void arrive() { server_.world.arrive(player()); }
    void setState(std::string_view name, const Value& state) {
        role().states.restore(role().states.saved().set(name, state));
    }

    // Plays the fight that has begun, if any, and leaves it and the team as if nothing had been.
    void measure(Tally& tally, Targets targets = Targets::Any) {
        const auto fight = fightOf(player());
        if (!fight) return;
        play(fight->battle(), targets, tally);
        const Team* team = teamOf(player());
        for (Player* one : team ? team->players() : std::vector{&player()}) fight->quit(*one), leaveTeam(*one);
        server_.poll();
        server_.world.transfer(player(), kStartPlace);
        arrive();
    }

private:
    static std::string nextName() {
        static int number = 0;
        return valueToString("试炼", ++number);
    }

    TestServer& server_;
    std::string name_;
    Peer peer_;
};

template <int Activity>
void errand(Contestant& one, int stage) {
    one.setState("errandStages",
                 Value::table({{"day", today()}, {"passed", toSaved(std::map<int, int>{{Activity, stage - 1}})}}));
    startErrand(one.player(), Activity);
}

void starFiends(Contestant& one, int teamSize) {
    Team& team = foundTeam(one.player(), {});
    for (Player* other : one.server().world.players()) {
        if (std::ssize(team.members) < teamSize && other != &one.player()) joinTeam(team, *other);
    }
    errand<kStarFiends>(one, 1);
}

void townErrand(Contestant& one, int) {
    const std::vector<battle::Fighter> party = partyOf(one.player());
    startFight(one.server(), {.sides = {party, tasks::foesOf(*tasks::planOf(30002), party)}});
}

void demonHunt(Contestant& one, int) {
    one.setState("doublePoints", Value::table({{"day", today()}, {"saves", true}}));  // or he is asked first
    huntDemon(one.player());
}

void innerDemon(Contestant& one, int stage) {
    one.setState("innerDemons", Value::table({{"day", today()}, {"stage", stage}, {"challenges", 2}}));
    fightInnerDemon(one.player());
}

void arena(Contestant& one, int rank) {
    one.setState("arena", Value::table({{"day", today()}, {"rank", rank + 1}, {"tries", 1}}));
    one.ask("c2s_pkranking_fight", Value::table({{"rank", rank}}));
}

void campWar(Contestant& one, int) {
    enterCampWar(one.player());
    one.arrive();
    one.ask("cw_join", Value::table({{"op", 1}}));
    Clock::advance(7);
    one.server().poll();
}

void schoolChallenge(Contestant& one, int difficulty) {
    one.ask("ZYTZ_join", Value::table({{"p1", difficulty}}));
    fightSchoolChallenge(one.player());
}

// The strongest beast of the wilds that isn't above him.
void wildBeast(Contestant& one, int mapId) {
    one.server().world.transfer(one.player(), *entranceOf(mapId));
    one.arrive();
    Value objects = Value::list(), beast;
    one.server().world.listingObjects(one.player(), objects);
    for (const Value& object : objects.items()) {
        const int level = object[g_OBJ_LEVEL].toInt();
        if (object[g_OBJ_TYPE].toInt() == OBJECT_MONSTER && level <= one.role().level &&
            level > beast[g_OBJ_LEVEL].toInt())
            beast = object;
    }
    one.server().world.attacked(one.player(), beast[g_OBJ_OID].toInt64());
}

void treasureGuard(Contestant& one, int) {
    constexpr int kMap = 5100, kDigsBefore = 3;
    one.setState("digging", Value::table({{"digs", kDigsBefore}}));
    grant(one.player(), Goods::item(kMap));
    const auto maps = one.role().state<Belongings>().where([](const ItemRecord& item) { return item.id == kMap; });
    one.send(C2S_ITEM_USE, Value::table({{"oid", maps.front().oid}, {"count", 1}}));
}

void convoyRobbery(Contestant& one, int) {
    one.ask("c2s_getConvoyList");
    for (const Value& carts : one.receivedScripts("s2c_getConvoyList")) {
        for (const auto& [id, cart] : carts.entries()) {
            if (!fightOf(one.player())) one.ask("c2s_robConvoy", Value::table({{"charid", id}}));
        }
    }
}

void joinGuild(Contestant& one) {
    if (!guildOf(one.server(), one.role()))
        admit(one.server(), *guildsOf(one.server(), kServer).front(), memberFor(one.role()));
}

void guildCoop(Contestant& one, int) { startCoop(one.player()); }
void guildErrand(Contestant& one, int) { startGuildErrand(one.player()); }
void guildBoss(Contestant& one, int) { one.ask("c2s_fb_fight"); }

// The one whose foes have the role's level.
void guildChallenge(Contestant& one, int) {
    const int level = std::clamp((one.role().level - 26) / 4, 1, 15);
    Value passed = Value::list();
    while (std::ssize(passed.items()) < level - 1) passed.append(Value::table());
    one.setState("guildChallenge", Value::table({{"byLevel", passed}}));
    one.ask("BPTZ_C2S_3", Value::table({{"guan", level}}));
}

void guildGauntlet(Contestant& one, int) {
    enterGauntlet(one.player());
    one.arrive();
    Value objects = Value::list();
    one.server().world.listingObjects(one.player(), objects);
    for (const Value& object : objects.items()) one.server().world.attacked(one.player(), object[g_OBJ_OID].toInt64());
}

// What stands before a unit of that kind has fallen; the beasts are free.
void guildWar(Contestant& one, int kind) {
    if (!matchOf(one.player())) {
        one.ask("CFM_C2S_ENTER");
        one.arrive();
        Clock::advance(Match::kPreparation + 1);
    }
    Match* match = matchOf(one.player());
    if (!match) return;
    one.role().coins[g_COINS_COIN] = 1'000'000;
    match->reviveAtOnce(one.player());
    for (size_t i = 0; i < match->field.units.size(); ++i) {
        WarUnit& unit = match->field.units[i];
        if (static_cast<int>(unit.kind) < std::min(kind, 2)) unit.life = 0;
        if (static_cast<int>(unit.kind) != kind) continue;
        one.role().place.cell = unit.cell;
        match->attack(one.player(), Match::kFirstUnitOid + int64_t(i));
    }
}

template <int Side>
void fightStage(Contestant& one, int chapter, bool last) {
    const auto missions = ChapterConf::missionsOf(*ChapterConf::getDataById(chapter), Side);
    std::map<int, int> stars;
    for (const ChapterConf::Row& row : ChapterConf::data) {
        for (const int id : row.team) stars[id] = 3;
        for (const int id : row.elite) stars[id] = 3;
    }
    one.setState("campaign", Value::table({{"stars", toSaved(stars)}}));
    one.role().energy = g_MAX_VITALITY;
    one.ask(Side == g_MISSION_INDEX_ELITE ? "missionFightElite" : "missionFight",
            Value::table({{"chap", chapter}, {"id", last ? missions.size() - 1 : 0}}));
}

void firstElite(Contestant& one, int chapter) { fightStage<g_MISSION_INDEX_ELITE>(one, chapter, false); }
void lastElite(Contestant& one, int chapter) { fightStage<g_MISSION_INDEX_ELITE>(one, chapter, true); }

struct Row {
    std::string_view name;
    void (*begin)(Contestant&, int stage);
    std::vector<int> stages = {1};
    Kind kind = kOrdinary;
    int level = 1;  // from which it is open, when the request itself doesn't ask
};

const Row kRows[] = {
    {"town errand", townErrand},
    {"wild beast on map", wildBeast, {1002}, kHunt},
    {"treasure's guard", treasureGuard},
    {"convoy robbery", convoyRobbery},
    {"old chapter's first elite", firstElite, {1}, kOrdinary, 20},
    {"old chapter's last elite", lastElite, {1}, kOrdinary, 20},
    {"demon hunt", demonHunt},
    {"outlaws", errand<kOutlawHunt>},
    {"phantoms", errand<1009>},
    {"star fiends, team of", starFiends, {1, 2, 3, 5}, kTest, 60},
    {"wine pool", errand<kWinePool>},
    {"sword array", errand<kSwordArray>, {1, 2, 3, 4}},
    {"other realm", errand<kOtherRealm>, {1, 2, 3}},
    {"generals' gauntlet", errand<kGeneralsGauntlet>, {1, 2, 3, 4}},
    {"generals' gauntlet, end", errand<kGeneralsGauntlet>, {5}, kTest},
    {"inner demon", innerDemon, {1, 8, 15}, kOrdinary, 35},
    {"arena rank", arena, {80, 45}},
    {"top arena rank", arena, {10, 1}, kTest},
    {"school challenge", schoolChallenge, {1, 2}},
    {"hardest school challenge", schoolChallenge, {3}, kTest},
    {"camp war", campWar},
    {"guild errand", guildErrand, {1}, kHunt, 20},
    {"guild bandits", errand<kGuildBandits>},
    {"guild co-op", guildCoop},
    {"guild challenge", guildChallenge},
    {"guild gauntlet", guildGauntlet},
    {"guild boss: life taken", guildBoss, {1}, kTest},
    {"guild war: guard", guildWar, {0}},
    {"guild war: general", guildWar, {1}},
    {"guild war: commander", guildWar, {2}, kTest},
    {"guild war: beast", guildWar, {3, 4}},
};

void printRow(std::string_view name, const std::vector<std::string>& cells) {
    std::printf("%-28.*s", static_cast<int>(name.size()), name.data());
    for (const std::string& cell : cells) std::printf("%16s", cell.c_str());
    std::puts("");
    std::fflush(stdout);
}

void printOthers(const std::vector<int>& levels) {
    std::map<std::pair<const Row*, int>, std::vector<std::string>> table;
    std::vector<std::string> heads;
    for (const int level : levels) {
        heads.push_back(std::to_string(level));
        TestServer server;
        server.options.inhabited = true;
        std::deque<Contestant> contestants;
        for (const int job : kJobs) joinGuild(contestants.emplace_back(server, level, job));
        for (const Row& row : kRows) {
            for (const int stage : row.stages) {
                Tally tally;
                for (Contestant& one : contestants) {
                    if (level < row.level) continue;
                    row.begin(one, stage);
                    one.measure(tally);
                }
                table[{&row, stage}].push_back(tally.judged(row.kind));
                allHolds &= tally.fights > 0 || level < kAllOpen;
            }
        }
    }
    printRow("level", heads);
    for (const Row& row : kRows) {
        for (const int stage : row.stages)
            printRow(row.stages.size() > 1 ? valueToString(row.name, " ", stage) : row.name, table[{&row, stage}]);
    }
}

bool isBetterThanWorn(const Role& role, const ItemRow& piece) {
    const auto competes = [&](const ItemRecord& item) {
        const ItemRow& worn = *ItemsConf::getItemsDataByItemId(item.id);
        return item.pos == g_ITEM_POSITION_WILD && worn.subType == piece.subType && worn.level >= piece.level;
    };
    return piece.level <= role.level && role.state<Belongings>().where(competes).empty();
}

// He claims the gifts of his levels, wears and uses whatever he is given, as the client offers it, and learns what he
// can pay. What would make his pet another one stays in the bag.
void useRewards(Contestant& one, const tasks::Plan& plan) {
    if (plan.goal == tasks::Goal::ChoosePet) {
        const int petId = tasks::kFirstPets[one.role().job / 2 % std::size(tasks::kFirstPets)];
        const Pet* pet = grantPet(one.player(), petId, one.role().level);
        one.send(C2S_PET_RECALL, Value::table({{"oid", pet->oid}}));
    }
    for (const LevelGiftsConf::Row& gift : LevelGiftsConf::getDataTb()) {
        if (gift.key <= one.role().level) one.ask("lvlawd_get_award", Value::table({{"level", gift.key}}));
    }
    const auto inBag = [](const ItemRecord& item) { return item.pos == g_ITEM_POSITION_POCKET; };
    for (const ItemRecord& item : one.role().state<Belongings>().where(inBag)) {
        const ItemRow& row = *ItemsConf::getItemsDataByItemId(item.id);
        if (row.isEquipment() && isBetterThanWorn(one.role(), row)) {
            changeItems(one.player(), [&](Belongings& own) {
                own.wear(item.oid, g_ITEM_POSITION_WILD, row.subType);
                return "";
            });
        } else if (!row.isEquipment() && row.type != kPetGoods) {
            one.send(C2S_ITEM_USE, Value::table({{"oid", item.oid}, {"count", 1}}));
        }
    }
    one.ask("c2s_skill_up", Value::table({{"id", 0}}));
}

void printStory() {
    TestServer server;
    server.service<Story>().told = true;
    std::map<std::pair<int, Targets>, Tally> tallies;
    std::map<int, std::array<Tally, 3>> stages;
    for (const int job : kJobs) {
        Contestant one(server, 1, job);
        for (const tasks::Plan& plan : tasks::storyPlans()) {
            const std::vector<battle::Fighter> party = partyOf(one.player());
            for (const Targets targets : {Targets::Any, Targets::LastFoe}) {
                if (plan.foes.empty()) continue;
                startFight(server, {.sides = {party, foesOf(plan, party)}});
                one.measure(tallies[{plan.id, targets}], targets);
            }
            if (tasks::heldPlan(one.player(), plan.id)) reachGoal(one.player(), plan);
            if (tasks::heldPlan(one.player(), plan.id) && !handIn(one.player(), plan)) {
                allHolds = false;
                return void(std::puts("a task of the story can't be handed in"));
            }
            useRewards(one, plan);
            const int chapter = plan.level / kLevelsAChapter;
            if (plan.level % kLevelsAChapter != 0 || chapter > ChapterConf::maxChap) continue;
            fightStage<g_MISSION_INDEX_NORMAL>(one, chapter, true);
            one.measure(stages[chapter][0]);
            firstElite(one, chapter);
            one.measure(stages[chapter][1]);
            lastElite(one, chapter);
            one.measure(stages[chapter][2]);
        }
    }
    printRow("the story", {"automatically", "last foe first"});
    for (const tasks::Plan& plan : tasks::storyPlans()) {
        if (plan.foes.empty()) continue;
        const bool endsChapter = tasks::endsChapter(plan);
        printRow(valueToString("task ", plan.id, ", level ", plan.level),
                 {tallies[{plan.id, Targets::Any}].judged(endsChapter ? kFinale : kStory),
                  tallies[{plan.id, Targets::LastFoe}].judged(endsChapter ? kCommanded : kStory)});
    }
    printRow("at the chapter's level", {"last stage", "first elite", "last elite"});
    for (const auto& [chapter, fights] : stages) {
        const auto& [stage, first, last] = fights;
        printRow(valueToString("chapter ", chapter),
                 {stage.judged(kOrdinary), first.judged(kOrdinary), last.judged(kTest)});
    }
}

}  // namespace
}  // namespace vuro

int main(int count, char** words) {
    using namespace vuro;
    stopClocksAtNoon();
    Random::seed(1);
    Log::setConsole(false);
    std::vector<int> levels;
    for (int i = 1; i < count; ++i) levels.push_back(Value(words[i]).toInt());
    const bool all = levels.empty();
    if (all) printStory();
    printOthers(all ? std::vector{10, 20, 30, 40, 50, 60, 70, 80} : levels);
    return allHolds ? 0 : 1;
}
