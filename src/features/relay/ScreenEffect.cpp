#include "features/relay/ScreenEffect.h"

#include "engine/Director.h"
#include "ui/effects/ShowerSettings.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

constexpr int kPetalPictures = 5;

struct Range {
    const char* parameter;
    double least, most;
};
constexpr Range kPetalRanges[] = {
    {"ySpeed", -50, -10},        //
    {"gravityY", -10, -10},      //
    {"rotateAngle", -180, 180},  //
    {"shakeWidth", 80, 120},     //
    {"shakeSpeed", 90, 120},     //
    {"scale", 0.3, 0.5},         //
    {"opacityC", 10, 20},        //
    {"opacityB", 220, 260},      //
    {"opacityA", -80, 30},       //
    {"zoomSpeed", -0.05, 0.01},
};

Value roseRain(Size area) {
    Value pictures = Value::list();
    for (int number = 1; number <= kPetalPictures; ++number)
        pictures.append(valueToString("res/particle/f", number, ".png"));
    Value rain = Value::table({{"particleId", "rose_rain_1"},
                               {"zorder", 550},
                               {"showRectW", area.width},
                               {"showRectH", area.height},
                               {"createNumber", 200},
                               {"textureList", pictures},
                               {"beginPosType", particleEffect::ShowerSettings::kAnywhere},
                               {"validTime", 100},
                               {"mirrorX", 1},
                               {"mirrorY", 1},
                               {"zoomInSize", 0.5},
                               {"zoomOutSize", 0.2}});
    for (const auto& [parameter, least, most] : kPetalRanges)
        rain.set(valueToString(parameter, "Min"), least).set(valueToString(parameter, "Max"), most);
    return rain;
}

}  // namespace

void ShowScreenEffect(const Value& changes) {
    Value rain = roseRain(Director::windowSize());
    for (const auto& [parameter, value] : changes.entries()) {
        if (!value.isNothing()) rain.set(parameter, value);
    }
    particleEffect::showMoveParticle(&GameScene::Instance(), rain);
}

}  // namespace vuro
