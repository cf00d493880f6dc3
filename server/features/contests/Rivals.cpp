#include "server/features/contests/Rivals.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "config/combat/JobConf.h"
#include "config/names/NameConf.h"
#include "server/Server.h"
#include "server/features/battle/Parties.h"

namespace vuro::server {

namespace {

const std::string& pick(std::span<const std::string> names, int number) { return names[size_t(number) % names.size()]; }

}  // namespace

std::string Rival::name() const {
    return pick(FirstNameConf::getData(), number * 7) +
           pick(job() % 2 == 1 ? BoyNameConf::getData() : GirlNameConf::getData(), number * 13);
}

int Rival::job() const { return playedJob(number); }

std::vector<General> Rival::helpers() const {
    const auto rows = StarGeneralConf::data();
    std::vector<General> generals;
    for (int i = 0; i < helperCount; ++i) generals.push_back({0, &rows[size_t(number + i) % rows.size()], level});
    return generals;
}

std::vector<battle::Fighter> Rival::party(Server& server) const {
    return partyOf(server, {.name = name(), .job = job(), .level = std::clamp(level, 1, kTopLevel)}, nullptr,
                   helpers());
}

void measureByParty(Server& server, std::vector<battle::Fighter>& foes, int share) {
    const int level = foes.front().level;
    const std::vector party = Rival{0, level, std::clamp((level - 10) / 11, 0, 4)}.party(server);
    const auto attackOf = [](const battle::Fighter& one) {
        return std::max(one.attributes[Attr::GJ], one.attributes[Attr::JS]);
    };
    const auto ratio = [&](auto measure) {
        int64_t wanted = 0, given = 0;
        for (const battle::Fighter& one : party) wanted += measure(one) * share / 100;
        for (const battle::Fighter& one : foes) given += measure(one);
        return double(wanted) / double(given);
    };
    const double life = ratio(std::mem_fn(&battle::Fighter::maxLife)), attack = ratio(attackOf);
    const auto scale = [](int64_t& value, double by) {
        value = std::max<int64_t>(std::llround(double(value) * by), 1);
    };
    for (battle::Fighter& foe : foes) {
        scale(foe.attributes[Attr::MHP], life);
        foe.attributes[Attr::HP] = foe.maxLife();
        for (const Attr kind : {Attr::GJ, Attr::JS}) scale(foe.attributes[kind], attack);
    }
}

}  // namespace vuro::server
