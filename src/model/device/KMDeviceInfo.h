#pragma once

#include <string_view>

// How fast the device is, for choices that depend on it. Nothing in the client uses it.
namespace vuro::KMDeviceInfo {

int checkDeviceSpeed();  // from 1 (slowest) to 4

struct AppleModel {
    enum Family { Unknown, Simulator32, Simulator64, IPod, IPad, Watch, IPhone };

    Family family = Unknown;
    int major = 0, minor = 0;
    bool operator==(const AppleModel&) const = default;
};
AppleModel appleKMDeviceInfo(std::string_view identifier);  // such as "iPhone10,3"

// The seconds that 50 runs of a fixed workload would take; 0 when nothing was measured. Blocks for a second at most.
double testMultiTime();
double testMultiTime(double (*clock)(), void (*run)());

}  // namespace vuro::KMDeviceInfo
