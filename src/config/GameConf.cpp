#include "config/GameConf.h"

#include <algorithm>

#include "core/Settings.h"

namespace vuro::GameConf {
namespace {

struct Row {
    std::string_view id;
    std::string Settings::*photourl;
    std::string_view spversion;
};

constexpr Row kRows[] = {
    {"99998", &Settings::developerPhotoUrl, "1.0.0"},
    {"0", &Settings::developerPhotoUrl, ""},
    {"1", &Settings::publicPhotoUrl, ""},
    {"10", &Settings::publicPhotoUrl, ""},
    {"11", &Settings::publicPhotoUrl, ""},
    {"12", &Settings::publicPhotoUrl, ""},
    {"13", &Settings::publicPhotoUrl, ""},
    {"14", &Settings::publicPhotoUrl, ""},
    {"15", &Settings::publicPhotoUrl, ""},
    {"16", &Settings::publicPhotoUrl, ""},
    {"17", &Settings::publicPhotoUrl, ""},
    {"18", &Settings::publicPhotoUrl, ""},
    {"19", &Settings::publicPhotoUrl, ""},
    {"20", &Settings::publicPhotoUrl, ""},
    {"100", &Settings::publicPhotoUrl, "1.0.0"},
    {"101", &Settings::publicPhotoUrl, "1.0.0"},
    {"102", &Settings::publicPhotoUrl, "1.0.0"},
    {"103", &Settings::publicPhotoUrl, "1.0.0"},
    {"104", &Settings::publicPhotoUrl, "1.0.0"},
    {"1002", &Settings::publicPhotoUrl, ""},
    {"1003", &Settings::publicPhotoUrl, ""},
    {"9990", &Settings::publicPhotoUrl, ""},
    {"9999", &Settings::publicPhotoUrl, ""},
};

const Row* find(std::string_view channel) {
    const auto row = std::ranges::find(kRows, channel, &Row::id);
    return row == std::end(kRows) ? nullptr : row;
}

}  // namespace

std::string getChannelPhotoUrl(std::string_view channel) {
    const Row* row = find(channel);
    return row ? settings().*row->photourl : "";
}

std::string getChannelSpVersion(std::string_view channel) {
    const Row* row = find(channel);
    return row ? std::string(row->spversion) : "";
}

void applyChannelChoice() {
    Settings& all = settings();
    std::string photo = all.g_GameOtherLogin ? getChannelPhotoUrl(all.g_OtherLoginChannel) : "";
    if (photo.empty()) photo = getChannelPhotoUrl("0");
    for (const Row& row : kRows) {
        if (photo.empty()) photo = all.*row.photourl;
    }
    if (!photo.empty()) all.g_photoServerUrl = photo;

    const std::string version = getChannelSpVersion(all.g_OtherLoginChannel);
    if (!version.empty()) all.g_GameAppleLoginSendVersion = version;
}

}  // namespace vuro::GameConf
