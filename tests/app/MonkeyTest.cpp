// A role of a high level is played at random, against the server with all its features, while the link is cut now and
// then. VURO_MONKEY_SEED and VURO_MONKEY_MINUTES (of game time) make a run different or longer. One with its
// minutes given is also painted, so that textures count and a dead end leaves a picture:
//
//     VURO_MONKEY_SEED=7 VURO_MONKEY_MINUTES=60 build-sanitize/test_app --gtest_filter='*Monkey*/0'

#include <sanitizer/allocator_interface.h>
#include <sanitizer/common_interface_defs.h>

#include <array>

#include "app/monkey/Player.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "base/Random.h"
#include "base/Text.h"
#include "core/KMTimer.h"
#include "engine/Scheduler.h"
#include "engine/render/Atlas.h"
#include "engine/scene/Stage.h"
#include "features/battle/Fights.h"
#include "features/story/stage.h"
#include "fuzz/Mutator.h"
#include "server/features/events/Events.h"
#include "server/features/rewards/Claims.h"
#include "server/features/tasks/Tasks.h"
#include "support/Misses.h"
#include "ui/effects/ResData.h"
#include "ui/page/BasePage.h"
#include "world/Memory.h"
#include "world/fly/FlyManager.h"

namespace vuro {
namespace {

constexpr int kRuns = 4;
constexpr double kDefaultMinutes = 2.5;
constexpr int kStartLevel = 80;
constexpr int kWeekSeconds = 7 * 86400;

// What may come on top of the first quarter's most: caches and windows fill at their first use, and the first quarter
// may end on an empty map.
struct Measure {
    const char* name;
    size_t allowance;
};
constexpr Measure kMeasures[] = {{"nodes", 400},  {"timers", 8},      {"listeners", 30},
                                 {"actions", 60}, {"atlas pages", 1}, {"heap KB", 12000}};
using Census = std::array<size_t, std::size(kMeasures)>;

void addAttachments(const Node& node, size_t& listeners, size_t& actions) {
    const Stage::Attachments attached = Stage::attachmentsOf(node);
    listeners += attached.touchListeners + attached.subscriptions;
    actions += attached.actions;
    for (const auto& nodes : {node.children(), node.innerChildren()}) {
        for (const Node* child : nodes) addAttachments(*child, listeners, actions);
    }
}

Census takeCensus() {
    CheckMemAndClear(/*minMB=*/1e9, /*dialog=*/false, /*check=*/true);  // empties the caches
    size_t listeners = 0, actions = 0;
    addAttachments(*Director::runningScene(), listeners, actions);
    // The software renderer keeps the atlas on the heap, and one glyph holds a whole page of 16 MB.
    const size_t pages = Atlas::pageCount(), pageBytes = size_t{4} * Atlas::kPageSide * Atlas::kPageSide;
    return {Stage::livingNodes(),
            KMTimer::getTimerIdList("").size() + Scheduler::entryCount(),
            listeners,
            actions,
            pages,
            (__sanitizer_get_current_allocated_bytes() - pages * pageBytes) / 1024};
}

class Monkey : public testing::TestWithParam<int> {
protected:
    Monkey() {
        Random::seed(seed);
        std::tm monday{.tm_mday = 28, .tm_mon = 11, .tm_year = 2026 - 1900, .tm_isdst = -1};
        Clock::setWall(double(std::mktime(&monday)) + Random::between(0, kWeekSeconds));
        game.server.options.inhabited = true;
        game.server.options.startLevel = kStartLevel;
        game.server.service<server::Story>().told = true;
        game.server.service<server::HubRecords>().announced = true;
        game.server.service<server::TimedEvents>().running = true;
        running = this;
        __sanitizer_set_death_callback([] { std::fputs(running ? running->whereabouts().c_str() : "", stderr); });
    }
    ~Monkey() override { running = nullptr; }

    std::string whereabouts() const {
        return valueToString("\nSeed ", seed, ", the last steps:\n", player.lastSteps());
    }

    void playFor(double seconds) {
        for (const double end = Clock::monotonic() + seconds; Clock::monotonic() < end;) {
            player.step();
            for (const BasePage* page : BasePage::openPages()) reached.insert(page->GetClassName());
            if (player.steps() % 5 == 0) readLog();
        }
    }

    void readLog() {
        for (const std::string& line : split(Log::collected(), "\n")) {
            if (!tellsOfAMiss(line) && line.find("SCRIPT ERROR") == line.npos) continue;
            if (reported.insert(line.substr(line.find(']') + 1)).second) ADD_FAILURE() << line << whereabouts();
        }
        Log::clearCollected();
    }

    void returnHome() {
        if (!player.goHome()) {
            if (paints) game.shot(valueToString("monkey/stuck", seed, "_", player.steps()));
            std::string offers;
            for (const monkey::Screen screen; const monkey::Target& target : screen.targets())
                offers += "\n" + target.path;
            ADD_FAILURE() << "no way out of a screen that offers:" << offers << whereabouts();
            player.signInAnew();
        }
        readLog();
        game.server.requests = std::vector<TestServer::Request>();  // with their room
        game.server.webRequests.clear();
    }

    static void expectNoGrowth(const std::vector<Census>& censuses) {
        const size_t quarter = censuses.size() / 4;
        for (size_t index = 0; index < std::size(kMeasures); ++index) {
            const auto figure = [index](const Census& census) { return census[index]; };
            const size_t early = figure(std::ranges::max(std::span(censuses).first(quarter), {}, figure));
            const size_t late = figure(std::ranges::min(std::span(censuses).last(quarter), {}, figure));
            std::string all;
            for (const Census& census : censuses) all += valueToString(" ", census[index]);
            std::printf("%s:%s\n", kMeasures[index].name, all.c_str());
            EXPECT_LE(late, early + kMeasures[index].allowance) << kMeasures[index].name << " grow";
        }
    }

    static inline const Monkey* running = nullptr;
    const uint64_t seed = static_cast<uint64_t>(fromEnvironment("VURO_MONKEY_SEED", 1)) + GetParam();
    const bool paints = std::getenv("VURO_MONKEY_MINUTES") != nullptr;
    OnlineGame game{{.draw = paints}};
    monkey::Player player{game, seed};
    std::set<std::string> reached, reported;
};

TEST_P(Monkey, FindsNoErrorNoDeadEndAndNoLeak) {
    SCOPED_TRACE(valueToString("seed ", seed));
    int fights = 0, stories = 0;
    const Subscription countsFights = Fights::events().began.subscribe([&fights] { ++fights; });
    const Subscription countsStories = stage::events().started.subscribe([&stories](auto&&...) { ++stories; });
    game.enterWorld(monkey::Player::kName);
    // The pictures of these stay from their first use on, which may come late in a long run.
    for (const int effect : {6, 7, 10019, 10025, 10037})
        ResCreateByPg2(effect, valueToString("resdata/effect/", effect, ".pg2"));
    for (const bool shown : {true, false}) FlyManager::showMapCloud(shown);

    const double seconds = 60 * fromEnvironment("VURO_MONKEY_MINUTES", kDefaultMinutes);
    const int legs = std::max(4, static_cast<int>(seconds / 120));
    const double began = Clock::monotonic();
    std::vector<Census> censuses;
    for (int leg = 0; leg < legs; ++leg) {
        playFor(seconds / legs);
        returnHome();
        player.travelToStart();  // where each census sees the same map
        returnHome();
        Director::drawFrame();
        censuses.push_back(takeCensus());
    }

    std::string windows;
    for (const std::string& name : reached) windows += " " + name;
    std::printf("%.0f s, %d steps, %d cuts, %d fights, %d stories, %zu windows:%s\n", Clock::monotonic() - began,
                player.steps(), player.cuts(), fights, stories, reached.size(), windows.c_str());
    expectNoGrowth(censuses);
}

INSTANTIATE_TEST_SUITE_P(Seed, Monkey, testing::Range(0, kRuns));

}  // namespace
}  // namespace vuro
