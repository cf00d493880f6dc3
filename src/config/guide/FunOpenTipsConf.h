#pragma once

#include <span>
#include <string_view>
#include <vector>

// How a feature that opens along the story is introduced to the player.
namespace vuro::FunOpenTipsConf {

struct Row {
    int id;  // the unlock id
    std::string_view name, title, icon;
    std::string_view lvdesc;  // rich text of the tip
    std::string_view desc;    // the notice while the feature is closed; may be empty
    int level;                // from which the tip is offered
    int openlv, weight;       // order of the tips; openlv 0: never offered
    int reward, showopen;
};

std::span<const Row> data();
const Row* getDataById(int id);
std::vector<const Row*> getOpenInfo();  // the tips in the order in which they come

// The first tip that the level has reached and that is not among the ids already shown.
const Row* getNextTip(int level, std::span<const int> shown);
std::string_view getClosedNotice(int id);

}  // namespace vuro::FunOpenTipsConf
