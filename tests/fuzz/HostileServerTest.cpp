// A client in the world gets every message that it has a handler for, with payloads of wrong kinds and with hostile
// values: on the map, with the windows open, during a fight and during a story. It may show nonsense, but must not
// crash, throw or hang, and must be able to sign in again.
// VURO_FUZZ_ROUNDS and VURO_FUZZ_SEED make a run longer or different.

#include <filesystem>
#include <fstream>
#include <set>

#include "base/Guard.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Text.h"
#include "core/Registry.h"
#include "features/battle/Fights.h"
#include "features/battle/fight/CombatState.h"
#include "features/entry/InWorld.h"
#include "features/login/LoginFlow.h"
#include "features/story/stage.h"
#include "fuzz/Mutator.h"
#include "model/rewards/RewardHub.h"
#include "network/Dispatch.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/events/Events.h"
#include "server/features/rewards/Claims.h"
#include "support/Peer.h"
#include "support/Shares.h"
#include "ui/page/OpenBy.h"
#include "ui/page/PlaceholderPage.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

const int kShares = sharesFor("src/features", 50);
// Makes the keys \"0\" to \"62\" known even where no source line spells them out in quotes.
constexpr int kLastNumberedKey = 62;
constexpr int kNearMissesARound = 4;
constexpr int kHighLevel = 80, kBoar = 10001, kSomeStory = 3;

// Taken from the sources, so that a new handler and the fields that it reads are tried without a change here.
struct Vocabulary {
    std::set<std::string> scripts, keys;
    std::map<std::string, std::set<std::string>> featuresNaming;  // by the name of a message or a window
    std::set<std::string> featuresInHub;

    Vocabulary() {
        for (int key = 0; key <= kLastNumberedKey; ++key) keys.insert(std::to_string(key));
        for (const auto& file : std::filesystem::recursive_directory_iterator(VURO_SOURCE "/src")) {
            if (file.path().extension() != ".cpp") continue;
            std::ifstream source(file.path());
            // For features/battle/Fights.cpp the folders begin with \"features\" and \"battle\",
            // and the feature is \"battle\". Files elsewhere get an empty name, which read leaves
            // out of featuresNaming.
            const auto folders = split(file.path().lexically_relative(VURO_SOURCE "/src").string(), "/");
            for (std::string line; std::getline(source, line);) read(line, folders[0] == "features" ? folders[1] : "");
        }
        keys.erase("serverip");  // the client would connect to it
    }

    // Tells whether one of the given features also names this message or window. A name that no
    // feature mentions shares nothing.
    bool shareFeature(const std::string& name, const std::set<std::string>& features) const {
        const auto own = featuresNaming.find(name);
        return own != featuresNaming.end() &&
               std::ranges::any_of(own->second, [&](const std::string& one) { return features.contains(one); });
    }

    void read(const std::string& line, const std::string& feature) {
        // Comes before the test for quotes, since a line can mention HubPage without having any.
        if (line.find("HubPage") != line.npos) featuresInHub.insert(feature);
        if (line.find('"') == line.npos) return;
        // Splitting at the quotes puts the quoted words at the odd places. The line data[\"oid\"]
        // gives data[ and oid and ], so the word is oid and the text before it ends with a
        // bracket, which makes it a key.
        const auto pieces = split(line, "\"");
        for (size_t quoted = 1; quoted < pieces.size(); quoted += 2) {
            const std::string &before = pieces[quoted - 1], &word = pieces[quoted];
            // The registry decides what is a script name, so other quoted words do not become
            // messages.
            if (Registry::instance().findScript(word)) scripts.insert(word);
            if (before.ends_with('[') || before.ends_with("has(")) keys.insert(word);
            // A word that is the name of a module ties its feature to it only on a line that
            // contains window<. Otherwise a feature that merely opens another one's window would
            // count as its owner.
            const bool registers = line.find("window<") != line.npos || !Registry::instance().findModule(word);
            if (registers && !feature.empty()) featuresNaming[word].insert(feature);
        }
    }
};

// The integers lie around the limits of 8, 16, 32 and 64 bits: 4294967296, for one, is 2^32 and no
// longer fits 32 bits. The strings try numbers in words, format signs, paths, a zero byte and
// markup, and the last entries are containers of unexpected shape. If the text did not parse,
// value() would throw before a test starts.
const Value kHostile = parseJson(R"([
    true, false, 0, -1, 0.5, 255, 65536, 2147483647, -2147483648, 4294967296, 9223372036854775807,
    -9223372036854775808, 1e308, -1e308, 1e-300, "", "nan", "inf", "%s%n", "../../../etc/passwd", "a\u0000b",
    "<size=999><img=\"/etc/passwd\"><link=\"#cc", "#999#cc999<99|99>", [], {}, [[[]]], [null, -1, "x"], {"1": {}}
])")
                           .value();

// Small numbers, and ids that the tables know: maps, NPCs, bodies.
const Value kPlausible = Value::list({0, 1, 1, 1, 2, 2, 3, 4, 5, 7, 30, 100, 1001, 1002, 140001, 1000113, "字"});

// Records that hold every field at once, mostly plausible, so that a handler gets as far as the hostile ones.
class Forger {
public:
    Forger(const std::set<std::string>& keys, uint64_t seed) : keys_(keys), random_(seed) {}

    // Draws the mood of one payload first, then builds it: one half of them have 10 percent
    // hostile fields and the other 45. One in five is a list of two records with a bare oid
    // between them.
    Value payload(const Value& oids) {
        oids_ = oids;
        hostilePercent_ = chance(50) ? 10 : 45;
        nestsNumbered_ = chance(50);
        // The inner record has to be emptied before it is rebuilt. Its own nesting fields then
        // receive an empty value, so a payload holds records within a record but no deeper,
        // however often this is called.
        inner_ = {};
        inner_ = record();
        return chance(20) ? Value::list({record(), oneOf(oids_), record()}) : record();
    }

    // A sound payload with a few of its parts spoilt: this gets past the checks of ids and keys.
    Value nearMiss(const Value& samples) {
        Value made = oneOf(samples);
        // One to four changes, each starting again from the top of what the last one left.
        for (uint64_t changes = 1 + random_() % 4; changes > 0; --changes) made = spoil(made);
        return made;
    }

private:
    // Walks down from the root, choosing one entry at random on each level, and replaces the value
    // where it stops. It stops at a value without entries, or with a chance of 8 percent on any
    // level before that. The replacement is empty in 10 percent of cases, hostile in 67.5 (0.9
    // times 0.75) and plausible in 22.5.
    Value spoil(Value value) {
        const auto parts = value.entries();
        if (parts.empty() || chance(8)) return chance(10) ? Value() : oneOf(chance(75) ? kHostile : kPlausible);
        const auto& [key, part] = parts[random_() % parts.size()];
        return value.set(key, spoil(part));
    }

    bool chance(uint64_t percent) { return random_() % 100 < percent; }
    // The list must not be empty, as the remainder by its length would then be a division by zero.
    const Value& oneOf(const Value& list) { return list.items()[random_() % list.length()]; }

    Value record() {
        Value made = Value::table();
        for (const std::string& key : keys_) made.set(key, field(key));
        return made;
    }

    Value field(const std::string& key) {
        // Fields that look like ids mostly get the oid of an object that exists, for a handler
        // that finds no object may return before it reads anything else.
        if (key.ends_with("oid") ? chance(85) : (key == "0" || key == "1") && chance(50)) return oneOf(oids_);
        if (chance(hostilePercent_)) return oneOf(kHostile);
        // Each chance applies to what the earlier lines let through. For a plain key at 10 percent
        // hostile, 10 of 100 values are hostile, 9 are empty, and about 81 go on to the lines
        // below.
        if (chance(10)) return {};
        const bool nests = kNesting.contains(key) || (nestsNumbered_ && key.size() == 1);
        // Nesting keys carry a record in 60 percent of the cases that get here, other keys in 2,
        // so that a record also turns up where a plain value belongs.
        if (chance(nests ? 60 : 2)) return chance(50) ? inner_ : Value::list({inner_, oneOf(oids_)});
        return chance(5) ? oneOf(oids_) : oneOf(kPlausible);
    }

    inline static const std::set<std::string> kNesting{"msg", "info", "feature", "list", "10", "30", "54", "55", "62"};

    // Held by reference, so the set has to outlive the forger.
    const std::set<std::string>& keys_;
    std::mt19937_64 random_;
    uint64_t hostilePercent_ = 0;
    bool nestsNumbered_ = false;
    Value oids_, inner_;
};

// What the real server has sent, by message, as the log tells.
class Samples {
public:
    // Can be called again at any time: it goes through the whole collected log, and seen_ passes
    // over what was read before. A line is remembered from the marker on, so whatever precedes the
    // marker does not make a repeated message look new.
    void readLog() {
        constexpr std::string_view kReceived = "net recv :[", kBetween = "]:[";
        for (const std::string& line : split(Log::collected(), "\n")) {
            // When the first marker is absent, name is npos, the second search finds nothing
            // either, and the line is skipped by the one test on end.
            const size_t name = line.find(kReceived), end = line.find(kBetween, name);
            if (end == line.npos || !seen_.insert(line.substr(name)).second) continue;
            const size_t begin = end + kBetween.size();
            // The last character is the closing bracket. In net recv :[X]:[{}] the payload begins
            // at 15 and the line has 18 characters, so 18 - 15 - 1 = 2 are taken, which is {}. A
            // payload that does not parse becomes an empty value and is not kept.
            const Value payload = parseJson(line.substr(begin, line.size() - begin - 1)).value_or(Value());
            // Script messages are filed under the name of their function and with their data
            // alone, as that is how allMessages names and delivers them.
            if (payload.has("fn")) {
                byName_[payload["fn"].toText()].append(payload["data"]);
            } else if (payload.isTable() && !payload.has("serverip")) {
                byName_[line.substr(name + kReceived.size(), end - name - kReceived.size())].append(payload);
            }
        }
    }

    // An unknown message gets an empty entry, so there is always something to refer to. References
    // into a map stay valid when later calls add more entries.
    const Value& of(const std::string& message) { return byName_[message]; }

private:
    std::set<std::string> seen_;
    std::map<std::string, Value> byName_;
};

// Samples are filed under name, while handlerName is what the sources call the handler, which is
// how shareFeature finds its feature. For scripts the two are the same.
struct Message {
    std::string name, handlerName;
    std::function<void(const Value&)> deliver;
};

// Straight to the handlers: the readers before them have tests of their own.
std::vector<Message> allMessages(const Vocabulary& vocabulary) {
    std::vector<Message> messages;
    for (const ProtocolEntry& entry : protocol()) {
        const auto* handler = findHandler(entry);
        if (!handler) continue;
        // A handler found under the entry's own handler name keeps that name. For others the name
        // is made up from On_ and the message, to match how the sources register them.
        const bool isNamed = handler == Registry::instance().findFrameHandler(entry.handler);
        messages.push_back({std::string(entry.name),
                            isNamed ? std::string(entry.handler) : valueToString("On_", entry.name),
                            [handler](const Value& payload) { (*handler)({payload}); }});
    }
    for (const std::string& fn : vocabulary.scripts) {
        // Scripts go through the common entry for sub-messages, wrapped with their function name
        // as on the wire.
        messages.push_back({fn, fn, [fn](const Value& data) {
                                onSubMessageReceive(Value::table({{"fn", fn}, {"data", data}}));
                            }});
    }
    return messages;
}

class HostileServer : public testing::TestWithParam<int> {
protected:
    explicit HostileServer(bool paints = true) : game({.draw = paints, .frame = {640, 360}}) {}

    void enter(int level) {
        // The options are set before anyone enters, and the neighbour goes in before the client,
        // so that he is already there when it arrives. The log is read last: by then it holds the
        // messages of a normal entry, which are the first samples.
        game.server.options.inhabited = true;
        game.server.options.startLevel = level;
        neighbour.enter();
        game.enterWorld();
        welcome();
        samples.readLog();
    }

    void welcome() {
        // Gives 1099511767777. The cast is needed because a shift by 40 does not fit a 32-bit int.
        const int64_t firstNpc = (int64_t{1} << 40) + 140001;
        oids = Value::list({game.server.player("程远山").role.oid(), neighbour.oid(), firstNpc});
        // Must be set before the wait, since isWorldWhole compares the current map with it.
        home = MapManager::mMapId;
        ASSERT_TRUE(game.waitUntil([this] { return isWorldWhole(); }))
            << "on map " << MapManager::mMapId << " with " << ObjectMng::allObjects().size() << " objects";
    }

    // True when the client is connected, on the map where it entered, and still knows all three
    // objects whose oids the payloads use. Without these, handlers would turn most payloads down
    // early.
    bool isWorldWhole() const {
        const auto exists = [](const Value& oid) { return ObjectMng::getRealIdObject(oid.toInt64()) != nullptr; };
        return TGameSocket::getInstance().isConnected() && MapManager::mMapValid && MapManager::mMapId == home &&
               std::ranges::all_of(oids.items(), exists);
    }

    void signInAgain() {
        // The client is taken down before its state is reset, and the login window comes only
        // after that. The role is put back on the start place last, because a request still under
        // way could move it again.
        disconnectSilently();
        resetGame();
        setLoginWin();
        game.wait(0.2);  // what the client asked last may still move the role
        game.server.player("程远山").role.place = server::kStartPlace;
        game.enterWorld();
        welcome();
    }

    void forEachMessage(const std::function<void(const Message&)>& attack) {
        const std::vector<Message> messages = allMessages(vocabulary);
        // The messages come partly from scanning the sources. A scan that found next to nothing
        // should fail here and not pass for a clean run.
        ASSERT_GT(messages.size(), 100u);
        // Each share takes every kShares-th message, starting with its own number: with 4 shares,
        // share 1 has 1, 5, 9 and so on. Together the shares cover each message once.
        for (size_t index = GetParam(); index < messages.size(); index += kShares) {
            announce(valueToString(messages[index].name, ", samples: ", samples.of(messages[index].name).length()));
            // Counted anew for each message, so an error is charged to the one that caused it.
            const int errorsBefore = reportedErrorCount();
            attack(messages[index]);
            Director::drawFrame();
            EXPECT_EQ(reportedErrorCount(), errorsBefore) << messages[index].name;
            // A fight or a story may hide the world by right, so it is only outside them that a
            // broken world calls for a new sign-in.
            if (!isWorldWhole() && !g_ShowStage && !Fights::isShown()) signInAgain();
        }
        // Runs even when nothing seems broken, as a last proof that the client can still enter.
        signInAgain();
    }

    // For the sanitizers' report.
    static void announce(const std::string& what) {
        std::puts(what.c_str());
        std::fflush(stdout);
    }

    // `restore` brings back what a payload may have ended.
    void bombard(const Message& message, const std::function<void()>& restore, double share) {
        // An empty payload comes first, and the log is read right after it, so that forge also has
        // the latest samples from the server. Then each hostile value is the whole payload once,
        // before the built ones follow.
        restore();
        message.deliver({});
        samples.readLog();
        for (const Value& payload : kHostile.items()) message.deliver(payload);
        forge(message, restore, rounds * share);
    }

    void forge(const Message& message, const std::function<void()>& restore, double count) {
        // With 20 rounds and a share of 0.4 the count is 8: restore runs at rounds 0 and 4, and
        // rounds 3 and 7 use records built from nothing. The other six send four near misses each,
        // 24 in all. For a message without samples all eight are built from nothing.
        for (int round = 0; round < count; ++round) {
            if (round % 4 == 0) restore();
            const Value& sound = samples.of(message.name);
            if (sound.empty() || round % 4 == 3) {
                message.deliver(forger.payload(oids));
            } else {
                for (int turn = 0; turn < kNearMissesARound; ++turn) message.deliver(forger.nearMiss(sound));
            }
            // Lets the client work with what it has been given, since a bad value may do its harm
            // only when a frame is laid out.
            game.frames();
        }
    }

    OnlineGame game;
    Peer neighbour{game.server, "路人"};
    const Vocabulary vocabulary;
    // The order of these members matters: the forger keeps a reference to the keys of vocabulary,
    // which must be built before it and destroyed after it.
    Forger forger{vocabulary.keys, static_cast<uint64_t>(fromEnvironment("VURO_FUZZ_SEED", 1))};
    const double rounds = fromEnvironment("VURO_FUZZ_ROUNDS", 20);
    Samples samples;
    Value oids;
    int home = 0;
};

// Its frames are laid out but not painted: a hundred windows on top of each other would take minutes.
class HostileServerMidGame : public HostileServer {
protected:
    HostileServerMidGame() : HostileServer(/*paints=*/false) {}
};

// Leaves out names that yield no page, and placeholders, which have no content for a payload to
// upset.
std::vector<BasePage*> builtWindows() {
    std::vector<BasePage*> windows;
    for (const std::string& name : Registry::instance().windowNames()) {
        BasePage* page = GetPageInst(name);
        if (page && !dynamic_cast<PlaceholderPage*>(page)) windows.push_back(page);
    }
    return windows;
}

TEST_P(HostileServer, NoPayloadBreaksTheClient) {
    enter(1);
    forEachMessage([this](const Message& message) {
        bombard(
            message, [] {}, 1);
        game.wait(1);
    });
}

// Most windows can stand together. Those that push each other away take turns with the messages of their own feature,
// and so do the pages of the reward hub.
TEST_P(HostileServerMidGame, NoPayloadBreaksAnOpenWindow) {
    game.server.service<server::HubRecords>().announced = true;
    game.server.service<server::TimedEvents>().running = true;
    enter(kHighLevel);
    // A copy from before the attack, because payloads can change or empty the list of the hub.
    const std::vector<HubEntry> hubEntries = RewardHub::btnListData();
    const std::vector<BasePage*> windows = builtWindows();
    std::vector<BasePage*> crowd = windows;
    // Takes crowd by reference: the first call opens every window, and later calls reopen only
    // those left after the selection below.
    const auto openCrowd = [&crowd] {
        for (BasePage* page : crowd) {
            if (!page->IsShow()) page->showSample();
        }
    };
    openCrowd();
    game.frames(10);  // for the answers to what they ask
    // Whatever is no longer shown by now was pushed away by another window, and is tried on its
    // own further down.
    std::erase_if(crowd, [](const BasePage* page) { return !page->IsShow(); });

    forEachMessage([&](const Message& message) {
        bombard(message, openCrowd, 0.4);
        for (BasePage* page : windows) {
            const auto owners = vocabulary.featuresNaming.find(page->GetClassName());
            // Only windows named by a feature that also names the handler are tried, as every
            // window with every message would be far too much.
            if (owners == vocabulary.featuresNaming.end() ||
                !vocabulary.shareFeature(message.handlerName, owners->second))
                continue;
            announce("  " + page->GetClassName());
            // A window that is already open has had its payloads in the crowd. One that is not
            // gets a fifth of the rounds, 4 of 20, with itself opened at each restore.
            if (!page->IsShow())
                forge(
                    message, [page] { page->showSample(); }, rounds / 5);
            page->Show();  // on what the payloads have left in the models
        }
        if (!vocabulary.shareFeature(message.handlerName, vocabulary.featuresInHub)) return;
        std::set<int> types;
        // First the list as the payloads have left it, then the one from the start. The set of
        // types lets each type through once, so the first entry of a type is the one used.
        for (const auto& entries : {RewardHub::btnListData(), hubEntries}) {
            for (const HubEntry& entry : entries) {
                if (!types.insert(entry.type).second) continue;
                // At 20 rounds this is a single one for each page, beginning with the page being
                // opened.
                forge(
                    message, [&] { openBy("RewardUI", "showRewardByType", entry.type, entry.dataId); }, rounds / 20);
            }
        }
    });
}

TEST_P(HostileServerMidGame, NoPayloadBreaksAFight) {
    enter(kHighLevel);
    // Leaves a running fight alone and otherwise gets one going. A client that has lost its world,
    // or whose fight goes on at the server without being shown, signs in again first.
    const auto beInFight = [this] {
        if (Fights::isShown() && !combat().videoPlay) return;
        if (!isWorldWhole() || server::isFighting(game.server.player("程远山"))) signInAgain();
        // Asked again after the sign-in, which may have brought the client back into its old
        // fight. A second fight is not started then; the wait below is for the old one to show.
        if (server::Player& me = game.server.player("程远山"); !server::isFighting(me)) {
            server::battle::Fighter foe = server::monster(kBoar);
            // So much life, together with the 999 rounds, keeps the fight from ending by itself
            // while the messages are tried.
            foe.attributes[server::Attr::MHP] = foe.attributes[server::Attr::HP] = 9'000'000;
            startFight(game.server, {.sides = {server::partyOf(me), {foe, foe}}, .mostRounds = 999});
        }
        ASSERT_TRUE(game.waitUntil([] { return Fights::isShown(); }));
        game.wait(1);
    };
    beInFight();
    if (game.sees("shapebg__fight")) game.tap("shapebg__fight");
    game.tap("cmd10");
    game.wait(8);  // a round, for its messages
    forEachMessage([&](const Message& message) {
        bombard(message, beInFight, 0.4);
        if (game.sees("cmd10")) game.tap("cmd10");  // so that rounds play too
        game.wait(0.5);
    });
}

TEST_P(HostileServerMidGame, NoPayloadBreaksAStory) {
    enter(1);
    const auto beInStory = [this] {
        if (g_ShowStage) return;
        // A story has to start from the map, so a fight that a payload has opened, an invalid map
        // or a lost connection leads to a new sign-in first.
        if (Fights::isShown() || !MapManager::mMapValid || !TGameSocket::getInstance().isConnected()) signInAgain();
        ASSERT_TRUE(stage::init(kSomeStory));
        game.wait(1);
    };
    forEachMessage([&](const Message& message) {
        bombard(message, beInStory, 0.4);
        game.wait(0.5);
    });
}

// The range leaves out its end, so the shares run from 0 to kShares - 1, just the offsets that
// forEachMessage expects.
INSTANTIATE_TEST_SUITE_P(Share, HostileServer, testing::Range(0, kShares));
INSTANTIATE_TEST_SUITE_P(Share, HostileServerMidGame, testing::Range(0, kShares));

}  // namespace
}  // namespace vuro
