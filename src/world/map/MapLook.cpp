#include "world/map/MapLook.h"

#include <cmath>

#include "base/Clock.h"
#include "core/KMTimer.h"
#include "core/state/PlayerOptions.h"
#include "engine/map/DRMapManager.h"
#include "engine/map/KMMapMaskSprite.h"
#include "engine/model/KMPUParticleSystem3D.h"
#include "engine/render/HueMatrix.h"
#include "world/map/extras/MapParticles.h"
#include "world/registry/ObjectMng.h"

namespace vuro::MapManager {

namespace {

constexpr std::string_view kLightImage = "res/shader/maplight.png";
constexpr std::string_view kLightName = "maprendersprite";
constexpr int kLightOrder = 200;  // over all bands of tiles
constexpr double kWindowSeconds = 8;
constexpr int kSlowestBand = 4;

std::string_view mMapLightImage = kLightImage, mMapLightValidImage;  // wanted; installed
std::optional<int> mTickTimeType;
int mFrameCount = 0;
std::optional<double> mFrameTime;  // of the frame that opened the window
double windowOpensAt = 0;

KMMapMaskSprite* lightSprite() { return DRMapManager::getInstance().child<KMMapMaskSprite>(kLightName); }

void setMapRendererSprite(const Ref<KMMapMaskSprite>& sprite) {
    DRMapManager& map = DRMapManager::getInstance();
    map.removeChild(kLightName);
    if (sprite) map.add(sprite, kLightOrder, std::string(kLightName));
}

std::optional<ColorMatrix> matrixOf(std::string_view type, int info) {
    if (type == "gray" || type == "nolightgray" || type == "graymask") return kGreyMatrix;
    if (type == "switchcolor" || type == "nolightswitchcolor") return getColorSwitchMat4(info);
    return {};
}

std::string_view lightImageOf(std::string_view type) {
    if (!mbLightMask || type == "nolightgray" || type == "nolightswitchcolor" || type == "close") return {};
    return type == "graymask" ? mMapLightImage : kLightImage;
}

void moveLight() {
    KMMapMaskSprite* light = lightSprite();
    if (!light) return;
    const BaseObject* player = ObjectMng::getSelfObject();
    light->setVisible(player && mbLightMask && !playerOptions().g_Config_close_lamp);
    if (player) light->setPosition(player->position());
}

void enterBand(int band, double limit) {
    if (mTickTimeType == band) return;
    mTickTimeType = band;
    KMPUParticleSystem3D::setGlobalEmitLimit(static_cast<int>(std::lround(limit)));
}

void enterBandOf(double rate) {
    if (rate >= 29) return enterBand(0, 200);
    if (rate >= 25) return enterBand(1, 50 + (rate - 25) * 150 / 4);
    if (rate >= 20) return enterBand(2, 1 + (rate - 20) * 49 / 5);
    if (rate >= 16) return enterBand(3, 1);
    enterBand(kSlowestBand, 0);
}

void openWindow(double now) {
    mFrameTime = now;
    mFrameCount = 0;
}

// A window runs from one frame to another, so that neither a delayed start nor a time without effects bends the rate.
void budgetParticles() {
    const double now = Clock::monotonic();
    if (playerOptions().g_Config_close_effect) {
        mFrameTime.reset();
        return enterBand(kSlowestBand, 0);
    }
    if (now < windowOpensAt) return;
    if (!mFrameTime) return openWindow(now);
    ++mFrameCount;
    const double seconds = now - *mFrameTime;
    if (seconds <= kWindowSeconds) return;
    enterBandOf(mFrameCount / seconds);
    openWindow(now);
}

}  // namespace

void updateMapRenderer(std::string_view colorType, int colorInfo) {
    mMapColorType = colorType;
    mMapColorInfo = colorInfo;
    DRMapManager::getInstance().setColorMatrix(matrixOf(mMapColorType, colorInfo));
    mMapLightImage = lightImageOf(mMapColorType);
    if (mMapLightImage != mMapLightValidImage) {
        mMapLightValidImage = mMapLightImage;
        setMapRendererSprite(KMMapMaskSprite::createWithTextureFile(mMapLightImage));
    }
    moveLight();
}

void initPlayerLight() { KMTimer::startTimer("MapManager_initPlayerLight", KMTimer::kEveryFrame, tick); }

void tick() {
    moveLight();
    showMapParticles(!playerOptions().g_Config_close_effect);
    budgetParticles();
}

void restartFrameWindow(double delay) {
    windowOpensAt = Clock::monotonic() + delay;
    mFrameTime.reset();
}

}  // namespace vuro::MapManager
