#include "config/names/NameData.h"

#include "base/Random.h"
#include "config/names/NameConf.h"
#include "config/words/NameFiltersConf.h"

namespace vuro {
namespace {

const std::string& draw(std::span<const std::string> names) { return names[Random::between(0, int(names.size()) - 1)]; }

}  // namespace

std::string NameData::random_name(int sex) {
    std::string name;
    do {
        name = draw(FirstNameConf::getData()) + draw(sex == 0 ? BoyNameConf::getData() : GirlNameConf::getData());
    } while (checkName(name));  // two harmless halves may spell a banned word
    return name;
}

}  // namespace vuro
