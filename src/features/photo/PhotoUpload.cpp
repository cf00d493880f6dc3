#include <algorithm>

#include "base/Log.h"
#include "base/Text.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/func/Strings.h"
#include "core/func/Url.h"
#include "core/platform/JavaGameInterface.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"
#include "features/photo/GetPhotoManager.h"
#include "features/photo/PhotoErrors.h"
#include "features/photo/PhotoFiles.h"
#include "network/http/KMHttpRequest.h"
#include "network/http/Replies.h"

namespace vuro::GetPhotoManager {

namespace {

using KMHttpRequest::FailCode, KMHttpRequest::Verdict;

constexpr double kReportDelay = 0.1, kUploadTimeout = 5;
constexpr int kQuotedColumns = 16;

struct Upload : UploadRequest {
    std::string localDir, tmpPath;
    bool picked = false;
};

bool m_bInGetImage = false;
Upload m_tbUploadInfo;

void finish(const Result& result) {
    m_bInGetImage = false;
    if (const Callback callback = std::exchange(m_tbUploadInfo.pfnCallback, {})) callback(result);
}

void fail(std::string_view status) { finish(uploadFailure(status)); }

// The picker fails on old iPhones, and its album on some newer ones.
int iosRefusal(bool camera) {
    constexpr std::string_view kPhone = "iPhone";
    constexpr struct {
        int major, minor, result;
    } kWithoutAlbum[] = {{7, 2, 21}, {8, 1, 22}, {8, 4, 23}, {9, 1, 24}, {9, 3, 24}};

    const Value phone = parseJson(gameInterfaceCall0("getPhoneInfo", {""})).value_or(Value());
    const std::string model = phone["osver"].toText();
    if (model.size() <= kPhone.size() || !model.starts_with(kPhone)) return 29;
    const auto numbers = JavaGameInterface::readInfo(model.substr(kPhone.size()));
    const int major = Value(numbers.head).toInt(), minor = Value(numbers.tail).toInt();
    if (major >= 1 && major <= 6) return 20;
    for (const auto& row : kWithoutAlbum) {
        if (!camera && row.major == major && row.minor == minor) return row.result;
    }
    return Value(split(phone["osversion"].toText() + ".", ".").front()).toInt() < 8 ? 30 : 0;
}

int openPicker(const Upload& upload) {
    const auto fits = [](int side) { return side > 16 && side < 2048; };
    if (!fits(upload.iWidth)) return 3;
    if (!fits(upload.iHeight)) return 4;
    const int quality = upload.iQuality <= 0 ? 80 : std::clamp(upload.iQuality, 30, 100);
    const std::string answer = JavaGameInterface::callJavaGameInterfaceEx(
        "KMGetPhoto", {upload.bCamera ? "getPhotoAndClip" : "getPictureAndClip", upload.iWidth, upload.iHeight, quality,
                       upload.tmpPath});
    if (!Platform::isIos()) return answer == "true" ? 0 : 6;
    const int error = Value(answer).toInt();
    return error == 0 ? 0 : error + 1000;
}

// 0 when the picker has opened.
int getPhotoProcess(const Upload& upload) {
    if (JavaGameInterface::callJavaGameInterfaceEx("KMGetPhoto", {"isSupport"}) != "true") return 1;
    if (const int refusal = Platform::isIos() ? iosRefusal(upload.bCamera) : 0) return refusal;
    if (std::exchange(m_bInGetImage, true)) return 2;
    m_tbUploadInfo = upload;
    const int result = openPicker(upload);
    if (result != 0) m_bInGetImage = false;
    return result;
}

// A verdict's error is the sub-code with its detail.
Verdict checkReply(KMHttpPostFile& reply, bool, int, int) {
    if (reply.getRecvLen() == 0) return {.err = "3,"};
    if (!isTextReply(reply)) return {.err = "4,"};
    const Value result = jsonReply(reply)["result"];
    if (result.isNothing()) return {.err = "6," + Func::getLengthString(reply.getRecvInfo(), kQuotedColumns)};
    if (result.isBoolean() || result.maybeNumber() != 0) return {.err = "7," + result.toText()};
    return {.good = true};
}

void onUploadFailed(const KMHttpRequest::Failure& failure) {
    if (failure.failCode == FailCode::NotStarted) return fail("110001,1,");
    if (failure.failCode == FailCode::TransferFailed)
        return fail(valueToString("110001,2,", failure.code1, "-", failure.code2));
    fail("110001," + failure.err);
}

void onUploaded(KMHttpPostFile& reply, bool, int, int) {
    const Upload& upload = m_tbUploadInfo;
    const std::string pickcode = isAvatarSlot(upload.uploadType)
                                     ? valueToString(upload.uploadType)
                                     : Func::URLDecode(jsonReply(reply)["image"]["pickcode"].toText());
    if (pickcode.empty()) return fail("110001,8,");
    const std::string path = upload.localDir + "usrimg_" + digestName(pickcode) + ".jpg";
    if (!MoveFile(upload.tmpPath, path)) return fail("2300,3");
    finish({0, pickcode, path});
}

void uploadSelectImage(const Upload& upload) {
    const std::string& base = settings().g_photoServerUrl;
    const bool isAvatar = isAvatarSlot(upload.uploadType);
    if (base.empty()) return fail("110000,1,");
    if (!isAvatar && upload.uploadType != kFreeImage) return fail("110000,2,");
    Value fields = Value::table(
        {{"action", "up"}, {"zoneid", upload.zoneId}, {"charid", upload.userId}, {"key", upload.checkKey}});
    if (isAvatar) fields.set("id", upload.uploadType);
    KMHttpRequest::HttpPostEx(
        base + (isAvatar ? "avatar.php" : "image.php"), fields,
        {.onOk = onUploaded, .onFail = onUploadFailed, .validate = checkReply, .timeout = kUploadTimeout},
        KMHttpRequest::Upload{isAvatar ? "avatar_file" : "image_file", upload.tmpPath});
}

void getImageAndUpload(const Upload& upload) {
    const int result = getPhotoProcess(upload);
    if (result == 0 || !upload.pfnCallback) return;
    // A timer of its own, so that no other failed start takes its place.
    KMTimer::delayCall("", kReportDelay, [result, callback = upload.pfnCallback] {
        callback(uploadFailure(valueToString(kPickNotStarted, ",", result)));
    });
}

}  // namespace

void S219(const Value& data) {
    if (!data["0"].isText() || data["0"].toText().empty()) return;
    m_checkKey = data["0"].toText();
    m_checkTime = data["1"].toInt64();
    Log::addSecret(m_checkKey);
}

void uploadImage(UploadRequest request) {
    const std::string folder = getUserPhotoPath(request.userId);
    const std::string tmpPath = valueToString(folder, "upimg_", request.uploadType, ".jpg");
    getImageAndUpload({std::move(request), folder, tmpPath});
}

void GetPhotoAndUploadCallback(const std::string& status) {
    if (!m_bInGetImage || std::exchange(m_tbUploadInfo.picked, true)) return;
    if (Value(JavaGameInterface::readInfo(status).head).maybeInt() != 0) return fail(status);
    uploadSelectImage(m_tbUploadInfo);
}

}  // namespace vuro::GetPhotoManager
