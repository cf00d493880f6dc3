#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>

#include "base/Color.h"
#include "base/Geometry.h"

namespace vuro {

class BaseObject;

// Flying objects are larger, lifted and stopped by no cell. Only he who flies himself sees them: his view is the sky,
// where the map is zoomed out and clouds drift over it.
namespace FlyManager {

inline constexpr float m_zoomMax = 0.2f;     // added to a flyer's scale
inline constexpr float m_zoomMin = 0.3f;     // taken from the map's
inline constexpr float m_offsetMax = 140;    // pixels of lift
inline constexpr float m_zoomMaxTime = 0.5;  // seconds of a whole transition

void showMapSky(bool show, bool animate = false);
bool isShowFlySky();
void zoomLandObject(bool out, bool animate);
void resetObjectParticle();

void setObjectFly(BaseObject& object, bool fly, bool animate);
void checkObjectFly(BaseObject& object);                     // the look once more, but for the lift
void flyZoomObject(bool up, std::span<const int64_t> oids);  // one that is under way turns round

void toggleFly();  // asks the server to lift or land the own player
void reset();

// Clouds

enum class Clouds { High = 1, Low };
inline constexpr char m_skyRawTexture[] = "res/particle/sky.png", m_skyRawTextureLow[] = "res/particle/sky2.png";

void showCloud(bool show);     // a map in the sky always has them
bool showMapCloud(bool show);  // false without their picture
bool isShowCloud();
void setShowCloudLow(bool on);         // from the next time that they are switched on
bool setMapInCloudObject(bool inSky);  // under the objects, or over those on the ground; false when they were there
void changeSkyColor(Clouds layer, Color color);  // of a layer that has been shown
void changeSkySpeed(Clouds layer, std::optional<float> x, std::optional<float> y);
bool changeCloudTexture(Clouds layer, std::string path);  // false when it can't be loaded
Rect getMapSkyViewSize(bool onMap);  // the window's size at its centre: a map pixel, or a window point

// Transitions: each is called once a frame with the seconds since the last. What they start and stop counts from the
// end of that frame's calls.

using Process = std::function<void(float seconds)>;
void startProcess(const std::string& key, Process process);  // replaces
bool stopProcess(const std::string& key);                    // false for an unknown key
void processAll();

}  // namespace FlyManager
}  // namespace vuro
