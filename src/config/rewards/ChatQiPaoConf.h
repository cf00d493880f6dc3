#pragma once

#include <optional>
#include <span>
#include <string_view>

// The styles of chat bubbles.
namespace vuro::ChatQiPaoConf {

struct Offset {
    int x, y;
};

struct Row {
    int id;  // 1 is the plain bubble that everyone has
    int index;
    int sType;  // the server's number for it
    int job;    // the job class that may use it; 0: all
    int sort;
    int visible;  // 0: listed
    std::string_view name;
    std::string_view bgName;  // picks the images
    std::string_view color;   // of "#cc000" text inside
    std::string_view tsLockDesc, tsTimeDesc;
    std::optional<Offset> touPos, weiPos;          // ornaments, from the top right and the bottom left corner
    std::optional<Offset> touFlipPos, weiFlipPos;  // mirrored: from the top left and the bottom right
    std::span<const int> unlockid;
};

std::span<const Row> getDataTb();
const Row* getDataById(int id);
const Row* getDataByTypeJob(int type, int job);

// What using an item of some `unlockid` gives.
struct Unlock {
    const Row* bubble;
    std::optional<int> days;  // none: for good
};
std::optional<Unlock> unlockOf(int itemId);

}  // namespace vuro::ChatQiPaoConf
