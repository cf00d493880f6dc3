#include <gmock/gmock.h>

#include "base/Json.h"
#include "config/combat/PetsConf.h"
#include "model/gates/OpenFunctions.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/ObjSkillData.h"

namespace vuro {
namespace {

using testing::ElementsAre;

class PetModel : public testing::Test {
protected:
    PetModel() {
        ownOid = 500;
        for (const char* record : {R"({"oid": 902, "id": 102, "level": 3})", R"({"oid": "901", "id": 101})",
                                   R"({"oid": 902, "exp": 9})", R"({"oid": 500, "id": 3})"})
            pets.addPetInfo(*parseJson(record));
    }
    void reply(int type, std::string_view values) {
        pets.petUpFightList(Value::table({{"type", type}, {"value", *parseJson(values)}}));
    }

    PetInfoData& pets = PetInfoData::getInstance();
};

TEST_F(PetModel, MergesOrReplacesAndListsEachPetOnce) {
    EXPECT_THAT(pets.getInfoMyList(), ElementsAre(901, 902));
    EXPECT_EQ(pets.getInfoByid(102)->level, 3);
    pets.addPetAllInfo(*parseJson(R"({"oid": 902, "id": 102})"));
    EXPECT_EQ(ObjInfoData::getInstance().getInfoByOid(902)->level, std::nullopt);
    pets.init();
    pets.init();
    EXPECT_EQ(std::ranges::count(pets.getPetLeftList(), 101), 1);
}

TEST_F(PetModel, LineUpsTurnIdsIntoOidsButForTheArena) {
    EXPECT_EQ(pets.getFightNum(), 1);
    int told = 0;
    EXPECT_FALSE(pets.getFightList(g_PETCHANGE_NORMAL, [&](int type, const PetLineUp&) { told += type; }));
    reply(g_PETCHANGE_HUOLI_PK, "[101, 3]");
    EXPECT_EQ(told, 0);
    EXPECT_EQ(pets.getFightOidByPos(1, g_PETCHANGE_HUOLI_PK), 101);

    reply(g_PETCHANGE_NORMAL, "[3]");
    EXPECT_EQ(pets.getIsAllFight(), 2);
    reply(g_PETCHANGE_NORMAL, "[101, -1, 3, 902, 0, 0, 0, 0, 0, 777]");
    reply(g_PETCHANGE_NORMAL, "[0, 101]");
    EXPECT_EQ(*pets.getFightList(), (PetLineUp{0, 901, 500, 902}));
    EXPECT_EQ(told, g_PETCHANGE_NORMAL);
    EXPECT_FALSE(pets.checkPetUpdateRemind());
}

TEST_F(PetModel, ASkillCanBeRaisedWhileItLagsAndPointsAreThere) {
    ObjSkillData::getInstance().pushSkillInfoByKey(902, 1000, 2);
    OwnPlayer::getInstance().g_petSKPoint = 5;
    EXPECT_FALSE(pets.checkPetSkillUpgrade(902));
    openFunctions().open(g_OpenFunXJJN);
    EXPECT_TRUE(pets.checkPetSkillUpgrade(902));
    ObjSkillData::getInstance().pushSkillInfoByKey(902, 1000, 3);
    EXPECT_FALSE(pets.checkPetSkillUpgrade(902));
}

TEST(PetScore, EachAptitudeCountsUpToItsCap) {
    PetRecord pet;
    const PetRow& row = *PetsConf::getPetsDataByPetId(101);
    for (const auto& aptitude : ObjInfoData::ziZhi)
        pet.numbers[std::string(aptitude.ziZhiKey)] = ObjInfoData::getZiZhiRange(&row, aptitude.ziZhiKey).second;
    EXPECT_EQ(ObjInfoData::getPetScore(101, &pet), 5000);
    pet.numbers["xlf"] *= 1.2;
    EXPECT_EQ(ObjInfoData::getPetScore(101, &pet), 5150);
    EXPECT_EQ(ObjInfoData::countBreakthroughs(row, pet), 1);
    EXPECT_EQ(ObjInfoData::gradeOf(4750).grade, 1);
    EXPECT_EQ(ObjInfoData::gradeOf(4749.99).grade, 0);

    pet.numbers = {{"xlf", 500}};
    EXPECT_EQ(ObjInfoData::getPetScore(1, &pet), 500) << "a row with four factors";
}

}  // namespace
}  // namespace vuro
