/*
 * Keeps the own player's numbers apart from the world object, so they can be read before that
 * object exists and after it is gone. Setters store first and then raise a signal, so listeners
 * read the new value. The level and job getters prefer the live object and remember its value for
 * later.
 */
#include "world/player/OwnPlayer.h"

#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro {

OwnPlayer& OwnPlayer::getInstance() {
    static OwnPlayer* const instance = new OwnPlayer;
    return *instance;
}

void OwnPlayer::init() {
    mMeInfo = {};
    name_.clear();
    body_ = head_ = 0;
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

// Both copies of the level are updated before any signal. levelRose needs a known earlier level: 0
// to 30 is silent, 30 to 31 is a rise.
void OwnPlayer::setLevel(int level) {
    const int before = std::exchange(mMeInfo.mLevel, level);
    mLastSelfLevel = level;
    if (BaseObject* const me = ObjectManager::getSelfObject()) me->mLevel = level;
    numbersChanged();
    if (before > 0 && level > before) levelRose(before, level);
}

int OwnPlayer::getSelfLevel() {
    if (const BaseObject* const me = ObjectManager::getSelfObject()) mLastSelfLevel = me->mLevel;
    return mLastSelfLevel;
}

int OwnPlayer::getSelfJob() {
    if (const BaseObject* const me = ObjectManager::getSelfObject()) mLastSelfJob = me->mJob;
    return mLastSelfJob;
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
