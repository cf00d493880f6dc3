// The server's updates of objects and of the own numbers. The own numbers are stored whether or not the own object or
// any screen exists yet.

#include "base/Log.h"
#include "core/constants/Player.h"
#include "core/state/Startup.h"
#include "engine/platform/KMGameInterface.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/tips/AbilityChangeTips.h"
#include "ui/tips/DegreeTips.h"
#include "world/looks/ObjectDecorations.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro::ObjectManager {

namespace {

using UIManager::callShownUIFunction;
using UIManager::callUIFunction;

constexpr int kFighting = 1, kWatching = 2;  // fight states
constexpr int kWatchingIcon = 7;
// Exclusive upper bound of the bodies that are reported as role numbers.
constexpr int kEndOfRoleBodies = 1'000'100;

OwnPlayer& player() { return OwnPlayer::getInstance(); }
MeInfo& me() { return player().mMeInfo; }

// Whom a record is about.
struct Subject {
    // The own player can be the subject while `object` is still null, since the own numbers may
    // arrive before the own object. Test `object` before using it, even when the subject as a
    // whole is true.
    int64_t oid = 0;
    BaseObject* object = nullptr;
    bool own = false;

    explicit operator bool() const { return object || own; }
};

// A record that is nothing or has no oid is logged and gives an empty subject. An oid that fits
// neither an object nor the own player is logged too, and the result then tests false although its
// oid is filled in.
Subject subjectOf(const Value& record, std::string_view operation, std::string_view nil, std::string_view noObject) {
    const int64_t oid = record["oid"].toInt64();
    const Subject subject{oid, getObject(oid), checkMe(oid)};
    if (record.isNothing() || !record.has("oid")) {
        cclogex("ObjectManager:", operation, record.isNothing() ? " data is " : " data.oid is ", nil, " !");
        return {};
    }
    if (!subject) cclogex("ObjectManager:", operation, " ", noObject, " !");
    return subject;
}

// Needs a subject that tests true, otherwise the object is null. For the own player the own record
// is chosen even when the object exists, so readers must look there as well.
Value& abilityOf(const Subject& subject) { return subject.own ? me().mAbility : subject.object->mAbility; }

void tellOfDegree() {
    player().numbersChanged();
    player().abilityChanged();
}

// Call it after the new abilities are stored, with the degree read before that. The pet list gets
// the own player's summary with body 1,000,003 reduced to 3, while 1,000,100 and above keep their
// full number. The degree tip needs a positive earlier value, so the first record, which starts
// from 0, shows no rise.
void tellOfOwnAbility(int64_t degreeBefore) {
    const int64_t degree = getMyDegree();
    tellOfDegree();
    const int id = myBody() < kEndOfRoleBodies ? myOldBody() : myBody();
    const Value summary = Value::table({{"oid", getMyOid()}, {"id", id}, {"name", myName()}, {"zl", degree}});
    PetInfoData::getInstance().addPetInfo(summary);
    AbilityChangeTips::getInstance().showAbilityChangeTips();
    if (degreeBefore > 0 && degreeBefore < degree) DegreeTips::getInstance().showByDegree(degreeBefore, degree);
}

// Both an object and the own record have these fields.
template <class Holder>
void takeGrowth(Holder& holder, const Value& record) {
    // Each field falls back to its present value, so a partial record leaves the rest alone.
    // Quality is taken only when positive; a 0 or a missing one does not reset it.
    holder.mExp = record["exp"].toInt64(holder.mExp);
    holder.mStarlv = record["starlv"].toInt(holder.mStarlv);
    if (const int quality = record["quality"].toInt(); quality > 0) holder.mQuality = quality;
}

void takeOwnLevel(int level, const Value& potential) {
    player().setLevel(level);
    if (startup().g_TalkingDataGAOpen) gameInterfaceCall0("TDGAAccount.setLevel", {level});
    if (!potential.isNothing()) callUIFunction("RoleAddPropertyUI", "upDateQianLiDian", potential);
}

// The shop of that currency tells of its own sales.
void tellOfSpending(std::optional<int64_t> before, int64_t now, std::string_view currency, std::string_view shop,
                    const NoticeOptions& options = {}) {
    // Only a fall from a known amount is announced: 500 to 380 reports 120. The first amount has
    // nothing to be compared with, and a rise, an unchanged or a negative amount, or an open shop
    // page gives no notice.
    if (!before || now >= *before || now < 0 || IsPageShow(shop)) return;
    TipsLayer::Instance().showNoticeMsg(valueToString("你花费了", *before - now, currency), options);
}

void takeGold(int64_t gold) {
    // std::exchange stores the new amount and hands the old one to the notice, so the amount is
    // kept even when no notice follows.
    tellOfSpending(std::exchange(me().mGold, gold), gold, "元宝", "MallUI", {.allowDuplicate = true});
}

void takeBindGold(int64_t gold) {
    tellOfSpending(std::exchange(me().mBindGold, gold), gold, "绑定元宝", "BangYuanSCUI");
}

// Pairs the key of a currency in the coins record with the function that stores its amount. Rows
// are handled from top to bottom, so a gold notice comes before one for bound gold. A currency
// without a row is ignored.
constexpr std::pair<int, void (*)(int64_t)> kCurrencies[] = {
    {g_COINS_COIN, takeGold},
    {g_COINS_BIND_COIN, takeBindGold},
    {g_COINS_GMONEY, [](int64_t coins) { me().mGoldCoin = coins; }},
    {g_COINS_MONEY, [](int64_t money) { me().mMoney = money; }},
    {g_COINS_PRPOINT, [](int64_t points) { me().mPrPoint = points; }},
    {g_COINS_XMPOINT, [](int64_t points) { me().mYzPoint = points; }},
    {g_COINS_XYP, [](int64_t points) { me().xyp = points; }},
    {g_COINS_SP, [](int64_t points) { me().sp = points; }},
    {g_COINS_TFD, [](int64_t points) { me().tfd = points; }},
};

}  // namespace

// The owner is found by comparing pointers, so a change for the own object lands in the own
// record. A value that is nothing is dropped, which means that an ability cannot be removed this
// way.
void objAbilityHandle(BaseObject* object, const Value& key, const Value& value) {
    if (!object || key.isNothing() || value.isNothing()) return;
    abilityOf({.object = object, .own = object == getSelfObject()}).set(key, value);
}

void setPlayerAbility(const Value& record) {
    const Subject subject = subjectOf(record, "setPlayerAbility", "nill", "obj is nill");
    if (!subject) return;
    // Has to be read before the assignment below, which replaces the abilities that the comparison
    // is about.
    const int64_t degreeBefore = getMyDegree();
    abilityOf(subject) = record;
    if (subject.own) tellOfOwnAbility(degreeBefore);
}

void updateObjAbility(const Value& record) {
    const Subject subject = subjectOf(record, "updateObjAbility", "nill", "obj == nil");
    if (!subject) return;
    // Only the keys in the record are overwritten, among them its oid; abilities that it does not
    // mention stay as they were.
    for (const auto& [key, value] : record.entries()) abilityOf(subject).set(key, value);
    if (!subject.own) return;
    player().numbersChanged();
    player().abilityChanged();
    PetInfoData::getInstance().addPetInfo(Value::table({{"oid", subject.oid}, {"id", myBody()}, {"name", myName()}}));
}

// For the own player the growth goes both to the object, if there is one, and to the own record,
// so that the two agree. A level of 0 or a missing one means no change. The subject is not tested
// as a whole, because an empty one fails both conditions anyway.
void updateObjData(const Value& record) {
    const Subject subject = subjectOf(record, "updateObjData", "nil", "pObject == nil");
    const int level = record["level"].toInt();
    if (subject.object) {
        takeGrowth(*subject.object, record);
        if (level > 0) subject.object->mLevel = level;
    }
    if (!subject.own) return;
    takeGrowth(me(), record);
    // OwnPlayer::setLevel already raises numbersChanged, so the signal is raised directly only
    // when no level came.
    level > 0 ? takeOwnLevel(level, record["potential"]) : player().numbersChanged();
}

// What the old state shows is taken down while mFightStat still holds it; after the assignment
// nobody would know what to remove. Going from 1 to 2 drops the fighting effect and then adds the
// watching icon. Setting the same state again removes and re-adds its sign, so signs do not pile
// up.
void showFightState(BaseObject& object, int state) {
    if (object.mFightStat == kFighting) delObjectEffect(object.GetOid(), g_Effect_FIGHTING);
    if (object.mFightStat == kWatching) object.decorations().removePlayerStatus();
    object.mFightStat = state;
    if (state == kFighting) {
        ObjectMng::objectStopMove(&object);
        addObjectEffect(object.GetOid(), g_Effect_FIGHTING);
    }
    if (state == kWatching) object.decorations().showPlayerStatus(kWatchingIcon);
}

void updateFightStat(const Value& record) {
    if (record.isNothing()) return cclog("updateFightStat data is nil ~~~!");
    if (BaseObject* const object = getObject(record["oid"].toInt64()))
        showFightState(*object, record["fightStat"].toInt());
}

void DeleteFightState(int64_t oid) {
    if (BaseObject* const object = getObject(oid); object && object->mFightStat > 0) showFightState(*object, 0);
}

void updatePlayerCoins(const Value& record) {
    if (record.isNothing()) return cclog("ObjectManager:updatePlayerCoins data is nil !");
    // Only currencies that the record contains are stored. The signals follow after the loop, so
    // listeners see all amounts of one record together and are called once.
    for (const auto& [kind, take] : kCurrencies) {
        if (const auto amount = record[kind].maybeInt64()) take(*amount);
    }
    player().coinsChanged();
    player().numbersChanged();
}

void updateMyMonthCardInfo(const Value& cards) {
    if (cards.isNothing()) return;
    me().mMonthCards = cards;
    player().vipChanged();
}

void updateMyVipInfo(const Value& record) {
    if (record.isNothing()) return cclog("ObjectManager:updateMyVipInfo data is nil !");
    MeInfo& info = me();
    const int before = std::exchange(info.mVip, record["lv"].toInt(info.mVip));
    info.mVipCurrPoint = record["p"].toInt64(info.mVipCurrPoint);
    info.mVipMaxPoint = record["ap"].toInt64(info.mVipMaxPoint);
    player().numbersChanged();
    player().vipChanged();
    // The flag stands on the left of the || so that the first record clears it whether or not the
    // level rose. That record only makes the level known and opens no page; later ones do so on a
    // rise, such as from 2 to 3.
    if (std::exchange(info.bFirstInitVip, false) || info.mVip <= before) return;
    uisys::winUI::showUI("VipUpUI");
    callUIFunction("VipUpUI", "setVipLv", info.mVip, before);
}

void setMyEnergy(const Value& record) {
    // The time goes first because setting the energy raises numbersChanged, and its listeners
    // should already find the matching time.
    if (const auto time = record["energyLastUpdate"].maybeInt64()) player().setSelfEnergyLastUpdate(*time);
    if (const auto energy = record["energy"].maybeInt()) player().setSelfEnergy(*energy);
}

void setMyJdcjf(const Value& score) { me().mJdc = score.toInt64(me().mJdc); }

void setMyJbsjf(const Value& score) {
    if (score.isNothing()) return;
    me().mJbs = score.toInt64();
    player().coinsChanged();
}

// Sets the one key and keeps the other abilities. Unlike a full ability record, it raises the
// signals without showing tips or updating the pet list.
void updateDegree(const Value& record) {
    if (!checkMe(record["oid"].toInt64()) || !record.has("degree")) return;
    me().mAbility.set("degree", record["degree"]);
    tellOfDegree();
}

}  // namespace vuro::ObjectManager
