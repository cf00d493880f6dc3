#pragma once

#include "ui/effects/particleEffect.h"

namespace vuro::particleEffect {

// A parameter N, or NMin and NMax. Each sprite draws its own value whenever it enters.
struct Span {
    float least = 0, most = 0;
    float draw() const;
};

// A shower of sprites. Seconds, points and degrees; the fields are the keys of the parameter table.
struct ShowerSettings {
    static constexpr int kMostSprites = 1000;
    static constexpr int kAnywhere = 8;  // as a place of entry; 0 to 7 go round the edges from the left, by the bottom

    static ShowerSettings from(const Value& parameters);

    Rect showRect;
    int zorder = 0, createNumber = 0;
    int beginPosType = 0, appearPos = 0;  // where a sprite enters first, and after it has died
    float beginAddWeight = 0;             // sprites released a second, unless they enter anywhere
    float validTime = 0;                  // 0: for ever
    int mirrorX = 0, mirrorY = 0;         // never, by chance, always
    bool zoomReverse = false;             // pulses between the zoom bounds
    bool changeColor = false;
    std::vector<std::string> textureList;  // empty when the given list has a gap or leaves the resources
    std::string beginMessage, endMessage;
    StopCallback callback;
    Value userData1, userData2;

    Span scale, life;
    Span initRotate, initRotateX, initRotateY, rotateAngle, rotateAngleX, rotateAngleY;
    Span xSpeed, ySpeed, gravityX, gravityY;
    Span zoomSpeed, zoomInSize, zoomOutSize;
    Span shakeWidth, shakeSpeed, shakeAngle;
    Span opacityA, opacityB, opacityC;  // A t² + B t + C
    Span colorR, colorG, colorB;
};

}  // namespace vuro::particleEffect
