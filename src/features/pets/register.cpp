#include "base/Log.h"
#include "config/combat/PetsConf.h"
#include "core/Features.h"
#include "core/state/FightState.h"
#include "features/guide/Guide.h"
#include "features/guide/PetGuideList.h"
#include "features/home/Home.h"
#include "features/pets/BabyInfoUI.h"
#include "features/pets/PetInfoUI.h"
#include "features/pets/SummonBeastSkillTipsUI.h"
#include "features/pets/SummonBeastUI.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetInfoData.h"
#include "model/pets/StarGeneralData.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/StoryTaskData.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenBy.h"
#include "ui/page/PageSounds.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using UIManager::callShownUIFunction;
using UIManager::callUIFunction;

constexpr int kFightPetTask = 17511;

PetInfoData& pets() { return PetInfoData::getInstance(); }
StarGeneralData& generals() { return StarGeneralData::getInstance(); }

Value fieldsOf(const Value& record, std::initializer_list<const char*> keys) {
    Value fields = Value::table();
    for (const char* key : keys) fields.set(key, record[key]);
    return fields;
}

// Beyond the record itself: the pet's skills and used potential, and the numbers of its figure on the map.
void pushPetInfoData(const Value& record) {
    const int64_t oid = record["oid"].toInt64();
    if (oid == 0) return;
    if (ObjectMng::getObject(oid)) {
        ObjectManager::updateObjData(fieldsOf(record, {"oid", "level", "exp", "potential"}));
        ObjectManager::setPlayerAbility(
            fieldsOf(record, {"oid", "degree", "LI", "TI", "MIN", "NAI", "XIN", "HP", "MHP",  "JN",
                              "MJN", "GJ",     "FS", "JS", "JR",  "LQ",  "MZ",  "SB", "WHJL", "FZJL"}));
    }
    ObjSkillData::getInstance().ObjSkills(
        Value::table({{"oid", oid}, {"key", record["skkey"]}, {"value", record["skval"]}}));
    ObjInfoData::getInstance().setPetUsePotential(record);
}

void allPetInfo(const NetMessage& message) {
    for (const Value& record : message.msg.items()) {
        pets().addPetInfo(record);
        pushPetInfoData(record);
    }
    OwnPlayer::getInstance().improvementsChanged();
}

void showTrainingResult(std::optional<int> learnt, std::optional<int> replaced) {
    if (learnt.value_or(0) != 0 && replaced.value_or(0) != 0) {
        callShownUIFunction("SummonBeastTrainUI", "showSkillChange", learnt, replaced);
    } else if ((learnt == 0 && replaced) || replaced == 0) {
        callShownUIFunction("SummonBeastTrainUI", "showSkillDesc");
    }
}

void addPetInfo(const NetMessage& message) {
    const Value& record = message.msg;
    pets().lastPetId = record["id"].toInt();
    pets().addPetAllInfo(record);
    pushPetInfoData(record);
    OwnPlayer::getInstance().improvementsChanged();
    showTrainingResult(record["sknew"].maybeInt(), record["skold"].maybeInt());
}

void petUnlockSuc(const NetMessage& message) {
    PlayLevelUpSound();
    if (message.msg["type"].maybeInt() != 0)
        return void(callUIFunction("StarGeneralShopUI", "unlockPetSuccess", message.msg));
    const PetRow* pet = PetsConf::getPetsDataByPetId(message.msg["id"].toInt());
    if (!pet) return cclog("petUnlockSuc: unknown pet " + message.msg["id"].toText());
    if (UIManager::isShow("Chest")) pets().unlocklist.push_back(pet->id);
    tell(valueToString("你获得了召唤兽：#cc007", pet->name));
    Guide::AddPetGuide(pet->id);
}

void showFightingPet() {
    const int64_t oid = pets().g_PET_FIGHT_OID();
    const PetRecord* pet = oid > 0 ? pets().getInfoByOid(oid) : nullptr;
    const PetRow* row = pet ? PetsConf::getPetsDataByPetId(pets().getPetIdByOid(oid)) : nullptr;
    Home::setPetHead(row ? row->body : 0);
    Home::setPetLevel(row ? pet->level.value_or(0) : 0);
    Home::checkPetPoint(oid);
    Home::setPetName(row ? pet->shownName() : "");
}

void petFightOid(int64_t oid) {
    pets().setFightOid(oid);
    if (StoryTaskData::holds(kFightPetTask)) Guide::ShowTaskGuide();
}

void petStoreDelete(const NetMessage& message) {
    const int64_t oid = message.msg["oid"].toInt64();
    if (oid == 0) return cclog("petStoreDelete: no oid");
    pets().deleteFromMyPetPackage(oid);
    if (oid == pets().g_PET_FIGHT_OID()) petFightOid(0);
    callUIFunction("FightActivityMate", "cancelMatchState", oid);
    pets().deleteFromFightList(oid);
}

void summonBeastAvdResult(const NetMessage& message) {
    if (message.msg["rslt"].toInt() != 1) return tell("召唤兽进阶失败，元灵觉醒消失");
    PlayLevelUpSound();
    const int64_t oid = message.msg["oid"].toInt64();
    const PetRow* advanced = PetsConf::getPetsDataByPetId(message.msg["newid"].toInt());
    if (advanced && oid != 0 && oid == pets().g_PET_FIGHT_OID()) Home::setPetHead(advanced->body);
}

// Who has come to serve introduces himself.
void starGeneralSingle(const NetMessage& message) {
    const int index = message.msg["index"].toInt();
    const auto serves = [index] {
        const StarGeneralRecord* general = generals().getInfoByIndex(index);
        return general && general->isUsable();
    };
    const bool served = serves();
    callUIFunction("StarGeneralUnLockTipsUI", "checkData", message.msg);
    PlayLevelUpSound();
    generals().modifyData(message.msg);
    if (!served && serves() && !fightState().inFight) openBy("StarGeneralInfoUI", "showById", index);
}

void starGeneralFightList(const NetMessage& message) {
    generals().currId = message.msg["cur_lineup"].toInt(generals().currId);
    if (message.msg.has("lineups")) generals().setFightList(message.msg["lineups"]);
    generals().checkPetUpdateRemind();
}

void registerPetFrames(Features& features) {
    features.frame("allPetInfo", allPetInfo);
    features.frame("addPetInfo", addPetInfo);
    features.frame("petUnlockSuc", petUnlockSuc);
    features.frame("petStoreSize", [](const NetMessage& message) {
        pets().g_PET_STORE_SIZE = message.msg["store"].toInt(pets().g_PET_STORE_SIZE);
        pets().listChanged();
    });
    features.frame("petStoreDelete", petStoreDelete);
    features.frame("petUpFightList", [](const NetMessage& message) { pets().petUpFightList(message.msg); });
    features.frame("petFightOid", [](const NetMessage& message) { petFightOid(message.msg["oid"].toInt64()); });
    features.frame("summonBeastAvdResult", summonBeastAvdResult);
    features.frame("extractQualitySuccess",
                   [](const NetMessage& message) { cclog("extractQualitySuccess " + message.msg["id"].toText()); });
    features.frame("On_S2C_PET_POTENTIAL",
                   [](const NetMessage& message) { ObjInfoData::getInstance().setPetUsePotential(message.msg); });
    for (const char* refresh : {"petLearnSkillSuccess", "enhanceQualitySuccess"})
        features.frame(refresh, [](const NetMessage&) { pets().listChanged(); });
    for (const char* idle : {"petStoreAdd", "petFightList"}) features.frame(idle, [](const NetMessage&) {});
}

void s2c_peak_helper_opt(const Value& records) {
    generals().setEnhanceInfo(records);
    UIManager::callShownUIFunction("StarGeneralScoreUI", "updateEnhanceStatus");
}

void s2c_peak_talent(const Value& records) {
    generals().setTalentInfo(records);
    UIManager::callShownUIFunction("StarGeneralTalentSkillUI", "updateSkillSelected");
}

void registerGeneralFrames(Features& features) {
    features.frame("starGeneralAll", [](const NetMessage& message) { generals().initAll(message.msg["helpers"]); });
    features.frame("starGeneralSingle", starGeneralSingle);
    features.frame("starGeneralFightList", starGeneralFightList);
    features.script("s2c_peak_helper_opt", s2c_peak_helper_opt);
    features.script("s2c_peak_talent", s2c_peak_talent);
}

void registerWindows(Features& features) {
    features.window<SummonBeastUI>("SummonBeastUI")
        .opener("showTab", &SummonBeastUI::showTab)
        .opener("showSummonBeastSubmit", &SummonBeastUI::showSummonBeastSubmit)
        .opener("showGiveUpPetUI", &SummonBeastUI::showGiveUpPetUI)
        .opener("setSelectStarGeneralByPetId", &SummonBeastUI::setSelectStarGeneralByPetId)
        .method("getTabIndex", &SummonBeastUI::getTabIndex)
        .method("getSelectPetId", &SummonBeastUI::getSelectPetId)
        .method("CheckHasPet", &SummonBeastUI::CheckHasPet);
    features.alias("SummonBeastPropertyUI", "SummonBeastUI");
    features.window<PetInfoUI>("PetInfoUI")
        .opener("showMyPetInfoByOid", &PetInfoUI::showMyPetInfoByOid)
        .opener("setData", &PetInfoUI::setData);
    features.window<BabyInfoUI>("BabyInfoUI").opener("setData", &BabyInfoUI::setData);
    features.window<SummonBeastSkillTipsUI>("SummonBeastSkillTipsUI")
        .opener("showTipsLayer", &SummonBeastSkillTipsUI::showTipsLayer)
        .opener("setTipsLayerPosition", &SummonBeastSkillTipsUI::setTipsLayerPosition);
}

void keepHomeInStep() {
    pets().fightPetChanged.connect(showFightingPet);
    ObjInfoData::getInstance().changed.connect([](int64_t oid) {
        if (oid == pets().g_PET_FIGHT_OID()) showFightingPet();
    });
    generals().reminded.connect([](bool wanted) { Func::SetRedCircle(Home::getChild("btnPet"), wanted); });
    Home::events().built.connect([] { generals().checkPetUpdateRemind(); });
}

}  // namespace

void registerPets(Features& features) {
    registerPetFrames(features);
    registerGeneralFrames(features);
    registerWindows(features);
    keepHomeInStep();
    features.reset(ResetStage::Models, [] {
        ObjInfoData::getInstance().ClearDada();
        pets().clear();
        generals().reset();
    });
}

}  // namespace vuro
