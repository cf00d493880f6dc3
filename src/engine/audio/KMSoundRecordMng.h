#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Scheduler.h"

namespace vuro {

// Records the microphone as 16-bit mono samples. Main thread only.
class KMSoundRecordMng {
public:
    static constexpr int kLongestSeconds = 30;  // what comes later is dropped
    enum Error { kNoDevice = 1, kNotOpen = 2, kDeviceFailed = 3 };

    class Source;

    // Null while there is no microphone.
    static KMSoundRecordMng* getInstance();
    // From the next opening on, this sound file is the microphone: heard from its start in each recording, at the pace
    // of the clock, and followed by silence.
    static void feedFrom(std::string file);

    int openSoundRecord();    // 0, or an Error
    void closeSoundRecord();  // stops first
    int startSoundRecord();   // 0, or an Error; forgets the last recording
    void stopSoundRecord();   // the samples stay

    size_t getDataSize() const { return samples_.size() * sizeof(int16_t); }
    int getSampleRate() const { return rate_; }
    std::string getDataBase64() const;

    // False without samples.
    bool SaveToMP3File(const std::string& path) const;
    bool SaveToPCMWavFile(const std::string& path) const;
    bool SaveToALAWWavFile(const std::string& path) const;

private:
    KMSoundRecordMng();
    ~KMSoundRecordMng();

    void collect();

    std::unique_ptr<Source> source_;
    std::vector<int16_t> samples_;
    int rate_ = 0;
    bool capturing_ = false;
    Scheduler::Handle collecting_ = 0;
};

}  // namespace vuro
