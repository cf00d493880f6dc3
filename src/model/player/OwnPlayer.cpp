/*
 * Holds the state of the player's own role. The setters store the new value first and then raise
 * the signal for it, so listeners read the new state; init() empties the role's fields without
 * raising any.
 */
#include "model/player/OwnPlayer.h"

#include "config/combat/ExpConf.h"
#include "config/shop/EnergyConf.h"

namespace vuro {

OwnPlayer& OwnPlayer::getInstance() {
    // Never deleted, so other statics can still reach it during exit.
    static OwnPlayer* const instance = new OwnPlayer;
    return *instance;
}

void OwnPlayer::init() {
    mMeInfo = {};
    name_.clear();
    ownOid = charId_ = 0;
    body_ = head_ = job_ = 0;
    g_petSKPoint = g_buySkillCount = 0;
    g_petSKAddTime = 0;
}

void OwnPlayer::setRoleName(std::string name) {
    name_ = std::move(name);
    nameChanged();
}

void OwnPlayer::setRoleHead(int body, int head) {
    body_ = body;
    head_ = head;
    headChanged();
}

void OwnPlayer::setLevel(int level) {
    const int before = std::exchange(mMeInfo.mLevel, level);
    numbersChanged();
    // A former level of 0 means that none was known, so the first one told is no rise: 0 to 30
    // raises nothing here, 30 to 31 does.
    if (before > 0 && level > before) levelRose(before, level);
}

bool OwnPlayer::isIn(const Value& row) const {
    // The name is compared only when the row has no character id.
    return row.has("charid") ? row["charid"].toInt64() == charId_ : row["name"].toText() == name_;
}

int OwnPlayer::maxVitality() const { return EnergyConf::fullAt(getSelfLevel()); }

int64_t OwnPlayer::maxExp() const {
    const int64_t needed = expConf::getPlayerMaxExp(getSelfLevel()).value_or(0);
    // Where the table asks for no experience, the present amount serves as the maximum.
    return needed > 0 ? needed : mMeInfo.mExp;
}

void OwnPlayer::setSelfEnergy(int energy) {
    mMeInfo.mEnergy = energy;
    numbersChanged();
}

void OwnPlayer::setSelfEnergyBuyCount(int count) {
    mMeInfo.mEnergyBuyCount = count;
    energyBuyCountTold();
}

}  // namespace vuro
