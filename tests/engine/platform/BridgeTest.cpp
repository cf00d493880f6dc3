/*
 * Checks how calls between the scripts' side and the platform are answered and how native events
 * and crashes are passed on. The bridge is one shared instance: setAnswers() gives it a table,
 * gameInterfaceCall0() looks answers up there and records the command, and callbacks may call back
 * into it. NativeEvents holds early events until settle(). The crash test lets a child process die
 * and reads the files it left.
 */
#include <csignal>

#include "base/Json.h"
#include "engine/io/Files.h"
#include "engine/platform/CrashTrace.h"
#include "engine/platform/KMGameInterface.h"
#include "support/Sandbox.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using BridgeTest = Sandbox;
using CrashTraceDeathTest = Sandbox;

TEST_F(BridgeTest, AnswersFromItsTableAndKeepsArgumentsApart) {
    KMGameInterface& bridge = KMGameInterface::getInstance();
    // A key is the name joined with its arguments by commas. ("config", "a") finds "config,a" and
    // gives 1; an argument without an entry of its own falls back to "config".
    bridge.setAnswers(*parseJson(R"({"config,a": 1, "config": "any", "info": {"w": 2}})"));
    EXPECT_EQ(gameInterfaceCall0("config", {"a"}), "1");
    EXPECT_EQ(gameInterfaceCall0("config", {""}), "any");
    EXPECT_EQ(gameInterfaceCall0("info"), R"({"w":2})");
    bridge.clearRecorded();
    EXPECT_EQ(gameInterfaceCall0(""), "");
    EXPECT_EQ(gameInterfaceCall0("pay", {Value(), true, 2, "a,b"}), "");
    // The call with an empty name leaves no record. Arguments are recorded as separate texts, so
    // "a,b" remains one argument although keys are joined by commas.
    EXPECT_THAT(bridge.recorded(), ElementsAre(KMGameInterface::Command{"pay", {"", "true", "2", "a,b"}}));
}

TEST_F(BridgeTest, ACallbackInsideACommandMayAskAndAnswer) {
    KMGameInterface& bridge = KMGameInterface::getInstance();
    bridge.setAnswers(*parseJson(R"({"showLogin": {"answer": "shown", "callback": "result,0"}, "getSid": "s1"})"));
    std::vector<std::string> heard;
    KMGameInterface::registerEventCall(
        -1,
        [&](int, const std::string& text) {
            // Here the bridge is entered again while showLogin is still running. The nested call
            // gets its own answer, "s1", and the result set next must not replace "shown", which
            // showLogin returns.
            heard.push_back(text + ' ' + gameInterfaceCall0("getSid"));
            bridge.ProcessCommandSetResult("for " + text);
        },
        "test");
    EXPECT_EQ(gameInterfaceCall0("showLogin"), "shown");
    EXPECT_EQ(bridge.raiseCallback("query"), "for query");
    EXPECT_THAT(heard, ElementsAre("result,0 s1", "query s1"));
    // The first callback refers to heard, which ends with the test, while the bridge lives on; an
    // empty callback is registered under the same id and name.
    KMGameInterface::registerEventCall(
        -1, [](int, const std::string&) {}, "test");
}

TEST_F(BridgeTest, EarlyEventsWaitForAllWhoRegisterInOneFrame) {
    NativeEvents events;
    std::vector<std::string> heard;
    // Nobody listens yet, so both events are kept. Delivery waits for settle(), which lets the
    // second listener hear "net" too; id -1 hears any event.
    events.raise(0, "exit");
    events.raise(10, "net");
    events.listen(
        -1, [&](int, const std::string& text) { heard.push_back("all " + text); }, "all");
    events.listen(
        10, [&](int, const std::string& text) { heard.push_back("ten " + text); }, "ten");
    settle();
    EXPECT_THAT(heard, ElementsAre("all exit", "all net", "ten net"));
}

TEST_F(CrashTraceDeathTest, ACrashLeavesATraceAndOneDump) {
    EXPECT_FALSE(CrashTrace::packLastDump(folder));
    // EXPECT_EXIT runs the statement in a child process, so the abort doesn't end the tests, and
    // what the child wrote is still in the folder.
    EXPECT_EXIT((CrashTrace::install(folder), std::abort()), testing::KilledBySignal(SIGABRT), "");
    EXPECT_THAT(Files::read(folder + "/traceback.txt").value_or(""),
                testing::AllOf(testing::StartsWith("signal 6 "), testing::HasSubstr("test_engine")));
    EXPECT_TRUE(CrashTrace::packLastDump(folder));
    EXPECT_THAT(Files::read(folder + "/mini.dmp.gz").value_or(""), testing::StartsWith("\x1F\x8B"));
    // Packing uses the dump up, so a second call finds none.
    EXPECT_FALSE(CrashTrace::packLastDump(folder));
}

}  // namespace
}  // namespace vuro
