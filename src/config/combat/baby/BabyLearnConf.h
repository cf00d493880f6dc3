#pragma once

#include <optional>
#include <string_view>

// The baby companion's school: five subjects from 0, four grades from 1, five lessons from 1.
namespace vuro {

struct BabyLearnRow {
    int id = 0;  // also the aptitude that it raises
    std::string_view name, desc;
};

namespace BabyLearnConf {
const BabyLearnRow* getInfo(int subject);
}

struct BabyLearnLevelRow {
    int id = 0;
    std::string_view name;
    int count = 0;  // lessons
    int ts = 0;     // hours a lesson
};

namespace BabyLearnLevelConf {
const BabyLearnLevelRow* getInfo(int grade);
}

struct BabyPDAddRow {
    int id = 0, lv = 0, num = 0;     // subject, grade, lesson
    int minvalue = 0, maxvalue = 0;  // gain of aptitude in thousandths
};

namespace BabyPDAddConf {
std::optional<BabyPDAddRow> getInfo(int subject, int grade, int lesson);
}

}  // namespace vuro
