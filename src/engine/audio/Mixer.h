#pragma once

#include "engine/audio/SoundFile.h"

// The thread that decodes sounds piece by piece into the device, which it opens for the first one. Without a device
// it does nothing. For the files of this folder only.
namespace vuro::Mixer {

struct Controls {
    float volume;
    bool loop;
    bool paused;
};

void start(int id, std::shared_ptr<const SoundFile> file, double position, Controls controls);  // replaces that id
void control(int id, Controls controls);
void stop(int id);

}  // namespace vuro::Mixer
