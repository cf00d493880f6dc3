#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Value.h"

// Players' photos: picked, clipped and uploaded, or fetched and kept in a folder for each owner. Nothing is shown
// here; each request ends in its callback, never before the call has returned.
namespace vuro::GetPhotoManager {

inline constexpr int kFreeImage = 100;
constexpr bool isAvatarSlot(int type) { return type >= 1 && type <= 3; }

// The server's leave to use the photo service. A secret.
inline std::string m_checkKey;
inline int64_t m_checkTime = 0;
void S219(const Value& data);

struct Result {
    int code = 0;        // 0: done
    std::string detail;  // done: the pick code, or the slot of an avatar
    std::string text;    // done: the file's path. Otherwise the message for the player, as plain text

    bool operator==(const Result&) const = default;
};
using Callback = std::function<void(const Result&)>;

struct UploadRequest {
    bool bCamera = false;
    int iWidth = 0, iHeight = 0;
    int iQuality = 0;  // 30 to 100; 0 means 80
    std::string zoneId, userId;
    int uploadType = 0;  // an avatar slot, or kFreeImage
    std::string checkKey;
    Callback pfnCallback;
};
void uploadImage(UploadRequest request);  // one at a time
// The picker's answer: "CODE,DETAIL".
void GetPhotoAndUploadCallback(const std::string& status);

struct DownloadRequest {
    std::string selfZoneId, selfUserId;
    std::string zoneId, userId;  // the owner
    int imageType = 0;           // an avatar slot; all else is an image
    std::string imageKey;        // an image's pick code
    std::string checkKey;
    Callback pfnCallback;
    int64_t msgTime = 0;  // of the message that holds the image; 0: unknown
};
void getImageFromServer(DownloadRequest request);

}  // namespace vuro::GetPhotoManager
