#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>

#include "base/Signal.h"
#include "base/Value.h"
#include "model/player/OwnOid.h"

namespace vuro {

// The own numbers that don't live on the world object.
struct MeInfo {
    std::optional<int64_t> mGold, mBindGold;  // unset until the server has told them
    int64_t mGoldCoin = 0, mMoney = 0;
    int64_t mPrPoint = 0, mYzPoint = 0, xyp = 0, sp = 0, tfd = 0;
    int64_t mJdc = 0, mJbs = 0;  // scores

    int mLevel = 0, mQuality = 0, mStarlv = 0;
    int64_t mExp = 0, mSExp = 0;
    Value mAbility = Value::table();  // the only copy: the own object's `mAbility` is not used

    int mEnergy = 0, mEnergyBuyCount = 0;
    int64_t mEnergyLastUpdate = 0;

    bool bFirstInitVip = true;  // no VIP record has come yet
    int mVip = 0;
    int64_t mVipCurrPoint = 0, mVipMaxPoint = 0;
    Value mMonthCards;

    std::optional<std::pair<int, int>> mMaxNormalChap, mMaxEliteChap;
};

// The own role as screens show it. It holds its values whether or not the own object or any screen exists; the
// server's updates come in through ObjectManager.
class OwnPlayer {
public:
    static OwnPlayer& getInstance();

    void init();  // forgets the role

    // Told by whoever applies a record to the own object.
    void setCharId(int64_t charId) { charId_ = charId; }
    void setJob(int job) { job_ = job; }
    void setRoleName(std::string name);
    void setRoleHead(int body, int head);
    void setLevel(int level);

    int64_t oid() const { return ownOid; }
    int64_t charId() const { return charId_; }
    const std::string& name() const { return name_; }
    // Whether that row of a ranking is his. Others may bear his name, but not every server tells a "charid".
    bool isIn(const Value& row) const;
    int body() const { return body_; }
    int head() const { return head_; }  // 0: none chosen

    // Both outlast the own object; 0 until they are known.
    int getSelfLevel() const { return mMeInfo.mLevel; }
    int getSelfJob() const { return job_; }

    int maxVitality() const;
    int64_t maxExp() const;  // at the last level: what the player has

    int64_t getSelfMoney() const { return mMeInfo.mMoney; }
    int64_t getSelfGold() const { return mMeInfo.mGold.value_or(0); }
    int64_t getSelfDegree() const { return mMeInfo.mAbility["degree"].toInt64(); }
    int getSelfEnergy() const { return mMeInfo.mEnergy; }
    int getSelfEnergyBuyCount() const { return mMeInfo.mEnergyBuyCount; }
    int64_t getSelfEnergyLastUpdate() const { return mMeInfo.mEnergyLastUpdate; }

    void setSelfEnergy(int energy);
    void setSelfEnergyBuyCount(int count);
    void setSelfEnergyLastUpdate(int64_t time) { mMeInfo.mEnergyLastUpdate = time; }

    // Nothing in the client calls these.
    int64_t getSelfExp() const { return mMeInfo.mExp; }
    int64_t getSelfPrPoint() const { return mMeInfo.mPrPoint; }
    int64_t getSelfYzPoint() const { return mMeInfo.mYzPoint; }
    int getSelfQuality() const { return mMeInfo.mQuality; }
    int getSelfStarlv() const { return mMeInfo.mStarlv; }
    std::optional<std::pair<int, int>> getSelfMaxNormalChap() const { return mMeInfo.mMaxNormalChap; }
    std::optional<std::pair<int, int>> getSelfMaxEliteChap() const { return mMeInfo.mMaxEliteChap; }
    void setSelfMaxNormalChap(int a, int b) { mMeInfo.mMaxNormalChap = {a, b}; }
    void setSelfMaxEliteChap(int a, int b) { mMeInfo.mMaxEliteChap = {a, b}; }

    MeInfo mMeInfo;

    // Kept for the pet and skill screens.
    int g_petSKPoint = 0, g_buySkillCount = 0;
    int64_t g_petSKAddTime = 0;

    Signal<> enteredWorld;   // after each login, also a reconnect: the time for a feature's first requests
    Signal<> entryFinished;  // the server has sent all that belongs to the login

    Signal<> numbersChanged;  // level, experience, combat power, a currency, VIP or energy
    Signal<> coinsChanged;    // a currency or a score
    Signal<> abilityChanged;  // attributes or combat power
    Signal<> vipChanged;      // VIP level and points, or the month cards
    Signal<> nameChanged, headChanged;
    Signal<> lookChanged;        // of the own object: weapon, dyes or cloak
    Signal<int, int> levelRose;  // from a known level to the new one
    Signal<> levelUpShown;       // a moment after the level-up notice; quick rises share one
    Signal<> energyBuyCountTold;
    Signal<> improvementsChanged;  // whether anything can be improved has to be checked again

private:
    std::string name_;
    int body_ = 0, head_ = 0;
    int64_t charId_ = 0;
    int job_ = 0;
};

}  // namespace vuro
