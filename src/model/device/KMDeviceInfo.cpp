/*
 * Sorts the device into a speed class and, independently of that, times a matrix workload. The
 * class comes from the CPU text on Android and from the hardware identifier on iOS, which is split
 * into family, major and minor number before classOf rates it. Other platforms get a fixed class.
 */
#include "model/device/KMDeviceInfo.h"

#include <algorithm>
#include <chrono>

#include "base/Json.h"
#include "base/Log.h"
#include "config/DeviceInfoConf.h"
#include "core/platform/Device.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro::KMDeviceInfo {

namespace {

constexpr int kAppleDefault = 1, kOtherDefault = 2;
constexpr size_t kRuns = 50;
constexpr int kRoundsPerRun = 200;
constexpr double kLongestSeconds = 1;

// No prefix is the beginning of another, so the order of the entries does not affect the match.
constexpr std::pair<std::string_view, AppleModel::Family> kNumberedFamilies[] = {{"iPod", AppleModel::IPod},
                                                                                 {"iPad", AppleModel::IPad},
                                                                                 {"Watch", AppleModel::Watch},
                                                                                 {"iPhone", AppleModel::IPhone}};

// Major 10 of the iPhone family gives 4, major 9 gives 3; iPad major 6 gives 2 and 7 gives 3.
// Older models and the remaining families, Unknown included, get the default.
int classOf(const AppleModel& model) {
    if (model.family == AppleModel::IPhone && model.major >= 9) return model.major == 9 ? 3 : 4;
    if (model.family == AppleModel::IPad && model.major >= 6) return model.major == 6 ? 2 : 3;
    return kAppleDefault;
}

// Also runs while the game's clock is driven by hand.
double realSeconds() {
    // The steady clock never runs backwards, but its starting point is arbitrary, so only
    // differences between two readings mean anything.
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

int checkDeviceSpeed() {
    if (Platform::isAndroid()) return DeviceInfoConf::levelOfCpuInfo(callAndroidInterface("AppActivity", "getCpuInfo"));
    if (!Platform::isIos()) return kOtherDefault;
    const Value info = parseJson(gameInterfaceCall0("getPhoneInfo", {""})).value_or(Value());
    const std::string identifier = info["osver"].toText();
    cclog("get apple hardware :" + identifier);
    return classOf(appleKMDeviceInfo(identifier));
}

AppleModel appleKMDeviceInfo(std::string_view identifier) {
    const size_t comma = identifier.find(',');
    // Both sides of the comma must hold something: "iPhone", ",3" and "iPhone10," all give the
    // default model.
    if (comma == identifier.npos || comma == 0 || comma + 1 == identifier.size()) return {};
    const std::string_view name = identifier.substr(0, comma);
    const int minor = Value(identifier.substr(comma + 1)).toInt();
    if (name == "i386") return {AppleModel::Simulator32, 0, minor};
    if (name == "x86_64") return {AppleModel::Simulator64, 0, minor};
    for (const auto& [prefix, family] : kNumberedFamilies) {
        if (!name.starts_with(prefix)) continue;
        if (name == prefix) return {};
        // For "iPhone10,3" the text after the prefix is "10", which becomes the major number, and
        // 3 is the minor one.
        return {family, Value(name.substr(prefix.size())).toInt(), minor};
    }
    return {AppleModel::Unknown, 0, minor};
}

double testMultiTime() {
    return testMultiTime(realSeconds, [] { Platform::testMultiMat4(kRoundsPerRun); });
}

double testMultiTime(double (*clock)(), void (*run)()) {
    std::vector<double> durations;
    const double began = clock();
    double elapsed = 0;
    // The time limit is checked between runs, so a run that has begun is finished.
    while (durations.size() < kRuns && elapsed < kLongestSeconds) {
        const double before = clock();
        run();
        const double after = clock();
        durations.push_back(after - before);
        elapsed = after - began;
    }
    if (elapsed <= 0) return 0;
    std::ranges::sort(durations);
    // The fastest run is left out as an outlier and the next three are averaged, which keeps
    // interrupted runs out of the result. Sorted times of 1, 2, 3 and 4 ms give 3 ms, hence 0.15 s
    // for 50 runs. Below four runs the plain mean is used.
    const double estimate =
        durations.size() >= 4 ? (durations[1] + durations[2] + durations[3]) / 3 : elapsed / double(durations.size());
    return estimate * kRuns;
}

}  // namespace vuro::KMDeviceInfo
