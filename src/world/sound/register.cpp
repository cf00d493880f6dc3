#include "config/world/effects/SoundIdConf.h"
#include "core/Features.h"
#include "core/audio/AudioMananger.h"

namespace vuro {

// Gives the sound manager its table of spoken lines.
void registerSound(Features&) {
    AudioMananger::getInstance().findSoundRow = [](int id) -> std::optional<SoundInfo> {
        const SoundIdRow* const row = SoundIdConf::getInfo(id);
        if (!row) return std::nullopt;
        return SoundInfo{std::string(row->soundPath), row->bgvolume, row->duration, row->stopothers == 1};
    };
}

}  // namespace vuro
