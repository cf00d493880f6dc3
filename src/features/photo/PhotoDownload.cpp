#include <map>

#include "base/Clock.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/func/Url.h"
#include "engine/io/Files.h"
#include "features/photo/GetPhotoManager.h"
#include "features/photo/PhotoErrors.h"
#include "features/photo/PhotoFiles.h"
#include "network/http/KMHttpRequest.h"
#include "network/http/Replies.h"

namespace vuro::GetPhotoManager {

namespace {

constexpr double kReportDelay = 0.1, kRequestTimeout = 5;
constexpr double kFreshSeconds = 300;
constexpr int64_t kSettledSeconds = 48 * 60 * 60;  // the image of an older message changes no more

struct Download : DownloadRequest {
    std::string localDir, tmpPath;

    std::string cachePath(std::string_view name, std::string_view ending = ".jpg") const {
        return valueToString(localDir, "usrimg_", digestName(name), ending);
    }
    void report(const Result& result) const {
        if (pfnCallback) pfnCallback(result);
    }
    void reportSoon(const Result& result) const {
        KMTimer::delayCall("", kReportDelay, [*this, result] { report(result); });
    }
};

std::map<std::string, double> m_cacheInfo;  // when each image was last fetched in this run

void DownloadPhotoCallback(std::string_view status, const Download& download) {
    download.report(downloadFailure(status));
}

struct Question {
    const char* script;
    Value query;
    bool (*accepts)(const KMHttpPostFile&);
    const char* failure;
};

bool isPicture(const KMHttpPostFile& reply) { return isFileReply(reply, "\xFF"); }

bool isAlbum(const KMHttpPostFile& reply) { return jsonReply(reply)["result"] == Value(0); }

void ask(const Download& download, Question question, std::function<void(const KMHttpPostFile&)> onReply) {
    question.query.set("zoneid", download.selfZoneId).set("charid", download.selfUserId).set("key", download.checkKey);
    KMHttpRequest::HttpGetEx(
        settings().g_photoServerUrl + question.script, question.query,
        {.onOk = [onReply = std::move(onReply)](KMHttpPostFile& reply, bool, int, int) { onReply(reply); },
         .onFail = [download, status = question.failure](const auto&) { DownloadPhotoCallback(status, download); },
         .validate = [accepts = question.accepts](KMHttpPostFile& reply, bool, int,
                                                  int) { return KMHttpRequest::Verdict{.good = accepts(reply)}; },
         .timeout = kRequestTimeout,
         .maxTries = 2,
         .retryDelay = 1});
}

Value showQuery(const std::string& pickcode) { return Value::table({{"action", "show"}, {"pickcode", pickcode}}); }

bool store(const KMHttpPostFile& reply, const Download& download, const std::string& path) {
    return reply.saveRecv(download.tmpPath) && MoveFile(download.tmpPath, path);
}

void GetPhotoDownload_Head(const Download& download, const std::string& pickcode, const std::string& refresh) {
    const Result found{0, valueToString(download.imageType), download.cachePath(pickcode + "*" + refresh)};
    if (Files::exists(found.text)) return download.report(found);
    ask(download, {"avatar.php", showQuery(pickcode), isPicture, "121000,1,"}, [=](const KMHttpPostFile& reply) {
        if (!store(reply, download, found.text)) return DownloadPhotoCallback("121000,2,", download);
        download.report(found);
    });
}

// Asked each time: a new picture in the slot has another name in the cache.
void GetPhotoDownload_Head_key(const Download& download) {
    if (settings().g_photoServerUrl.empty()) return download.reportSoon(downloadFailure("120000,1,"));
    const Value query = Value::table({{"action", "url"}, {"tzoneid", download.zoneId}, {"tcharid", download.userId}});
    ask(download, {"avatar.php", query, isAlbum, "120000,2,"}, [=](const KMHttpPostFile& reply) {
        const Value slot = jsonReply(reply)[valueToString("id", download.imageType)];
        if (!slot.has("pickcode")) return DownloadPhotoCallback("120000,3,", download);
        GetPhotoDownload_Head(download, Func::URLDecode(slot["pickcode"].toText()), slot["refresh"].toText());
    });
}

bool isFresh(const std::string& imageKey) {
    const auto fetched = m_cacheInfo.find(imageKey);
    return fetched != m_cacheInfo.end() && Clock::monotonic() - fetched->second < kFreshSeconds;
}

void GetPhotoDownload_Image(const Download& download) {
    if (settings().g_photoServerUrl.empty()) return download.reportSoon(downloadFailure("122000,1,"));
    const std::string key = download.imageKey;
    const std::string kept = download.cachePath(key, "_r.jpg"), shortLived = download.cachePath(key);
    if (Files::exists(kept)) return download.reportSoon({0, key, kept});
    if (isFresh(key) && Files::exists(shortLived)) return download.reportSoon({0, key, shortLived});

    ask(download, {"image.php", showQuery(key), isPicture, "122000,2,"}, [=](const KMHttpPostFile& reply) {
        const bool settled =
            download.msgTime != 0 && download.msgTime < static_cast<int64_t>(Clock::wall()) - kSettledSeconds;
        const std::string& path = settled ? kept : shortLived;
        if (!store(reply, download, path)) return DownloadPhotoCallback("122000,3,", download);
        if (settled) Files::removeFile(shortLived);
        if (download.pfnCallback) m_cacheInfo[key] = Clock::monotonic();
        download.report({0, key, path});
    });
}

}  // namespace

void getImageFromServer(DownloadRequest request) {
    const std::string folder = getUserPhotoPath(request.userId);
    const std::string tmpPath = folder + "dlimg_" + digestName(request.imageKey) + ".jpg";
    const Download download{std::move(request), folder, tmpPath};
    isAvatarSlot(download.imageType) ? GetPhotoDownload_Head_key(download) : GetPhotoDownload_Image(download);
}

}  // namespace vuro::GetPhotoManager
