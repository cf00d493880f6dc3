#pragma once

#include <functional>

#include "base/Signal.h"

namespace vuro {

class Node;

struct AccelerometerSample {
    double x = 0, y = 0, z = 0;  // in g
    double m = 0;                // their magnitude
    double t = 0;                // wall clock
    double timestamp = 0;        // the sensor's own
};

enum class ShakeKind { HeldStill, MovementStarted, Shake, StillForAWhile };

using ShakeCallback = std::function<void(ShakeKind kind, const AccelerometerSample& largest,
                                         const AccelerometerSample& smallest, const AccelerometerSample& current)>;

// Raised by a platform that has the sensor, with x, y, z and its time stamp. The desktop has none.
Signal<double, double, double, double>& accelerometer();

// One detector a host, which ends with it. Idle seconds below 0.1 mean 3. Nothing in the client uses it.
void openAccelerometer(Node& host, ShakeCallback callback, double idleSeconds = 0);
void closeAccelerometer(Node& host);

}  // namespace vuro
