#include "server/features/contests/Squads.h"

#include "config/combat/fight/ZhenfaConf.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Generals.h"
#include "server/features/Pets.h"
#include "server/features/battle/Parties.h"

namespace vuro::server {

namespace {

using battle::Fighter;

constexpr int kCampLineUp = 1;

struct Squads {
    std::map<int, Squad> byContest;
    SAVED_AS("squads", byContest)
};

std::optional<General> findGeneral(const Role& role, int64_t oid) {
    for (const General& general : generalsOf(role)) {
        if (general.oid == oid) return general;
    }
    return std::nullopt;
}

void applyEffect(const ZhenFaEffectRow& effect, Attributes& attributes) {
    using enum Attr;
    constexpr std::pair<std::string_view, Attr> kRates[] = {{"物伤加成", WLA}, {"物伤减免", WLS}, {"魔伤加成", FSA},
                                                            {"魔伤减免", FSS}, {"伤害加成", WLA}, {"伤害加成", FSA},
                                                            {"封印概率", FL},  {"封印抵抗", FK}};
    const int percent = (effect.addflag ? 1 : -1) * std::stoi(std::string(effect.value.entry(1)));
    if (effect.desc == "灵巧") attributes[LQ] += attributes[LQ] * percent / 100;
    for (const auto& [name, rate] : kRates) {
        if (name == effect.desc) attributes[rate] += 10 * percent;
    }
}

// The role holds the first position, the generals those of their slots.
void applyFormation(const Squad& squad, Fighter& fighter) {
    const auto slot = std::ranges::find(squad.generals, fighter.oid);
    if (fighter.kind != battle::Kind::Role && slot == squad.generals.end()) return;
    takePosition(fighter, squad.formation,
                 fighter.kind == battle::Kind::Role ? 1 : 2 + int(slot - squad.generals.begin()));
}

void sendSquad(Player& player, Contest contest) {
    const Squad squad = squadOf(player.role, contest);
    const Value slots = toSaved(squad.generals);
    if (contest == Contest::Arena)
        return player.send(S2C_PKRANKING_LINEUP, Value::table({{"1", squad.pet}, {"2", slots}}));
    player.send(S2C_SPEC_LINEUP,
                Value::table({{"1", kCampLineUp}, {"2", squad.pet}, {"3", slots}, {"4", squad.formation}}));
}

bool isSound(const Role& role, const Squad& squad) {
    return (squad.pet == 0 || findPet(role, squad.pet)) && std::ranges::all_of(squad.generals, [&](int64_t oid) {
               return oid == 0 || (isGeneralOf(role, oid) && std::ranges::count(squad.generals, oid) == 1);
           });
}

void setSquad(Player& player, Contest contest, const Value& pet, const Value& slots) {
    Squad squad = squadOf(player.role, contest);
    squad.pet = pet.toInt64();
    squad.generals = loaded<decltype(squad.generals)>(slots);
    if (slots.length() == squad.generals.size() && isSound(player.role, squad)) {
        player.role.state<Squads>().byContest[int(contest)] = squad;
        player.server.service<SquadEvents>().changed(player, contest);
    } else {
        player.notice("不能这样布阵");
        sendSquad(player, contest);
    }
}

void onFormation(Player& player, const Value& request) {
    Squad squad = squadOf(player.role, Contest::CampWar);
    squad.formation = request["id"].toInt();
    if (request["type"].toInt() != kCampLineUp || (squad.formation != 0 && !ZhenfaConf::getInfo(squad.formation))) {
        player.notice("没有这种阵法");
    } else {
        player.role.state<Squads>().byContest[int(Contest::CampWar)] = squad;
    }
    sendSquad(player, Contest::CampWar);
}

}  // namespace

Squad squadOf(const Role& role, Contest contest) {
    const auto& chosen = role.state<Squads>().byContest;
    Squad squad;
    if (chosen.contains(int(contest))) {
        squad = chosen.at(int(contest));
    } else {
        if (const Pet* pet = fightingPetOf(role)) squad.pet = pet->oid;
        std::ranges::transform(fightingGeneralsOf(role), squad.generals.begin(), &General::oid);
    }
    // Those who fight elsewhere take the places of who has left.
    if (squad.pet != 0 && !findPet(role, squad.pet)) {
        const Pet* fighting = fightingPetOf(role);
        squad.pet = fighting ? fighting->oid : 0;
    }
    const std::vector<General> fighting = fightingGeneralsOf(role);
    for (int64_t& oid : squad.generals) {
        if (oid == 0 || findGeneral(role, oid)) continue;
        const General* next =
            firstWhere(fighting, [&](const General& one) { return std::ranges::count(squad.generals, one.oid) == 0; });
        oid = next ? next->oid : 0;
    }
    return squad;
}

void takePosition(Fighter& fighter, int formation, int position) {
    const auto slot = ZhenfaConf::getPos(formation, position);
    if (!slot) return;
    fighter.loc = ZhenfaConf::changePos(*slot) - 1;
    for (const auto* effect : ZhenFaEffectConf::getInfoByPos(formation, position))
        applyEffect(*effect, fighter.attributes);
}

void restrain(std::vector<Fighter>& party, int formation, int others) {
    if (formation == 0 || formation == others) return;
    for (Fighter& fighter : party) {
        for (const Attr rate : {Attr::WLA, Attr::FSA})
            fighter.attributes[rate] += 10 * ZhenfaConf::restraint(formation, others);
    }
}

std::vector<Fighter> partyOf(const Player& player, Contest contest) {
    const Role& role = player.role;
    const Squad squad = squadOf(role, contest);
    std::vector<General> generals;
    for (const int64_t oid : squad.generals) {
        if (const auto general = findGeneral(role, oid)) generals.push_back(*general);
    }
    std::vector<Fighter> party = partyOf(player.server, role, findPet(role, squad.pet), generals);
    party.front().oid = role.oid();
    for (Fighter& fighter : party) applyFormation(squad, fighter);
    return party;
}

void registerSquads(Server& server) {
    server.onFrame(C2S_GET_SPEC_LINEUP, [](Player& player, const Value& request) {
        if (request["1"].toInt() == kCampLineUp) sendSquad(player, Contest::CampWar);
    });
    server.onFrame(C2S_SET_SPEC_LINEUP, [](Player& player, const Value& request) {
        if (request["1"].toInt() == kCampLineUp) setSquad(player, Contest::CampWar, request["2"], request["3"]);
    });
    server.onQuery(C2S_PKRANKING_GET_LINEUP, [](Player& player, const Value&) { sendSquad(player, Contest::Arena); });
    server.onFrame(C2S_PKRANKING_SET_LINEUP, [](Player& player, const Value& request) {
        setSquad(player, Contest::Arena, request["1"], request["2"]);
    });
    server.onScript("c2s_spec_zhenfa", onFormation);
}

}  // namespace vuro::server
