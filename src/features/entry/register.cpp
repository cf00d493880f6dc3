#include "base/Clock.h"
#include "base/Log.h"
#include "core/Features.h"
#include "core/audio/AudioMananger.h"
#include "core/state/RoleFlags.h"
#include "engine/world/SceneManager.h"
#include "features/entry/RoleReport.h"
#include "model/player/OwnPlayer.h"
#include "model/social/GeRenKongJianData.h"
#include "ui/scene/LoadingLayer.h"
#include "world/ObjectInitCache.h"
#include "world/house/HouseManager.h"
#include "world/object/BodyEffect3D.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

// Its parts.
void registerEnterMap(Features& features);
void registerStagedStart(Features& features);
void registerServerChange(Features& features);
void registerClientConfiguration(Features& features);
void registerPlayerNumbers(Features& features);
void registerPlayerState(Features& features);
void registerObserver(Features& features);

namespace {

std::optional<int> ownRealBodyId() {
    return ObjectManager::getSelfObject() ? std::optional(ObjectManager::myBody()) : std::nullopt;
}

void forgetRole() {
    HouseManager::getInstance().Reset();
    GeRenKongJianData::clearData();
    OwnPlayer::getInstance().init();
    ObjectManager::mPm = 0;
    roleFlags().g_newPlayer = false;
    SceneManager::SetInFight(false);
    SceneManager::getInstance().m_ulNotControlMove = 0;
}

void preload() {
    const double began = Clock::monotonic();
    ObjectInitCache::loadCache();
    const double cached = Clock::monotonic();
    BodyEffect3D::loadMaterials();
    cclogf("load resource to cache : %.3f,%.3f", cached - began, Clock::monotonic() - cached);
}

}  // namespace

// The way from a certified connection into the world, and the own player's numbers.
void registerEntry(Features& features) {
    registerEnterMap(features);
    registerStagedStart(features);
    registerServerChange(features);
    registerClientConfiguration(features);
    registerPlayerNumbers(features);
    registerPlayerState(features);
    registerObserver(features);
    features.script("S47", S47);
    AudioMananger::getInstance().ownRealBodyId = ownRealBodyId;
    features.start(preload);
    features.reset(ResetStage::Pages, [] { LoadingLayer::Instance().hide(); });
    features.reset(ResetStage::Models, forgetRole);
}

}  // namespace vuro
