/*
 * Fetches voice messages one at a time. A key is first exchanged for an address, then the file is
 * loaded from it, saved and entered in soundFileMap. Success and failure both reach downloadEnd,
 * which reports through ended_ and lets the next entry of waitGetURLList start. waitForGetURL
 * tells that a download runs, and downloadKey tells which.
 */
#include "features/voice/VoiceDownloads.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/PlainName.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "features/voice/Recording.h"
#include "features/voice/Upload.h"
#include "network/http/KMHttpRequest.h"
#include "network/http/Replies.h"

namespace vuro {

namespace {

constexpr double kRequestTimeout = 8, kDownloadTimeout = 30;
constexpr size_t kLongestKey = 64;
constexpr char kTimer[] = "SoundRecMng_downloadTimeout";

// Another player chose it, and it becomes part of an address.
bool isVoiceKey(std::string_view key) { return key.size() <= kLongestKey && isPlainName(key, ""); }

}  // namespace

const VoiceFile* VoiceDownloads::fetched(const std::string& key) const { return findValue(soundFileMap, key); }

void VoiceDownloads::drop(const std::string& key) {
    std::erase_if(waitGetURLList, [&](const PlayEntry& entry) { return entry.strKey == key; });
}

// A start that fails at once has already come back here through downloadEnd, so the loop looks at
// both conditions afresh each time.
void VoiceDownloads::tryDownloadSound() {
    while (!waitForGetURL && !waitGetURLList.empty()) {
        const PlayEntry entry = waitGetURLList.front();
        waitGetURLList.pop_front();
        if (!fetched(entry.strKey)) start(entry);
    }
}

// A running download of the same key goes on. One of another key is displaced, and whileRunning
// ignores its late replies.
void VoiceDownloads::fetchNow(const PlayEntry& entry) {
    drop(entry.strKey);
    if (!waitForGetURL || downloadKey != entry.strKey) start(entry);
}

void VoiceDownloads::clear() {
    KMTimer::killTimer(kTimer);
    waitGetURLList.clear();
    downloadKey.clear();
    waitForGetURL = false;
}

void VoiceDownloads::start(const PlayEntry& entry) {
    ++attempt_;
    waitForGetURL = true;
    downloadKey = entry.strKey;
    // Armed before the request, because a request that fails at once ends in downloadEnd, which
    // must find the timer to kill it. The 30 seconds span both requests.
    KMTimer::delayCall(kTimer, kDownloadTimeout, [this] { fail("下载发生异常，超时结束。", true); });
    tryDownloadOneSound(entry);
}

// Ties a reply to the attempt that asked for it. If attempt 4 is displaced by 5, a reply to 4 no
// longer matches attempt_ and is dropped; after clear, waitForGetURL stops it.
KMHttpRequest::Callback VoiceDownloads::whileRunning(Step step) {
    return [this, step = std::move(step), attempt = attempt_](KMHttpPostFile& reply, bool ok, int code1, int code2) {
        if (waitForGetURL && attempt == attempt_) step(reply, ok, valueToString(code1, "-", code2));
    };
}

void VoiceDownloads::tryDownloadOneSound(const PlayEntry& entry) {
    if (!isVoiceKey(entry.strKey)) return fail("下载音频索引错误。");
    // Lengths from 1 to 21 pass; others are refused before anything is requested.
    if (entry.durTime < 1 || entry.durTime > SoundRecMng::kLongestHeard) return fail("下载音频时间长度异常。");
    const auto onReply = whileRunning([this, entry](KMHttpPostFile& reply, bool ok, const std::string& codes) {
        const Value msg = jsonReply(reply)["msg"];
        const std::string url = msg["url"].isText() ? msg["url"].toText() : "";
        if (!ok || msg["result"].toNumber() != 1 || url.empty())
            return fail("解析音频链接地址返回错误信息，错误号：" + codes);
        tryDownloadSoundDetail({entry.strKey, entry.durTime, url, SoundRecMng::getSaveFilePath(false)});
    });
    if (!KMHttpRequest::HttpPost(settings().g_SoundGet + entry.strKey, Value::table({{"key", entry.strKey}}), onReply,
                                 kRequestTimeout)) {
        fail("下载音频时网络连接失败。");
    }
}

void VoiceDownloads::tryDownloadSoundDetail(const VoiceFile& file) {
    cclogex("download sound url : ", file.soundUrl);
    const auto onReply = whileRunning([this, file](KMHttpPostFile& reply, bool ok, const std::string& codes) {
        // An MP3 file begins either with a frame, whose first byte is FF, or with an ID3 tag.
        const bool isMp3 = isFileReply(reply, "\xFF") || isFileReply(reply, "ID3");
        if (!ok || !isMp3 || !reply.saveRecv(file.soundPath))
            return fail("下载音频文件链接返回错误信息，错误号：" + codes);
        // Entered before downloadEnd, so that fetched already finds the file when ended_ is
        // called.
        soundFileMap[file.strKey] = file;
        downloadEnd(nullptr);
    });
    if (!KMHttpRequest::HttpGet(file.soundUrl, {}, onReply, kRequestTimeout)) fail("无法连接音频文件链接地址。");
}

void VoiceDownloads::fail(std::string text, bool timedOut) {
    const Failure failure{std::move(text), timedOut};
    downloadEnd(&failure);
}

void VoiceDownloads::downloadEnd(const Failure* failure) {
    KMTimer::killTimer(kTimer);
    // The state is cleared before ended_ runs, so the receiver may start another download from
    // there. tryDownloadSound then sees it running and leaves the queue alone.
    waitForGetURL = false;
    ended_(std::exchange(downloadKey, {}), failure);
    tryDownloadSound();
}

}  // namespace vuro
