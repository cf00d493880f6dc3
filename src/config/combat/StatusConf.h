#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

struct StatusRow {
    int id = 0;  // ten times the id of the skill that causes it
    std::string_view name, desc;
    int seat = 0;                                        // 0 head, 1 body, 2 feet
    int weight = 5;                                      // the highest of a seat is shown
    SmallList<int, 2> effectid = {0}, effectid_1 = {0};  // looping; one for all, or own side and enemy side
    int effectfont = 0;
    int addeffectid = 0;
    SmallList<int, 3> showid = {0};  // art-font pops
    SmallList<int, 2> bodyid = {0};  // shape change: body, hue
    int showeffectid = 0, showeffectid2 = 0;
    int powereffectid = 0, powerflyid = 0;
    int hurt = 0;
    int beforeattack = 0;
    int skillid = 0;   // stages the hits that it causes
    int tipsicon = 0;  // 0: not in the status tips
    int tipstype = 1;  // 1 gain, 2 negative, 3 immunity, 4 seal, 5 trap, 6 other
    int icontype = 0;
    int weightTips = 0;
};

// A status without a row answers 0, false or an empty list.
namespace StatusConf {

std::span<const StatusRow> data();
const StatusRow* getStatusInfo(int id);

std::span<const int> getShowId(int id);
std::span<const int> getBodyid(int id);
int checkHurt(int id);
int getHurtSkillid(int id);
int getShowEffectId(int id);
int getShowEffectId2(int id);
int getBeforeAttack(int id);
int getPowerEffectId(int id);
int getPowerFlyId(int id);
int getAddEffectId(int id);
int getEffectFont(int id);

int getEffectId(int which, int id, int side);  // which: 1 the first looping effect, else the second
bool hasEffectId(int id, int side);
bool isNeedAddEffect(int id, int side);

}  // namespace StatusConf

struct StatusEffectRow {
    std::string_view key;
    int effectid = 0;
    std::string_view name;
};

namespace StatusEffectConf {

const StatusEffectRow* getInfo(std::string_view key);
int getEffectInfo(std::string_view key);

}  // namespace StatusEffectConf

}  // namespace vuro
