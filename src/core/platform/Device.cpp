/*
 * Asks the platform about memory, battery, network and identity, and gives a neutral value when no
 * answer comes. askActivity calls static methods of the Android activity, gameInterfaceCall0
 * carries the commands for the other platforms, and decoded turns the answers of both into tables.
 * The platform kind decides which way a question takes, so setUpDevice has to run before the rest.
 */
#include "core/platform/Device.h"

#include <chrono>

#include "base/Log.h"
#include "core/Settings.h"
#include "core/func/Values.h"
#include "engine/io/Store.h"
#include "engine/net/KMHttpPostFile.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro {

namespace {

constexpr double kUnknownBattery = 90;
// Levels from here up are reported as 100.
constexpr double kNearlyFullBattery = 95;
// A shorter id is neither stored nor accepted from the store.
constexpr size_t kShortestDeviceId = 8;
constexpr int kSpeedRounds = 1000;

constexpr std::pair<std::string_view, Platform::Kind> kPlatformNames[] = {
    {"Windows", Platform::Kind::Windows}, {"Android", Platform::Kind::Android}, {"iPhone", Platform::Kind::IPhone},
    {"iPad", Platform::Kind::IPad},       {"Other", Platform::Kind::Other},
};

std::optional<std::string> askActivity(std::string_view method, const std::vector<Value>& arguments = {}) {
    return KMGameInterface::getInstance().callStaticMethod(
        bridgeCommand(valueToString("AppActivity.", method), arguments));
}

Value decoded(const std::optional<std::string>& answer) {
    // A missing or empty answer never reaches the decoder, which would log it as a JSON error.
    return answer && !answer->empty() ? kmjsondecode(*answer) : Value::table();
}

// Without an underscore the find gives npos, and the whole text is kept.
std::string beforeUnderscore(const std::string& text) { return text.substr(0, text.find('_')); }

// The stored id wins over the offered one, so the id stays the same even if the system later
// reports another. An offered id that is too short is still returned but not stored, so a later,
// longer one can take its place.
std::string keptDeviceId(const std::string& offered) {
    if (std::string kept = Store::getString("curuuid"); kept.size() >= kShortestDeviceId) return kept;
    if (offered.size() >= kShortestDeviceId) Store::setString("curuuid", offered);
    return offered;
}

}  // namespace

void setUpDevice() {
    KMGameInterface::getInstance().setAnswers(settings().bridgeAnswers);
    for (const auto& [name, kind] : kPlatformNames) {
        // Leaves at the first match. A name that isn't in the list leaves the platform kind as it
        // was and is logged.
        if (name == settings().platform) return Platform::setKind(kind);
    }
    cclogex("there is no platform ", settings().platform);
}

std::string gameInterfaceCall(std::string_view command, const std::vector<Value>& arguments) {
    if (!command.empty() && !Platform::isAndroid()) cclog(bridgeCommand(command, arguments).text());
    return gameInterfaceCall0(command, arguments);
}

std::string callAndroidInterface(std::string_view className, std::string_view methodName,
                                 const std::vector<Value>& arguments) {
    if (className.empty() || methodName.empty()) return "";
    std::vector<Value> given = arguments;
    // Removing an argument moves the later ones up: 1, nothing, 3 reaches the method as two
    // arguments.
    std::erase_if(given, [](const Value& argument) { return argument.isNothing(); });
    const auto method = bridgeCommand(valueToString(className, ".", methodName), given);
    return KMGameInterface::getInstance().callStaticMethod(method).value_or("");
}

Value getDeviceMemoryInfo() { return decoded(askActivity("getDeviceMemoryInfo")); }

Value getGameProcessInfo() { return decoded(askActivity("getGameProcessInfo")); }

Value getGameProcessMemoryInfo() {
    if (!Platform::isWindows() && !Platform::isIos()) return decoded(askActivity("getGameMemoryInfo"));
    Value facts = decoded(gameInterfaceCall0("getMemoryInfo"));
    const Value process = decoded(gameInterfaceCall0("getProcessMemoryInfo"));
    if (Platform::isWindows()) {
        // Both answers go into one table, and where they share a name the value of the process
        // wins.
        for (const auto& [name, value] : process.entries()) facts.set(name, value);
        return facts;
    }
    // Only a positive size is taken, so a missing answer doesn't overwrite a total that is already
    // there.
    if (const double total = Value(gameInterfaceCall0("getMemorySize")).toNumber(); total > 0)
        facts.set("totalSize", total);
    // Unlike on Windows, this one process value is picked and the rest of that answer is left out.
    if (process.has("resident_size")) facts.set("resident_size", process["resident_size"]);
    return facts;
}

double getDeviceValidMemorySize() {
    // 2000000 from the activity becomes 2000.
    if (Platform::isAndroid()) return getDeviceMemoryInfo()["availMem"].toNumber() / 1000;
    const Value facts = getGameProcessMemoryInfo();
    // Inactive memory counts as free on iOS.
    return Platform::isIos() ? facts["free_count"].toNumber() + facts["inactive_count"].toNumber()
                             : facts["avail"].toNumber();
}

double getGameMemorySize() {
    const Value memory = getGameProcessInfo()["memoryInfo"];
    return memory["dalvikPrivateDirty"].toNumber() + memory["nativePrivateDirty"].toNumber() +
           memory["otherPrivateDirty"].toNumber();
}

double getMachineSpeed() {
    // The static initialiser runs once, on the first call, which waits for the whole workload.
    // Later calls return the stored seconds.
    static const double g_machineSpeed = [] {
        const auto start = std::chrono::steady_clock::now();  // real time, also while the game's clock is driven
        Platform::testMultiMat4(kSpeedRounds);
        const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        cclogex("machine speed : ", seconds);
        return seconds;
    }();
    return g_machineSpeed;
}

double Func::getBatterPercent(bool tellUnknown) {
    // An answer that isn't a number, or none at all, gives 90.
    if (!Platform::isWindows() && !Platform::isIos())
        return Value(askActivity("getBatterPercent")).toNumber(kUnknownBattery);
    const std::optional<double> level = Value(gameInterfaceCall0("getBatteryLevel", {""})).maybeNumber();
    if (!level) return tellUnknown ? -1 : kUnknownBattery;
    // 97 becomes 100 and 40 stays 40. A negative level passes through only with `tellUnknown`.
    return *level >= kNearlyFullBattery || (*level < 0 && !tellUnknown) ? 100 : *level;
}

std::string Func::getNetworkStatus() { return askActivity("getNetworkStatus").value_or("wifi_2"); }

std::string Func::getActiveNetworkType() {
    return beforeUnderscore(askActivity("getActiveNetworkType").value_or("wifi"));
}

std::optional<std::string> Func::getAndroidDeviceId() { return askActivity("getDeviceId"); }

Value Func::getAndroidPhoneInfo() {
    if (!Platform::isIos()) return decoded(askActivity("getPhoneInfo"));
    const Value phone = decoded(gameInterfaceCall0("getPhoneInfo", {""}));
    const std::string width = phone["width"].toText(), height = phone["height"].toText();
    const std::string version = phone["osversion"].toText(), id = keptDeviceId(phone["uuid"].toText());
    // Size, system version and id each go in under two names, so readers of either name find them.
    return Value::table({{"os_name", "ios"},
                         {"device_width", width},
                         {"width", width},
                         {"device_height", height},
                         {"height", height},
                         {"os_ver", version},
                         {"osver", version},
                         {"device_model", phone["osver"].toText()},
                         {"udid", id},
                         {"devid", id}});
}

std::optional<std::string> Func::getSDDirectory() {
    const auto answer = askActivity("getSDDirectory");
    // No answer stays nothing, so a caller can tell it from an empty path.
    return answer ? std::optional(beforeUnderscore(*answer)) : std::nullopt;
}

void Func::navigateToUrl(std::string_view url) {
    // Any other kind of address is dropped without a log line.
    if (isWebUrl(url)) askActivity("navigateToUrl", {url});
}

void Func::SaveLog(std::string_view text) { askActivity("SaveLog", {Log::masked(text)}); }

}  // namespace vuro
