/*
 * Keeps a table of sounds and one of files, and works out positions from the clock instead of
 * asking the device. The public calls reach the tables through current(), which first brings them
 * up to date. play enters a sound at once; request has its file read in the background, and onRead
 * then starts the sounds waiting for it. Mixer hears only of sounds whose data has arrived.
 */
#include "engine/audio/Audio.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/Background.h"
#include "engine/audio/Mixer.h"
#include "engine/io/Files.h"

namespace vuro::Audio {

namespace {

// Paused and starting sounds count too.
constexpr size_t kMostSounds = 32;
constexpr size_t kLargestKeptBytes = 256 * 1024;  // a larger file stays in memory only while it plays, unless preloaded

struct Sound {
    std::string file;
    bool loop;
    float volume;
    bool paused = false;
    std::shared_ptr<const SoundFile> data;  // null while starting
    double position = 0;
    double positionTime = 0;  // when `position` was true
};

struct CachedFile {
    std::shared_ptr<const SoundFile> data;  // null while it is read
    bool preloaded = false;
};

struct Shared {
    std::map<int, Sound> sounds;
    std::map<std::string, CachedFile> files;
    int nextId = 0;
};

// With every position brought up to now, and without the sounds that have run out.
Shared& current() {
    static Shared& shared = *new Shared;
    const double now = Clock::monotonic();
    // A single sound of 3 seconds at 2.9 is at 3.1 after 0.2 seconds and gets dropped; a loop goes
    // on at 0.1.
    for (auto& [id, sound] : shared.sounds) {
        if (sound.data && !sound.paused) sound.position += now - sound.positionTime;
        if (sound.data && sound.loop) sound.position = std::fmod(sound.position, sound.data->duration);
        // Set for paused and starting sounds too, so that their waiting time isn't added later.
        sound.positionTime = now;
    }
    // The device lags behind the clock, so what it still holds of such a sound is left to ring out.
    std::erase_if(shared.sounds, [](const auto& entry) {
        const Sound& sound = entry.second;
        return sound.data && sound.position >= sound.data->duration;
    });
    return shared;
}

// Use the pointer only until the next current(), which may drop the sound.
Sound* find(int id) {
    auto& sounds = current().sounds;
    const auto found = sounds.find(id);
    return found == sounds.end() ? nullptr : &found->second;
}

// NaN fails the comparison and gives 0.
float clamped(float volume) { return volume > 0 ? std::min(volume, 1.f) : 0; }

Mixer::Controls controlsOf(const Sound& sound) { return {sound.volume, sound.loop, sound.paused}; }

void startOutput(int id, const Sound& sound) {
    if (sound.data) Mixer::start(id, sound.data, sound.position, controlsOf(sound));
}

// find adds the time up to now before `paused` changes. While the file is being read, the value
// just waits in the Sound, and startOutput passes it on.
template <class T>
void control(int id, T Sound::*member, T value) {
    Sound* const sound = find(id);
    if (!sound) return;
    sound->*member = value;
    if (sound->data) Mixer::control(id, controlsOf(*sound));
}

template <class Test>
void stopWhere(Test test) {
    std::erase_if(current().sounds, [&](const auto& entry) {
        const bool meant = test(entry.first, entry.second);
        if (meant && entry.second.data) Mixer::stop(entry.first);
        return meant;
    });
}

void onRead(const std::string& file, const std::shared_ptr<const SoundFile>& data) {
    Shared& shared = current();
    const auto cached = shared.files.find(file);
    if (cached == shared.files.end()) return;  // unloaded meanwhile
    cached->second.data = data;
    // Sounds hold the data themselves, so dropping the entry doesn't cut them off; a later play
    // reads the file again. A file of exactly 262,144 bytes is kept.
    if (!data || (data->bytes.size() > kLargestKeptBytes && !cached->second.preloaded)) shared.files.erase(cached);
    if (!data) {
        cclogex("the sound ", file, " can't be decoded");
        return stopWhere([&](int, const Sound& sound) { return sound.file == file && !sound.data; });
    }
    for (auto& [id, sound] : shared.sounds) {
        if (sound.file != file || sound.data) continue;
        sound.data = data;
        startOutput(id, sound);
    }
}

// Null for a missing file.
CachedFile* request(std::string_view path) {
    const std::string file = Files::normalized(path);
    auto& files = current().files;
    // An entry still being read is returned too, so several plays share one reading.
    if (const auto known = files.find(file); known != files.end()) return &known->second;
    const auto place = Files::find(path);
    if (!place) return nullptr;
    // onRead looks for the entry made on the next line, so it has to run after that.
    Background::load([place] { return SoundFile::read(*place); }, [file](const auto& data) { onRead(file, data); });
    return &files[file];
}

void setAllPaused(bool paused) {
    // control may drop sounds that have run out, which would upset a loop over the map itself, so
    // the ids are copied first.
    std::vector<int> ids;
    for (const auto& entry : current().sounds) ids.push_back(entry.first);
    for (const int id : ids) control(id, &Sound::paused, paused);
}

}  // namespace

int play(std::string_view file, bool loop, float volume) {
    const CachedFile* const cached = request(file);
    // This may drop sounds but no files, so `cached` stays valid, and sounds that have run out
    // don't count towards the limit.
    Shared& shared = current();
    if (!cached || shared.sounds.size() >= kMostSounds) return kNoSound;
    const int id = shared.nextId++;
    shared.sounds[id] = {Files::normalized(file), loop, clamped(volume), false, cached->data, 0, Clock::monotonic()};
    startOutput(id, shared.sounds[id]);
    return id;
}

void stop(int id) {
    stopWhere([id](int other, const Sound&) { return other == id; });
}

void pause(int id) { control(id, &Sound::paused, true); }

void resume(int id) { control(id, &Sound::paused, false); }

void pauseAll() { setAllPaused(true); }

void resumeAll() { setAllPaused(false); }

void setVolume(int id, float volume) { control(id, &Sound::volume, clamped(volume)); }

void setLoop(int id, bool loop) { control(id, &Sound::loop, loop); }

void seek(int id, double seconds) {
    Sound* const sound = find(id);
    if (!sound || !std::isfinite(seconds)) return;
    // A single sound sent past its end is dropped by the next current(); a loop of 3 seconds sent
    // to 7 goes on at 1.
    sound->position = std::max(seconds, 0.0);
    startOutput(id, *sound);
}

State state(int id) {
    const Sound* const sound = find(id);
    if (!sound) return State::Ended;
    // Asked first, so a sound paused while its file is being read counts as Paused, not Starting.
    if (sound->paused) return State::Paused;
    return sound->data ? State::Playing : State::Starting;
}

double duration(int id) {
    const Sound* const sound = find(id);
    return sound && sound->data ? sound->data->duration : -1;
}

float volume(int id) {
    const Sound* const sound = find(id);
    return sound ? sound->volume : 0;
}

void preload(std::string_view file) {
    if (CachedFile* const cached = request(file)) cached->preloaded = true;
}

void unload(std::string_view file) {
    const std::string name = Files::normalized(file);
    stopWhere([&](int, const Sound& sound) { return sound.file == name; });
    // Without the entry, onRead throws away a reading still under way.
    current().files.erase(name);
}

void unloadAll() {
    stopWhere([](int, const Sound&) { return true; });
    current().files.clear();
}

}  // namespace vuro::Audio
