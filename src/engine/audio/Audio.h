#pragma once

#include <string_view>

// Plays MP3 and WAV files. Reading, decoding and the device are other threads' work; states run by the clock, so they
// are the same with and without a device. Ids are never reused, and a call on an ended id does nothing.
namespace vuro::Audio {

inline constexpr int kNoSound = -1;

enum class State { Ended = -1, Starting = 0, Playing = 1, Paused = 2 };

// kNoSound for a missing file and while too many sounds play. A file that can't be decoded ends instead of playing.
int play(std::string_view file, bool loop = false, float volume = 1);
void stop(int id);
void pause(int id);
void resume(int id);
void pauseAll();
void resumeAll();
void setVolume(int id, float volume);  // 0 to 1
void setLoop(int id, bool loop);
void seek(int id, double seconds);

State state(int id);
double duration(int id);  // seconds; -1 until the file is read, and after the end
float volume(int id);     // 0 after the end

void preload(std::string_view file);
// These stop the sounds that play the files.
void unload(std::string_view file);
void unloadAll();

}  // namespace vuro::Audio
