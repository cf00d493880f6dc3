/*
 * Turns script errors and native crash dumps into log text and mails. At start-up the handler and
 * the crash trace are installed and a dump left by an earlier run is mailed; the identity stored
 * by nameRunInCrashes is what labels such a dump later. A script error is masked and logged, then
 * offered to self-repair, and only if that declines is it shown and mailed. Both kinds of mail
 * share the subject helpers and obey g_CloseSendMail.
 */
#include "core/errors/ErrorReports.h"

#include <utility>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Random.h"
#include "base/Text.h"
#include "base/Utf8.h"
#include "core/Settings.h"
#include "core/errors/SelfRepair.h"
#include "core/errors/SendMail.h"
#include "core/state/MyInfo.h"
#include "core/state/Startup.h"
#include "engine/io/Files.h"
#include "engine/platform/CrashTrace.h"
#include "engine/platform/Platform.h"

namespace vuro {

namespace {

constexpr size_t kMostStackBytes = 262144;
// Tables at depths 0 to 5 are opened and one at depth 6 becomes a placeholder, which also ends the
// recursion for a table that contains itself.
constexpr int kDeepestDump = 5;

// Cleared by the first script error that gets as far as mailing and not set again here, so a
// repeating error sends one mail per process.
bool gReportScriptCrash = true;

// Who played, and from when to when.
struct Run {
    // The defaults read live state, so an empty Run is a snapshot of the present session with its
    // end set to now. Giving all four values, as dumpedRun does, bypasses them.
    std::string username = MyInfo.username;
    int64_t charid = MyInfo.charid;
    double started = startup().g_GameStartTime, ended = Clock::wall();
};

std::string subjectHead(const Run& run) {
    if (run.username.empty() || run.charid == 0) return "[ nil ] ";
    return valueToString("[ ", run.username, "-", run.charid, " ] ");
}

// The run that left the dump in the folder, or the present one.
Run dumpedRun(std::string_view folder) {
    // The first line is the JSON made by nameRunInCrashes, the second the time the run ended. A
    // missing file becomes empty text, so split must still yield one piece for lines[0].
    const auto lines = split(Files::read(valueToString(folder, CrashTrace::kRunFile)).value_or(""), "\n");
    const auto run = parseJson(lines[0]);
    if (!run || lines.size() < 2) return {};
    return {(*run)["username"].toText(), (*run)["charid"].toInt64(), (*run)["started"].toNumber(),
            Value(lines[1]).toNumber()};
}

std::string subjectTail(std::string_view kind) {
    std::string platform = settings().g_ServerPlatform;
    if (platform.empty()) platform = settings().g_GameChannel;
    if (platform.empty()) platform = "内网";
    return valueToString(" 平台:", platform, " ", kind, " ", Clock::formatLocalTime("[%m-%d %H:%M:%S]", Clock::wall()));
}

std::string section(std::string_view title, std::string_view text) {
    return valueToString("\n\n====================\n", title, "\n====================\n", text);
}

// The limit counts bytes, and the closing note is added after the cut, so a shortened text is
// slightly longer than the limit.
std::string boundedStack() {
    const std::string stack = CrashTrace::stackText();
    return stack.size() <= kMostStackBytes ? stack
                                           : valueToString(utf8::firstBytes(stack, kMostStackBytes), "\n more ... ...");
}

std::string_view typeName(const Value& value) {
    if (value.isNothing()) return "nil";
    if (value.isBoolean()) return "boolean";
    if (value.isNumber()) return "number";
    return value.isText() ? "string" : "opaque";
}

}  // namespace

// The handler goes in first so that script errors in the later steps are already caught. The slash
// is added for uploadMiniDmp, which joins folder and file name directly.
void setUpErrorReports() {
    setErrorHandler(G_TRACKBACK);
    const std::string folder = Files::writableFolder() + "/crash";
    CrashTrace::install(folder);
    if (CrashTrace::packLastDump(folder)) uploadMiniDmp(folder + '/');
}

// Stores a copy, so call it again once the player is known or changes. The keys must match those
// read in dumpedRun.
void nameRunInCrashes() {
    const Run run;
    CrashTrace::describeRun(
        toJson(Value::table({{"username", run.username}, {"charid", run.charid}, {"started", run.started}})));
}

void G_TRACKBACK(const std::string& error) {
    const std::string rule(40, '-');
    const std::string text = Log::masked(valueToString(rule, "\nSCRIPT ERROR: ", error, "\n", tracebackex(), rule));
    cclog(text);
    if (!recover_tryRecoverUpdate(text)) error_process(text);
}

void error_process(const std::string& text) {
    if (settings().g_ShowErrorLog && !text.empty()) errorLogWanted()(Log::masked(text));
    // The exchange stands last on purpose: when mail is closed or the platform is not Android,
    // evaluation stops earlier and the one report is not used up.
    if (settings().g_CloseSendMail || !Platform::isAndroid() || !std::exchange(gReportScriptCrash, false)) return;
    SendMail(settings().errorReportRecipient,
             valueToString(subjectHead({}), "script版本号:", scriptVer, subjectTail("script error")),
             text + section("trackback", boundedStack()) + section("logInfo", Log::collected()));
}

// Created on first use and never destroyed, so it stays valid even while other static objects are
// torn down.
Signal<const std::string&>& errorLogWanted() {
    static auto* const signal = new Signal<const std::string&>;
    return *signal;
}

void uploadMiniDmp(std::string_view folder) {
    if (settings().g_CloseSendMail) return;
    const auto isThere = [folder](std::string_view name) { return Files::exists(valueToString(folder, name)); };
    cclogex("uploadMiniDmp path = ", folder, CrashTrace::kDumpFile);
    if (!isThere(CrashTrace::kDumpFile)) return;

    std::vector<std::string> files{CrashTrace::kDumpFile};
    for (const std::string& trace :
         {valueToString(CrashTrace::kTraceFile, ".gz"), std::string(CrashTrace::kTraceFile)}) {
        // The size is still 1 only while no trace was added, so the plain trace goes along only
        // when the compressed one is absent.
        if (files.size() == 1 && isThere(trace)) files.push_back(trace);
    }
    const Run run = dumpedRun(folder);
    SendMail(settings().dumpReportRecipient,
             valueToString(subjectHead(run), Random::between(100000, 999999), " buildTime:", settings().buildTime,
                           subjectTail("minidmp")),
             run.started > 0 ? valueToString("\nrun time:", run.ended - run.started, "\n") : "", folder, files);
}

// For a table holding a = 1, depth 0 gives an opening brace, a line with a:, a tab, 1 and
// (number), then the closing brace. A negative depth indents like 0.
std::string my_tostringex(const Value& value, int depth) {
    const std::string indent(static_cast<size_t>(std::max(depth, 0)), '\t');
    if (!value.isTable()) return valueToString(indent, value.isNothing() ? "nil" : value, "\t(", typeName(value), ")");
    if (depth > kDeepestDump) return "\t{ ... }";
    if (value.empty()) return indent + "{ }\t(table)";
    std::string text = (depth > 0 ? "\t(table)\n" : "") + indent + '{';
    for (const auto& [key, item] : value.entries())
        text += valueToString("\n\t", indent, key, ":", my_tostringex(item, depth + 1));
    return text + '\n' + indent + '}';
}

std::string tracebackex() { return "stack traceback:\n" + CrashTrace::stackText(); }

}  // namespace vuro
