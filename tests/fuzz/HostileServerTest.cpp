// A client in the world gets every message that it has a handler for, with payloads of wrong kinds and with hostile
// values. It may show nonsense, but must not crash, throw or hang, and must be able to sign in again.
// VURO_FUZZ_ROUNDS and VURO_FUZZ_SEED make a run longer or different.

#include <filesystem>
#include <fstream>
#include <set>

#include "base/Guard.h"
#include "base/Json.h"
#include "base/Text.h"
#include "core/Registry.h"
#include "features/entry/InWorld.h"
#include "features/login/LoginFlow.h"
#include "fuzz/Mutator.h"
#include "network/Dispatch.h"
#include "network/TGameSocket.h"
#include "support/Peer.h"
#include "support/Shares.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

const int kShares = sharesFor("src/features", 30);
constexpr int kLastNumberedKey = 62;

// Taken from the sources, so that a new handler and the fields that it reads are tried without a change here.
struct Vocabulary {
    std::set<std::string> scripts, keys;

    Vocabulary() {
        for (int key = 0; key <= kLastNumberedKey; ++key) keys.insert(std::to_string(key));
        for (const auto& file : std::filesystem::recursive_directory_iterator(VURO_SOURCE "/src")) {
            if (file.path().extension() != ".cpp") continue;
            std::ifstream source(file.path());
            for (std::string line; std::getline(source, line);) read(line);
        }
        keys.erase("serverip");  // the client would connect to it
    }

    void read(const std::string& line) {
        const auto pieces = split(line, "\"");
        for (size_t quoted = 1; quoted < pieces.size(); quoted += 2) {
            const std::string &before = pieces[quoted - 1], &word = pieces[quoted];
            if (Registry::instance().findScript(word)) scripts.insert(word);
            if (before.ends_with('[') || before.ends_with("has(")) keys.insert(word);
        }
    }
};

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

    Value payload(const Value& oids) {
        oids_ = oids;
        hostilePercent_ = chance(50) ? 10 : 45;
        inner_ = {};
        inner_ = record();
        return chance(20) ? Value::list({record(), oneOf(oids_), record()}) : record();
    }

private:
    bool chance(uint64_t percent) { return random_() % 100 < percent; }
    const Value& oneOf(const Value& list) { return list.items()[random_() % list.length()]; }

    Value record() {
        Value made = Value::table();
        for (const std::string& key : keys_) made.set(key, field(key));
        return made;
    }

    Value field(const std::string& key) {
        if (key.ends_with("oid") ? chance(85) : (key == "0" || key == "1") && chance(50)) return oneOf(oids_);
        if (chance(hostilePercent_)) return oneOf(kHostile);
        if (chance(10)) return {};
        if (chance(kNesting.contains(key) ? 60 : 2)) return chance(50) ? inner_ : Value::list({inner_, oneOf(oids_)});
        return chance(5) ? oneOf(oids_) : oneOf(kPlausible);
    }

    inline static const std::set<std::string> kNesting{"msg", "info", "feature", "list", "10", "30", "54", "55", "62"};

    const std::set<std::string>& keys_;
    std::mt19937_64 random_;
    uint64_t hostilePercent_ = 0;
    Value oids_, inner_;
};

struct Message {
    std::string name;
    std::function<void(const Value&)> deliver;
};

// Straight to the handlers: the readers before them have tests of their own.
std::vector<Message> allMessages(const Vocabulary& vocabulary) {
    std::vector<Message> messages;
    for (const ProtocolEntry& entry : protocol()) {
        if (const auto* handler = findHandler(entry))
            messages.push_back({std::string(entry.name), [handler](const Value& payload) { (*handler)({payload}); }});
    }
    for (const std::string& fn : vocabulary.scripts) {
        messages.push_back({fn, [fn](const Value& data) {
                                onSubMessageReceive(Value::table({{"fn", fn}, {"data", data}}));
                            }});
    }
    return messages;
}

class HostileServer : public testing::TestWithParam<int> {
protected:
    HostileServer() {
        game.server.options.inhabited = true;
        neighbour.enter();
        game.enterWorld();
        welcome();
    }

    void welcome() {
        const int64_t firstNpc = (int64_t{1} << 40) + 140001;
        oids = Value::list({game.server.player("李逍遥").role.oid(), neighbour.oid(), firstNpc});
        home = MapManager::mMapId;
        ASSERT_TRUE(game.waitUntil([this] { return isWorldWhole(); }));
    }

    bool isWorldWhole() const {
        const auto exists = [](const Value& oid) { return ObjectMng::getRealIdObject(oid.toInt64()) != nullptr; };
        return TGameSocket::getInstance().isConnected() && MapManager::mMapValid && MapManager::mMapId == home &&
               std::ranges::all_of(oids.items(), exists);
    }

    void signInAgain() {
        disconnectSilently();
        resetGame();
        setLoginWin();
        game.server.player("李逍遥").role.place = server::kStartPlace;
        game.enterWorld();
        welcome();
    }

    OnlineGame game{{.draw = true, .frame = {640, 360}}};
    Peer neighbour{game.server, "路人"};
    Value oids;
    int home = 0;
};

TEST_P(HostileServer, NoPayloadBreaksTheClient) {
    const Vocabulary vocabulary;
    const std::vector<Message> messages = allMessages(vocabulary);
    ASSERT_GT(messages.size(), 100u);
    Forger forger(vocabulary.keys, static_cast<uint64_t>(fromEnvironment("VURO_FUZZ_SEED", 1)));
    const double rounds = fromEnvironment("VURO_FUZZ_ROUNDS", 20);

    for (size_t index = GetParam(); index < messages.size(); index += kShares) {
        const auto& [name, deliver] = messages[index];
        std::printf("%s\n", name.c_str());  // for the sanitizers' report
        std::fflush(stdout);
        const int errorsBefore = reportedErrorCount();
        deliver({});
        for (const Value& payload : kHostile.items()) deliver(payload);
        for (int round = 0; round < rounds; ++round) {
            deliver(forger.payload(oids));
            game.frames();
        }
        game.wait(1);
        Director::step(Director::kFrameSeconds, true);
        EXPECT_EQ(reportedErrorCount(), errorsBefore) << name;
        if (!isWorldWhole()) signInAgain();
    }
    signInAgain();
}

INSTANTIATE_TEST_SUITE_P(Share, HostileServer, testing::Range(0, kShares));

}  // namespace
}  // namespace vuro
