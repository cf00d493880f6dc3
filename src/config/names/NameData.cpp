#include "config/names/NameData.h"

#include "base/Random.h"
#include "config/names/NameConf.h"

namespace vuro {
namespace {

const std::string& draw(std::span<const std::string> names) { return names[Random::between(0, int(names.size()) - 1)]; }

}  // namespace

std::string NameData::random_name(int sex) {
    const std::string& family = draw(FirstNameConf::getData());
    return family + draw(sex == 0 ? BoyNameConf::getData() : GirlNameConf::getData());
}

}  // namespace vuro
