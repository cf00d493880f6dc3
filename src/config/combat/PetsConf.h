#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "base/Signal.h"
#include "config/SmallList.h"

namespace vuro {

// Ids below 100 are the players' roles, ids above it pets.
struct PetRow {
    using ByGrade = std::span<const int>;  // 30 entries in tenths; grade = quality * 5 + star, from 1

    int id = 0;
    std::string_view name;
    int body = 0;
    int job = 1, petType = 1;
    int quality = 0, star = 0, lv = 1;
    int unlockLevel = 0;
    int unlockid = 101, unlockcnt = 10;  // item 0: unlocked with money
    int money = 0;
    int unlockDisable = 0;
    int cardprice = 1;  // spirit stones for a duplicate card
    int visible = 0, guide = 0;
    int lockPK = 1, qualityPK = 5, starPK = 5;
    int washId = 103, washCnt = 1;
    int extractId = 105, extractCnt = 1;
    int avdId = 0, avdLv = 0, avdItemId = 0, avdItemCnt = 0;
    int growMin = 1000, growMax = 1000;
    int tuPoRand = 0, combin = 0, position = 0, weight = 1, skillRecommandType = 0;
    std::string_view wuXingTime = "0<>2<>5<>10<>15<>25<>40";
    std::string_view desc, desc2, descView, source, url;
    SmallList<int, 4> ActiveSkills = {100};
    SmallList<int, 5> PassiveSkills = {1001, 1002, 1003};  // entry q comes with quality q
    SmallList<int, 4> necSkills;
    SmallList<int, 4> FirstAttrInitial = {8, 3, 7, 10};  // strength, spirit, constitution; in tenths
    ByGrade LiliangFactor, JingshenFactor, TizhiFactor;
    ByGrade LiliangAddition, JingshenAddition, TizhiAddition;
    // Aptitudes llf, tlf, mjf, nlf, xlf.
    SmallList<int, 5> firstAttrFactorMin = {800, 300, 700, 1000}, firstAttrFactorMax = {800, 300, 700, 1000};
    std::array<int, 5> recommend = {3, 0, 1, 1, 0};
    SmallList<std::string_view, 2> addPointPlan = {""};
    SmallList<int, 4> bigStuffItems, smallStuffItems;
    SmallList<int, 2> itemId;  // items that stand for this pet
};

namespace PetsConf {

std::span<const PetRow> data();
const PetRow* getPetsDataByPetId(int petId);
const PetRow* getInfoByBodyid(int body);
const PetRow* getPetInfoByItemId(int itemId);
std::optional<int> getPetIdByBodyid(int body);

// Kinds: "js" spirit, "tz" constitution, any other strength. 0 for an unknown pet or grade.
int getPetsFirstAttr(int petId, std::string_view kind);  // in tenths
double getPetsFactorAttr(int petId, std::string_view kind, int grade);
double getPetsAddition(int petId, std::string_view kind, int grade);

// An unknown pet raises `notice` and gets body 101.
int getBodyid(int petId);
inline Signal<const std::string&> notice;

int isGuide(int petId);
bool checkIsNecSkill(int petId, int skillId);

}  // namespace PetsConf

}  // namespace vuro
