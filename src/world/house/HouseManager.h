#pragma once

#include <cstdint>
#include <functional>

#include "base/Value.h"

namespace vuro {

// The player's house, and the house in which he stands.
class HouseManager {
public:
    static HouseManager& getInstance() {
        static HouseManager house;
        return house;
    }

    int GetFloor() const { return floor_; }  // 0 outside; furniture stands from 2 on
    void SetFloor(int floor) { floor_ = floor; }
    bool GetMoveFlag() const { return moving_; }  // furniture is being arranged
    void SetMoveFlag(bool moving) { moving_ = moving; }

    int IsMyHouse() const { return floor_ > 0 && floorData_["mine"].toInt() == 1 ? 1 : 0; }
    int64_t GetEnterHouseId() const { return floor_ > 0 ? floorData_["mhid"].toInt64() : 0; }
    int GetMyHouseLevel() const { return data_["lv"].toInt(); }
    int GetMyHouseHl() const { return data_["hl"].toInt(); }  // the house's vitality

    void SetData(const Value& record) { data_ = record; }
    void SetFloorData(const Value& record) {
        floorData_ = record;
        floor_ = record["fr"].toInt();
    }
    void Reset() { *this = {}; }

    std::function<void()> callback;  // runs once, after the next list of furniture

private:
    int floor_ = 0;
    bool moving_ = false;
    Value data_, floorData_;
};

}  // namespace vuro
