#pragma once

#include <cstdint>
#include <functional>

#include "base/Value.h"

namespace vuro {

// The player's house. None can be bought yet; the map code and the furniture ask all the same.
class HouseManager {
public:
    static HouseManager& getInstance() {
        static HouseManager house;
        return house;
    }

    int GetFloor() const { return floor_; }
    void SetFloor(int floor) { floor_ = floor; }
    bool GetMoveFlag() const { return moving_; }  // furniture is being moved
    void SetMoveFlag(bool moving) { moving_ = moving; }

    int IsMyHouse() const { return 0; }  // 1 inside the own house
    int64_t GetEnterHouseId() const { return 0; }
    int GetMyHouseLevel() const { return 0; }
    int GetMyHouseHl() const { return data_["hl"].toInt(); }  // the house's vitality

    void SetData(const Value& record) { data_ = record; }
    void SetFloorData(const Value& record) { floorData_ = record; }
    const Value& floorData() const { return floorData_; }
    void Reset() { *this = {}; }

    std::function<void()> callback;

private:
    int floor_ = 0;
    bool moving_ = false;
    Value data_, floorData_;
};

}  // namespace vuro
