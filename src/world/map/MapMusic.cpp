#include "world/map/MapMusic.h"

#include <utility>

#include "config/world/maps/MapInfoConf.h"
#include "core/audio/AudioMananger.h"
#include "core/state/FightState.h"
#include "world/map/MapManager.h"

namespace vuro::MapManager {

namespace {

// A maze's own id, not that of the map under it.
int currentId() { return mapInfo ? mapInfo->id.value_or(0) : 0; }

std::string musicOf(int mapId) {
    const MapRow* row = MapInfoConf::getMapInfoDataById(mapId);
    return row && !row->music.empty() ? "sound/" + std::string(row->music) : "";
}

}  // namespace

void playMapBgMusic(bool force) {
    const std::string previous = musicOf(std::exchange(oldMapId, currentId()));
    const std::string music = getMapBgMusic();
    if (music.empty() || fightState().inFight) return;
    AudioMananger& audio = AudioMananger::getInstance();
    // A reconnect has forgotten the previous map, but its piece may still be playing.
    if (force || (music != previous && music != audio.lastMusicFile())) audio.playMusic(music);
}

std::string getMapBgMusic() { return musicOf(currentId()); }

}  // namespace vuro::MapManager
