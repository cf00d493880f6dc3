#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "base/Json.h"
#include "base/Log.h"
#include "base/Random.h"
#include "config/combat/ExpConf.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/battle/Fights.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro::server {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

enum class Mood { Calm, Wild };

struct Letter {
    std::string text;
    std::optional<int64_t> sender;
    Mood mood = Mood::Calm;
    SAVED_FIELDS(text, sender, mood)
    bool operator==(const Letter&) const = default;
};

struct Mailbox {
    static constexpr char kSavedAs[] = "testMailbox";
    std::vector<Letter> letters{{"welcome"}};
    std::map<int64_t, std::set<std::string>> tags;
    std::map<std::string, std::vector<std::optional<int>>> slots;
    std::array<double, 2> rates{};
    bool open = true;
    SAVED_FIELDS(letters, tags, slots, rates, open)
    bool operator==(const Mailbox&) const = default;
};

class Saving : public testing::Test {
protected:
    ~Saving() override { std::filesystem::remove_all(folder); }

    const std::string folder = testing::TempDir() + "vuro-server-" + Digest::randomText(12);
    const std::string file = folder + "/accounts.json";
};

TEST_F(Saving, TheStateOfRolesAndWorldOutlastsARunThatNeverAsksForIt) {
    const Mailbox full{.letters = {{"\"你好\"\n", INT64_MAX, Mood::Wild}, {}},
                       .tags = {{1, {"a", "b"}}, {INT64_MIN + 1, {}}},
                       .slots = {{"1", {std::nullopt, 5, std::nullopt}}, {"x", {}}},
                       .rates = {0.25, -3},
                       .open = false};
    for (const int run : {1, 2, 3}) {
        TestServer server({.dataFolder = folder});
        Peer anna(server, "anna");
        anna.enter();
        if (run == 1) anna.role().state<Mailbox>() = full, server.state<Mailbox>().letters.clear();
        if (run == 2) anna.walkTo({20, 30});
        if (run != 3) continue;
        EXPECT_EQ(anna.role().state<Mailbox>(), full);
        EXPECT_EQ(server.state<Mailbox>(), Mailbox{.letters = {}});
    }
}

TEST_F(Saving, AnIdleMinuteWritesNothing) {
    stopClocksAtNoon();
    TestServer server({.dataFolder = folder, .startLevel = 60});
    Peer anna(server, "anna");
    anna.enter();
    const auto pass = [&](int seconds) {
        for (; seconds > 0; --seconds) Clock::advance(1), anna.send(C2S_HEARBEAT);
        return Files::read(file);
    };
    const auto before = pass(10);
    ASSERT_TRUE(before);
    EXPECT_EQ(before, pass(60));
}

TEST_F(Saving, AFileWithoutAVersionLoadsAndANewerOneIsLeftAlone) {
    const std::string old = R"({"accounts":[{"username":"anna"}],"roles":[{"charid":10001,"username":"anna","level":7,
        "map":1002,"coins":{"2":55},"data":{"testMailbox":{"open":false}}}])";
    ASSERT_TRUE(Files::write(file, old + R"(,"version":99})"));
    EXPECT_FALSE(Server({.dataFolder = folder}).start());

    ASSERT_TRUE(Files::write(file, old + "}"));
    Server server({.dataFolder = folder});
    const Mailbox& askedEarly = server.state<Mailbox>();
    ASSERT_TRUE(server.start());
    const Role& anna = *server.accounts.findRole(10001);
    EXPECT_EQ(anna.level, 7);
    EXPECT_EQ(anna.coinsOf(g_COINS_MONEY), 55);
    EXPECT_EQ(anna.state<Mailbox>(), Mailbox{.open = false});
    EXPECT_EQ(askedEarly, Mailbox());
}

TEST_F(Saving, ADamagedFileGivesWayToTheLastGoodCopy) {
    {
        TestServer server({.dataFolder = folder});
        Peer anna(server, "anna");
        anna.signIn();
        for (const int level : {5, 6}) anna.role().level = level, server.save();
    }
    for (const std::string& damage : {Files::read(file)->substr(0, 200), std::string(), std::string("[]")}) {
        ASSERT_TRUE(Files::write(file, damage));
        TestServer server({.dataFolder = folder});
        ASSERT_NE(server.accounts.findRoleNamed("anna", 101), nullptr);
        EXPECT_EQ(server.accounts.findRoleNamed("anna", 101)->level, 5);
        EXPECT_EQ(Files::read(file + ".damaged"), damage);
    }
    EXPECT_THAT(Log::collected(), HasSubstr("going on from the last good copy"));

    std::filesystem::remove(file);
    EXPECT_NE(TestServer({.dataFolder = folder}).accounts.findRoleNamed("anna", 101), nullptr);
}

TEST_F(Saving, ACampWarGoesOnWhereTheServerHasLeftIt) {
    stopClocksAtNoon();
    for (const int score : {15, 30}) {  // of one defeat and of two
        TestServer server({.dataFolder = folder, .startLevel = 50});
        Peer anna(server, "anna");
        anna.enter();
        server.world.transfer(server.player(), entranceOf(kCampWarMap).value());
        anna.send(C2S_CHANGEMAP_OK);
        anna.script("cw_set_ctn", Value::table({{"ctn", 1}}));
        anna.script("cw_join", Value::table({{"op", 1}}));
        Clock::advance(7);
        server.settle();
        EXPECT_TRUE(isFighting(server.player()));
        anna.send(C2S_QUIT);
        Clock::advance(7);
        anna.enter();
        server.settle();
        EXPECT_FALSE(isFighting(server.player())) << "who comes back is in no queue";
        anna.script("cw_info");
        EXPECT_EQ(anna.receivedScripts("s2c_cw_info").back()["sc"], score);
    }
    Clock::advance(24 * 3600);
    TestServer server({.dataFolder = folder, .startLevel = 50});
    Peer bert(server, "bert");
    bert.enter();
    bert.script("cw_info");
    EXPECT_EQ(bert.role().place.mapId, kCampWarMap) << "nobody waits for an old day's war";
}

TEST_F(Saving, ASecondServerOnOneFolderDoesNotStart) {
    TestServer first({.dataFolder = folder});
    EXPECT_FALSE(Server({.dataFolder = folder}).start());
    EXPECT_THAT(Log::collected(), HasSubstr("another server is running on " + folder));
}

// To this process, the disk has no room left.
class FullDisk {
public:
    FullDisk() {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &usual_);
        const rlimit none{0, usual_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &usual_); }

private:
    rlimit usual_;
};

TEST_F(Saving, AFullDiskIsToldOnceAndNothingNewIsAccepted) {
    {
        TestServer server({.dataFolder = folder});
        Peer anna(server, "anna"), bert(server, "bert");
        anna.enter();
        bert.signIn();
        {
            const FullDisk disk;
            for (const int level : {5, 6}) {
                anna.role().level = level;
                EXPECT_FALSE(server.save());
            }
            bert.enter();
            for (Peer* peer : {&anna, &bert}) EXPECT_EQ(peer->receivedScripts("Confirm_Ui_3").size(), 1u);
            Clock::advance(31);
            server.settle();
            EXPECT_EQ(anna.received(S2C_SYSTEM_MSG).size(), 2u) << "reminders";
            const Value carl = Value::table({{"user_name", "carl"}, {"user_pw", "x"}});
            EXPECT_THAT(postForm(server, "/login_server_all.php", carl)["msg"].toText(), HasSubstr("暂时无法保存"));
            EXPECT_THAT([&] { Peer(server, "anna", 102).signIn(); },
                        testing::ThrowsMessage<std::runtime_error>(HasSubstr("暂时无法保存")));
        }
        EXPECT_TRUE(server.save());
        EXPECT_EQ(anna.received(S2C_SYSTEM_MSG).size(), 3u);
    }
    TestServer server({.dataFolder = folder});
    EXPECT_EQ(server.accounts.roles().size(), 2u);
    EXPECT_EQ(server.accounts.findRoleNamed("anna", 101)->level, 6);
    EXPECT_EQ(server.accounts.find("carl"), nullptr);
}

void compareSaves(const Value& old, const Value& now, const std::string& place, std::vector<std::string>& faults) {
    if (old.isNothing() || (old.isTable() && old.empty())) {
        faults.push_back(place + " is new: give it a value in old-save.json");
    } else if (!old.isTable() || !now.isTable()) {
        if (old != now) faults.push_back(place + " is lost: players have saved it under this name");
    } else {
        const auto within = [&](const Value& key) { return place + "/" + key.toText(); };
        for (const auto& [key, value] : old.entries()) compareSaves(value, now.get(key), within(key), faults);
        for (const auto& [key, value] : now.entries()) {
            if (!old.has(key)) compareSaves({}, value, within(key), faults);
        }
    }
}

// Every struct is made for the role and for the world; it counts where the file has it, and a new one for both.
Value without(const Value& others, Value states) {
    for (const auto& [name, state] : others.fields()) states.set(name, {});
    return states.set(Mailbox::kSavedAs, {});
}

// A field or struct that gets another name no longer finds what players have saved. So the file holds one of each.
TEST(OldSaveFile, HoldsAllThatIsSavedAndLosesNothing) {
    const Value old = parseJson(Files::read(VURO_SOURCE "/tests/server/old-save.json").value()).value();
    const Value& oldRole = old["roles"][1];
    Accounts accounts;
    ASSERT_TRUE(accounts.restore(old));
    States& ofRole = accounts.roles().at(0)->states;
    EXPECT_TRUE(ofRole.loadAll());
    States ofWorld;
    ofWorld.restore(old["data"]);
    EXPECT_TRUE(ofWorld.loadAll());

    Value now = accounts.saved();
    Value role = now["roles"][1];
    role.set("data", without(old["data"], ofRole.saved()));
    now.set("roles", Value::list({role})).set("data", without(oldRole["data"], ofWorld.saved()));
    std::vector<std::string> faults;
    compareSaves(old, now.set("version", old["version"]), "", faults);
    EXPECT_THAT(faults, testing::IsEmpty());
}

// Each save raises every role's experience by one, and is reported when it is done.
[[noreturn]] void saveForEver(const std::string& folder, int reports) {
    Server server({.dataFolder = folder});
    if (!server.start()) _exit(1);
    for (;;) {
        for (Role* role : server.accounts.roles()) role->state<Mailbox>().tags = {{++role->exp, {}}};
        const int64_t saved = server.accounts.roles().front()->exp;
        if (!server.save() || write(reports, &saved, sizeof saved) < 0) _exit(1);
    }
}

TEST_F(Saving, AServerKilledAtAnyMomentStartsAgainWithItsLastSave) {
    constexpr int kRoles = 3;
    {
        TestServer server({.dataFolder = folder});
        for (int i = 0; i < kRoles; ++i) Peer(server, valueToString("role", i)).signIn();
    }
    for (int life = 0; life < 40; ++life) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0) saveForEver(folder, ends[1]);
        close(ends[1]);
        int64_t reported = 0;
        ASSERT_GT(read(ends[0], &reported, sizeof reported), 0);
        std::this_thread::sleep_for(std::chrono::microseconds(Random::between(0, 20'000)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(ends[0], &reported, sizeof reported) > 0) {
        }
        close(ends[0]);

        Server server({.dataFolder = folder});
        ASSERT_TRUE(server.start());
        ASSERT_EQ(server.accounts.roles().size(), kRoles);
        const int64_t found = server.accounts.roles().front()->exp;
        EXPECT_THAT(found, testing::AnyOf(reported, reported + 1));
        for (const Role* role : server.accounts.roles()) {
            EXPECT_EQ(role->exp, found);
            EXPECT_TRUE(role->state<Mailbox>().tags.contains(found));
        }
    }
    EXPECT_FALSE(Files::exists(file + ".damaged"));
}

TEST(Registration, ASecondHandlerOrStateOfOneNameIsAnError) {
    struct Impostor : Mailbox {};
    Server server;
    EXPECT_THROW(server.onScript("buyEnergy", {}), std::logic_error);
    EXPECT_THROW(server.onFrame(C2S_WALKTO, {}), std::logic_error);
    EXPECT_THROW(server.onPage("/version", {}), std::logic_error);
    server.state<Mailbox>();
    EXPECT_THROW(server.state<Impostor>(), std::logic_error);
}

TEST(Trading, HappensWhollyOrNotAtAll) {
    TestServer server;
    Peer anna(server, "anna");
    anna.enter();
    std::vector<ItemAmount> taken;
    server.itemKeeper = {[](auto&, auto&, auto& given) { return given.size() > 1 ? "背包已满" : ""; },
                         [&](auto&, auto& items, auto&) { taken = items; }};
    anna.role().coins = {{g_COINS_COIN, 10}, {g_COINS_MONEY, 100}};
    const Goods gold = Goods::coin(g_COINS_COIN, 10), prize{.coins = {{g_COINS_MONEY, INT64_MAX}}, .exp = 5};
    const std::tuple<Goods, Goods, std::string> refused[] = {
        {gold + Goods::coin(g_COINS_MONEY, 101), prize, "银两不足"},
        {gold + gold, prize, "元宝不足"},
        {gold + Goods{.energy = 1000}, prize, "体力不足"},
        {Goods::coin(g_COINS_COIN, -1), prize, "数量有误"},
        {gold, prize + Goods::item(301) + Goods::item(302), "背包已满"},
    };
    anna.send(C2S_HEARBEAT);
    const Value before = anna.role().saved();
    for (const auto& [price, reward, notice] : refused) {
        anna.forget();
        EXPECT_FALSE(trade(server.player(), price, reward));
        ASSERT_EQ(anna.frames().size(), 1u);
        EXPECT_EQ(anna.received(S2C_SYSTEM_MSG_ME).at(0)["data"], notice);
        EXPECT_EQ(anna.role().saved(), before);
    }

    EXPECT_TRUE(trade(server.player(), gold + Goods::item(301, 2) + Goods::item(301), prize));
    EXPECT_EQ(anna.received(S2C_COINS).at(0)["1"], 0);
    EXPECT_EQ(anna.received(S2C_COINS).at(0)["2"], INT64_MAX);
    EXPECT_EQ(anna.received(S2C_EXP_LEVEL).at(0)["3"], 5);
    ASSERT_EQ(taken.size(), 1u);
    EXPECT_EQ(taken[0].count, 3);
}

TEST(Trading, ExperienceRaisesLevelsUpToTheTop) {
    TestServer server({.startLevel = 18});
    std::vector<int> risesFrom;
    server.levelRose.connect([&](Player&, int before) { risesFrom.push_back(before); });
    Peer anna(server, "anna"), bert(server, "bert");
    anna.enter();
    bert.enter();
    const int64_t lifeBefore = anna.received(S2C_ABILITY).back()["MHP"].toInt64();

    grant(server.player("anna"), {.exp = *expConf::getPlayerMaxExp(18) + *expConf::getPlayerMaxExp(19) + 7});
    EXPECT_EQ(anna.role().level, 20);
    EXPECT_EQ(anna.role().exp, 7);
    EXPECT_GT(anna.received(S2C_ABILITY).back()["MHP"].toInt64(), lifeBefore);
    for (Peer* peer : {&anna, &bert}) EXPECT_EQ(peer->received(S2C_LEVEL_UP).at(0)["oid"], anna.oid());

    for (int i = 0; i < 2; ++i) grant(server.player("anna"), {.exp = INT64_MAX});
    EXPECT_EQ(anna.role().level, kTopLevel);
    EXPECT_EQ(risesFrom, (std::vector{18, 20}));
}

TEST(Contributions, BonusesFeedTheDerivedAttributesAndLooksReachOnlookers) {
    TestServer server;
    Peer anna(server, "anna"), bert(server, "bert");
    anna.enter();
    bert.enter();
    const Attributes plain = attributesOf(server, anna.role());
    server.addingBonuses.connect(
        [](const Role&, Attributes& bonuses) { bonuses.add("TI", 10), bonuses[Attr::MHP] += 5; });
    server.dressing.connect([](const Role&, Looks& looks) { looks.ck = 108000; });
    sendLooks(server.player("anna"));

    EXPECT_EQ(anna.received(S2C_ABILITY).back()["HP"], plain[Attr::MHP] + 85);
    for (Peer* peer : {&anna, &bert}) EXPECT_EQ(peer->received(S2C_FEATURE).back()["feature"]["ck"], 108000);
}

// Anna asks and changes; Bert only listens.
TEST(News, AreToldOnceAndOnlyInWhatHasChanged) {
    stopClocksAtNoon();
    TestServer server;
    int score = 1;
    server.publish(
        [&](Player& player) {
            player.script("rules", "每胜一场得一分");
            player.script("score", score);
            player.notice(valueToString("第", score, "场"));
        },
        "askScore");
    server.onScript("win", [&](Player&, const Value&) { ++score; });
    Peer anna(server, "anna"), bert(server, "bert");
    for (Peer* peer : {&anna, &bert}) {
        peer->enter();
        EXPECT_THAT(peer->receivedScripts("rules"), SizeIs(1));
        EXPECT_THAT(peer->receivedScripts("score"), ElementsAre(1));
        peer->forget();
    }

    anna.script("win");
    EXPECT_THAT(anna.receivedScripts("score"), ElementsAre(2));
    EXPECT_THAT(bert.receivedScripts("score"), IsEmpty());
    Clock::advance(1);
    server.settle();
    for (Peer* peer : {&anna, &bert}) {
        EXPECT_THAT(peer->receivedScripts("score"), ElementsAre(2));
        EXPECT_THAT(peer->receivedScripts("rules"), IsEmpty());
        EXPECT_THAT(peer->received(S2C_SYSTEM_MSG_ME), IsEmpty()) << "nobody has asked";
    }

    bert.forget();
    bert.script("askScore");
    EXPECT_THAT(bert.receivedScripts("rules"), SizeIs(1));
    EXPECT_THAT(bert.receivedScripts("score"), ElementsAre(2));
}

}  // namespace
}  // namespace vuro::server
