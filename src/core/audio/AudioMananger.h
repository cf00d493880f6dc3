#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"

namespace vuro {

// One with both a music factor and a duration is a spoken line; any other is an effect.
struct SoundInfo {
    std::string soundPath;
    std::optional<float> bgvolume;
    std::optional<double> duration;
    bool stopothers = false;
};

// Through which every feature plays sound. A `sound` is a number of the sound table, also as a text, or a file's path.
// It starts closed: nothing is heard until the player's settings have been applied and setCloseAudio(false) is called.
class AudioMananger {
public:
    struct Played {
        int audioId = -1;
        double duration = 0;  // of a row that states one
    };

    static AudioMananger& getInstance();
    static AudioMananger& Instance() { return getInstance(); }

    // Both come from above: the table's row for a number, and the own player's real body id, which picks the voice.
    std::function<std::optional<SoundInfo>(int id)> findSoundRow;
    std::function<std::optional<int>()> ownRealBodyId;

    std::optional<SoundInfo> getSoundInfo(const Value& sound) const;
    Played playEffect(const Value& sound);
    void stopEffect(int audioId);
    void stopAllEffects();
    void preloadEffect(const Value& sound);

    // From its start and looping; while music isn't allowed it is only remembered.
    void playMusic(std::string_view path);
    void replayMusic(std::string_view path);  // the same, but for an empty path
    void pauseMusic();
    void resumeMusic();
    bool checkPlayMusic() const { return playMusic_ && !musicPaused_ && !closed_; }
    void restoreBGVolume();

    void enableBGMusic(bool on, std::string_view path = {});
    void enableEffectMusic(bool on);
    // 0 to 100; what isn't a number means 100.
    void setEffectVolume(const Value& volume);
    void setBackGroundVolume(const Value& volume);
    void setCloseAudio(bool closed);

    int playRecordSound(std::string_view path, bool asEffect = false);
    void stopRecordSound(bool keepFile = false);

    float effectVolume() const { return effectVolume_; }
    const std::string& lastMusicFile() const { return lastMusicFile_; }  // last asked for
    const std::string& playMusicFile() const { return playMusicFile_; }  // last handed to the channel

private:
    int voicedId(int id) const;
    int playSpokenLine(const SoundInfo& line);
    void forgetSpokenLine();
    void setMusicSwitch(bool& which, bool value);

    bool closed_ = true;
    bool playEffects_ = true;
    bool playMusic_ = true;
    bool musicPaused_ = false;
    float effectVolume_ = 100;
    float backGroundVolume_ = 100;
    std::string lastMusicFile_, playMusicFile_;
    int dubbingId_ = -1;
    std::string dubbingPath_;
    int recordId_ = -1;
    std::string recordPath_;
};

}  // namespace vuro
