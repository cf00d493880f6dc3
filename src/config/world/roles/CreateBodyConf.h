#pragma once

#include <span>

namespace vuro {

// A model offered on role creation.
struct CreateBodyRow {
    int id = 0, bodyId = 0, hairId = 0, weaponId = 0;
    int actionId1 = 9;
    float actionSpeed1 = 0.9f;
    int actionId2 = 2;
    float actionSpeed2 = 1;
    int faceDir = 3;
    float zoomSize = 1.5f;
};

namespace CreateBodyConf {
std::span<const CreateBodyRow> data();
const CreateBodyRow* getDataById(int id);
}  // namespace CreateBodyConf

}  // namespace vuro
