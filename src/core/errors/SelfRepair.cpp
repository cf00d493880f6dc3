/*
 * Fetches a signed text for the client's channel when an error strikes before the main entry, and
 * unpacks the data files in it into the download folder. The request's callback checks and unpacks
 * the text, stores the outcome in `progress` and then passes the error on to be reported.
 * Meanwhile a timer shows a countdown, reads the same `progress`, holds at the point where the
 * result is due and quits at zero. `progress` must therefore leave Running, or the countdown
 * stands still.
 */
#include "core/errors/SelfRepair.h"

#include <algorithm>
#include <optional>

#include "base/Log.h"
#include "base/Text.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/errors/ErrorReports.h"
#include "core/platform/SendChannel.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/net/KMHttpPostFile.h"

namespace vuro {

namespace {

constexpr std::string_view kMagic = "--[[RECOVER-FILE-1]]--";
constexpr std::string_view kBlockStart = "--[[RECOVER-BEGIN]]--";
constexpr std::string_view kBlockEnd = "--[[RECOVER-END]]--";
constexpr std::string_view kFileLabel = "--FILE:";
constexpr std::string_view kDataExtensions[] = {".json", ".csv",   ".ini", ".txt",   ".map",
                                                ".gltf", ".atlas", ".fnt", ".plist", ".xml"};
constexpr size_t kShortestUrl = 9;

constexpr std::string_view kRepairing = "启动客户端发生异常，正在尝试修复，请稍候。。。";
constexpr std::string_view kRepaired = "启动客户端发生异常，修复结束，请重启客户端进行游戏。";
constexpr std::string_view kNotRepaired = "启动客户端发生异常，修复失败，请重启客户端进行游戏。";
constexpr std::string_view kCountDownTimer = "RepairDialog_countDown";
constexpr int kFirstCount = 40, kResultCount = 30;

enum class Progress { NotTried, Running, Repaired, Failed };
// Moves from NotTried to Running and on to Repaired or Failed, with no way back.
Progress progress = Progress::NotTried;

// Takes the first line off `rest`.
std::string_view takeLine(std::string_view& rest) {
    // CR LF, CR and LF each count as one line end, so "a", CR, LF, "b" gives "a" and leaves "b".
    const std::string_view line = rest.substr(0, rest.find_first_of("\r\n"));
    rest.remove_prefix(line.size());
    if (rest.starts_with('\r')) rest.remove_prefix(1);
    if (rest.starts_with('\n')) rest.remove_prefix(1);
    return line;
}

void skipEmptyLines(std::string_view& rest) {
    // When only line ends are left the search gives npos, and removing more than the size would be
    // undefined.
    rest.remove_prefix(std::min(rest.find_first_not_of("\r\n"), rest.size()));
}

// Takes all up to and including the marker's line, and answers what stood before that line.
std::optional<std::string_view> takeThrough(std::string_view& rest, std::string_view marker) {
    const char* const start = rest.data();
    while (!rest.empty()) {
        // The marker has to fill its line; inside a longer line it is content. The answer reaches
        // up to the marker's first byte, so it keeps the line end before it.
        if (const std::string_view line = takeLine(rest); line == marker) return std::string_view(start, line.data());
    }
    // By now `rest` is used up, which also ends the caller's loop over the blocks.
    return std::nullopt;
}

bool isSigned(std::string_view signatureText, std::string_view blocks) {
    const auto key = Digest::base64Decode(settings().recoverPublicKey);
    const auto signature = Digest::base64Decode(trim(signatureText));
    return key && signature && Digest::isSignedBy(*key, *signature, blocks);
}

bool writeDataFile(std::string_view path, std::string_view content) {
    const bool isData =
        std::ranges::any_of(kDataExtensions, [path](std::string_view end) { return path.ends_with(end); });
    // A good signature doesn't open every path: the name must also have a data extension and pass
    // as a resource path.
    if (isData && Files::isResourcePath(path) &&
        Files::write(valueToString(Files::createDownloadDir(), "/", path), content))
        return true;
    cclogex("self-repair: ", path, " was not written");
    return false;
}

std::string downloadChannel() {
    using enum RecoverChannel::Kind;
    const auto [kind, channel, subChannel] = recover_checkFusionSubChannel();
    const std::string id = !subChannel.empty() ? subChannel : kind == FusionIos ? g_OtherLogin_fusionIos : channel;
    // Percent-encoding leaves dots as they are, and a segment of one or two dots would lead to
    // another folder of the address.
    return id == "." || id == ".." ? g_OtherLogin_trunk : Digest::percentEncode(id);
}

void showCount(int& counter) {
    const auto show = [](std::string_view text, int seconds, bool buttons) {
        RepairDialog::events().changed(seconds > 0 ? valueToString(text, "（", seconds, "）") : std::string(text),
                                       buttons);
    };
    // Counts 40 to 31 show the repair text with 10 to 1. At 30 the result appears without a
    // number, and from 29 to 1 with the count itself.
    if (counter > kResultCount) {
        show(kRepairing, counter - kResultCount, false);
    } else if (progress == Progress::Running) {
        // Returns before the decrement, so the counter stays at 30 while the request runs.
        return show(kRepairing, 0, false);  // the count waits for the result
    } else if (counter > 0) {
        show(progress == Progress::Repaired ? kRepaired : kNotRepaired, counter < kResultCount ? counter : 0, true);
    } else {
        KMTimer::killTimer(kCountDownTimer);
        return Director::quit();
    }
    --counter;
}

}  // namespace

RecoverChannel recover_checkFusionSubChannel() {
    using enum RecoverChannel::Kind;
    if (!isOtherLogin()) return {NoSdk, g_OtherLogin_trunk};
    if (isOtherLogin(g_OtherLogin_fusionIos)) return {FusionIos, FusionSdk::iosChannel(), FusionSdk::iosSubChannel()};
    if (!isOtherLogin(g_OtherLogin_fusionAndroid)) return {Sdk, settings().g_OtherLoginChannel};
    const std::string channel = FusionSdk::androidChannel();
    if (channel.empty()) return {FusionAndroid, g_OtherLogin_fusionAndroid};
    const std::string subChannel = FusionSdk::androidSubChannel();
    return {subChannel.empty() ? FusionAndroid : FusionAndroidSub, channel, subChannel};
}

bool recover_recoverFile(std::string_view text) {
    const std::string_view firstLine = takeLine(text);
    // The signature covers the bytes behind the first line exactly as they came, so it is checked
    // before any block is read or written.
    if (!firstLine.starts_with(kMagic) || !isSigned(firstLine.substr(kMagic.size()), text)) {
        cclog("self-repair: the recover file is not signed");
        return false;
    }
    bool anyWritten = false, allWritten = true;
    while (takeThrough(text, kBlockStart)) {
        skipEmptyLines(text);
        const std::string_view fileLine = takeLine(text);
        if (fileLine.size() <= kFileLabel.size() || !fileLine.starts_with(kFileLabel)) continue;
        skipEmptyLines(text);
        const auto content = takeThrough(text, kBlockEnd);
        if (!content || content->empty()) continue;
        const bool written = writeDataFile(fileLine.substr(kFileLabel.size()), *content);
        // One failed write makes the whole repair count as failed, but the files already written
        // stay.
        anyWritten |= written;
        allWritten &= written;
    }
    return anyWritten && allWritten;
}

bool recover_tryRecoverUpdate(const std::string& crashText) {
    const std::string& baseUrl = settings().g_VersionFileUrl;
    if (startup().G_ENTERMAIN || progress != Progress::NotTried) return false;
    if (baseUrl.size() < kShortestUrl || settings().recoverPublicKey.empty()) return false;

    const auto request = KMHttpPostFile::create();
    request->setPostURL(baseUrl + "channel/" + downloadChannel() + "/updatefile.txt");
    request->registerNotify([crashText](KMHttpPostFile& reply, bool ok, int, int) {
        const bool repaired = ok && reply.resultIsUTF8String() && recover_recoverFile(reply.getRecvInfo());
        progress = repaired ? Progress::Repaired : Progress::Failed;
        error_process(crashText);
    });
    // A request that doesn't start leaves `progress` at NotTried, so the caller reports at once
    // and a later error may try again.
    if (!request->perform()) return false;
    progress = Progress::Running;
    RepairDialog::events().wanted();
    return true;
}

RepairDialog::Events& RepairDialog::events() {
    // Never deleted, so a callback that comes while the program ends still finds the signals.
    static auto* const all = new Events;
    return *all;
}

void RepairDialog::startCountDown() {
    events().changed(std::string(kRepairing), false);
    KMTimer::startTimer(kCountDownTimer, 1, [counter = std::make_shared<int>(kFirstCount)] { showCount(*counter); });
}

}  // namespace vuro
