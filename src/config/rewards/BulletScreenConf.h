#pragma once

#include <span>
#include <string_view>
#include <vector>

// The comments that fly across cut-scenes.
namespace vuro::BulletScreenConf {

struct Row {
    int index;
    std::string_view strInfo;  // rich text
    double showTime;           // seconds after the bullet screen opened
    int clrInfo;               // 0xRRGGBB
    int sizeInfo;
    int weight;  // chance in thousandths
    std::span<const int> sceneId;
};

const Row* getDataById(int index);
std::vector<const Row*> getDataListBySceneId(int sceneId);

}  // namespace vuro::BulletScreenConf
