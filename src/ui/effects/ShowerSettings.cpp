/*
 * Turns a loosely typed parameter table into a `ShowerSettings` whose numeric fields are finite
 * and within limits. `from` reads plain fields through `checkNumber` and ranged ones through
 * `span`, which calls it three times; `draw` later picks a value from such a range. A bad number
 * is replaced or clamped and a bad picture list becomes empty, so `from` has no failure result.
 */
#include "ui/effects/ShowerSettings.h"

#include <cmath>

#include "base/Random.h"
#include "engine/io/Files.h"

namespace vuro::particleEffect {
namespace {

constexpr float kLargest = 1e6f;

float checkNumber(const Value& value, float otherwise = 0, float low = -kLargest, float high = kLargest) {
    const double number = value.isBoolean() ? double(value.isTruthy()) : value.toNumber(otherwise);
    // NaN has to go before the clamp, which would let it through, and before the conversions to
    // int in `from`, which are undefined for it. Infinity and oversized numbers end at a limit:
    // 5000 for `createNumber` becomes 1000.
    return float(std::clamp<double>(std::isnan(number) ? otherwise : number, low, high));
}

std::vector<std::string> picturesOf(const Value& list) {
    std::vector<std::string> paths(list.entries().size());
    for (size_t i = 0; i < paths.size(); ++i) {
        // The list counts from 1, hence `i + 1`. One unusable path drops the whole list: with keys
        // 1, 2 and 4 there are three entries, key 3 reads as empty and no picture is kept.
        paths[i] = list[int64_t(i + 1)].toText();
        if (paths[i].empty() || !Files::isResourcePath(paths[i])) return {};
    }
    return paths;
}

}  // namespace

// Reversed ends aren't swapped: least 3 and most 2 give 2 each time.
float Span::draw() const { return most <= least ? most : Random::real(least, most); }

ShowerSettings ShowerSettings::from(const Value& given) {
    // The plain key supplies the fallback for both ends. With `scale` absent and `scaleMax` 2,
    // `plain` is 1 and the span runs from 1 to 2; with `scale` 3 alone it is 3 to 3.
    const auto span = [&](const std::string& key, float otherwise = 0, float low = -kLargest, float high = kLargest) {
        const float plain = checkNumber(given[key], otherwise, low, high);
        return Span{checkNumber(given[key + "Min"], plain, low, high),
                    checkNumber(given[key + "Max"], plain, low, high)};
    };
    const auto* callback = given["callback"].opaqueAs<StopCallback>();
    // The initialisers must keep the order in which the header declares the fields, or C++ rejects
    // them. Conversions to int cut off fractions, so a `mirrorX` of 1.9 counts as 1.
    return {
        .showRect = {checkNumber(given["showRectX"]), checkNumber(given["showRectY"]), checkNumber(given["showRectW"]),
                     checkNumber(given["showRectH"])},
        .zorder = int(checkNumber(given["zorder"], 550)),
        .createNumber = int(checkNumber(given["createNumber"], 0, 0, kMostSprites)),
        .beginPosType = int(checkNumber(given["beginPosType"], kAnywhere, 0, 9)),
        .appearPos = int(checkNumber(given["appearPos"], 6, 0, kAnywhere)),
        .beginAddWeight = checkNumber(given["beginAddWeight"], 10, 1),
        .validTime = checkNumber(given["validTime"]),
        .mirrorX = int(checkNumber(given["mirrorX"], 0, 0, 2)),
        .mirrorY = int(checkNumber(given["mirrorY"], 0, 0, 2)),
        .zoomReverse = given["zoomReverse"].isTruthy(),
        .changeColor = given["changeColor"].isTruthy(),
        .textureList = picturesOf(given["textureList"]),
        .beginMessage = given["beginMessage"].toText(),
        .endMessage = given["endMessage"].toText(),
        .callback = callback ? *callback : nullptr,
        .userData1 = given["userData1"],
        .userData2 = given["userData2"],
        .scale = span("scale", 1),
        .life = span("life", 0, 0, 999999),
        .initRotate = span("initRotate"),
        .initRotateX = span("initRotateX"),
        .initRotateY = span("initRotateY"),
        .rotateAngle = span("rotateAngle"),
        .rotateAngleX = span("rotateAngleX"),
        .rotateAngleY = span("rotateAngleY"),
        .xSpeed = span("xSpeed"),
        .ySpeed = span("ySpeed"),
        .gravityX = span("gravityX"),
        .gravityY = span("gravityY"),
        .zoomSpeed = span("zoomSpeed"),
        .zoomInSize = span("zoomInSize", 1, 0.001f, 1000),
        .zoomOutSize = span("zoomOutSize", 0.1f, 0.001f, 1000),
        .shakeWidth = span("shakeWidth", 0, 0),
        .shakeSpeed = span("shakeSpeed", 0, 0),
        .shakeAngle = span("shakeAngle"),
        .opacityA = span("opacityA"),
        .opacityB = span("opacityB"),
        .opacityC = span("opacityC"),
        .colorR = span("colorR", 255, 0, 255),
        .colorG = span("colorG", 255, 0, 255),
        .colorB = span("colorB", 255, 0, 255),
    };
}

}  // namespace vuro::particleEffect
