/*
 * Records mono 16-bit samples from a microphone or, in its stead, from a sound file paced by the
 * clock. openSoundRecord picks the Source, startSoundRecord empties the samples and has collect
 * fetch new ones at intervals, and stopSoundRecord fetches the rest. The samples and their rate
 * outlive the source, so they can be encoded or saved after closeSoundRecord.
 */
#include "engine/audio/KMSoundRecordMng.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "engine/audio/SoundFile.h"
#include "engine/io/Digest.h"

namespace vuro {

class KMSoundRecordMng::Source {
public:
    virtual ~Source() = default;

    virtual int rate() const = 0;
    virtual bool start() = 0;
    virtual void stop() {}
    virtual std::vector<int16_t> take() = 0;  // what has been heard since the last call
};

namespace {

constexpr int kMicrophoneRate = 16'000;
// The device's buffer holds 16,000 * 2 = 32,000 samples and collect finds about 1,600 each time,
// so nothing is lost until it is some 2 seconds late.
constexpr int kBufferSeconds = 2;
constexpr double kCollectInterval = 0.1;

std::string& fedFile() {
    static std::string file;
    return file;
}

class Microphone final : public KMSoundRecordMng::Source {
public:
    explicit Microphone(ALCdevice* device) : device_(device) {}
    ~Microphone() override { alcCaptureCloseDevice(device_); }

    int rate() const override { return kMicrophoneRate; }
    bool start() override {
        take();  // the tail of the last recording
        // Clears an older error, so that the check below speaks only of alcCaptureStart.
        alcGetError(device_);
        alcCaptureStart(device_);
        return alcGetError(device_) == ALC_NO_ERROR;
    }
    void stop() override { alcCaptureStop(device_); }
    std::vector<int16_t> take() override {
        ALCint count = 0;
        alcGetIntegerv(device_, ALC_CAPTURE_SAMPLES, 1, &count);
        std::vector<int16_t> samples(static_cast<size_t>(std::max(count, 0)));
        if (count > 0) alcCaptureSamples(device_, samples.data(), count);
        return samples;
    }

private:
    ALCdevice* device_;
};

class FedFile final : public KMSoundRecordMng::Source {
public:
    explicit FedFile(std::shared_ptr<const SoundFile> file) : decoder_(std::move(file)) {}

    int rate() const override { return decoder_.file().rate; }
    bool start() override {
        startedAt_ = Clock::monotonic();
        taken_ = 0;
        return decoder_.seek(0);
    }
    std::vector<int16_t> take() override {
        // The samples due by now, less those taken: at a rate of 8,000, calls after 0.1 and 0.25
        // seconds return 800 and 2,000 - 800 = 1,200.
        const auto due = static_cast<size_t>((Clock::monotonic() - startedAt_) * rate());
        const auto channels = static_cast<size_t>(decoder_.file().channels);
        std::vector<int16_t> samples(due - std::exchange(taken_, due)), frames(samples.size() * channels);
        decoder_.decode(frames);
        // The channels of a frame lie side by side; only the first is kept.
        for (size_t i = 0; i < samples.size(); ++i) samples[i] = frames[i * channels];
        return samples;
    }

private:
    SoundDecoder decoder_;
    double startedAt_ = 0;
    size_t taken_ = 0;
};

bool hasMicrophone() {
    const ALCchar* names = alcGetString(nullptr, ALC_CAPTURE_DEVICE_SPECIFIER);
    // The names form one list that ends with an empty name, so an empty first name means no
    // device.
    return names && *names;
}

std::unique_ptr<KMSoundRecordMng::Source> openSource() {
    // A fed file that can't be read gives null; the microphone doesn't step in.
    if (!fedFile().empty()) {
        auto file = SoundFile::read(fedFile());
        return file ? std::make_unique<FedFile>(std::move(file)) : nullptr;
    }
    ALCdevice* const device =
        alcCaptureOpenDevice(nullptr, kMicrophoneRate, AL_FORMAT_MONO16, kMicrophoneRate * kBufferSeconds);
    return device ? std::make_unique<Microphone>(device) : nullptr;
}

}  // namespace

KMSoundRecordMng::KMSoundRecordMng() = default;
KMSoundRecordMng::~KMSoundRecordMng() = default;

KMSoundRecordMng* KMSoundRecordMng::getInstance() {
    static KMSoundRecordMng* recorder = nullptr;
    // Null isn't final: each call looks again until there is something to record from, and from
    // then on the recorder stays.
    if (!recorder && (!fedFile().empty() || hasMicrophone())) recorder = new KMSoundRecordMng;
    return recorder;
}

// A source that is already open stays as it is until closeSoundRecord.
void KMSoundRecordMng::feedFrom(std::string file) { fedFile() = std::move(file); }

int KMSoundRecordMng::openSoundRecord() {
    if (!source_) source_ = openSource();
    return source_ ? 0 : kNoDevice;
}

void KMSoundRecordMng::closeSoundRecord() {
    stopSoundRecord();
    source_.reset();
}

int KMSoundRecordMng::startSoundRecord() {
    if (!source_) return kNotOpen;
    // Comes before the clearing, since stopping still adds the tail of the last recording to
    // samples_.
    stopSoundRecord();
    samples_.clear();
    rate_ = source_->rate();
    if (!source_->start()) return kDeviceFailed;
    // Set only after a successful start, so stopSoundRecord does nothing after a failed one.
    capturing_ = true;
    collecting_ = Scheduler::every(kCollectInterval, [this] { collect(); });
    return 0;
}

void KMSoundRecordMng::stopSoundRecord() {
    if (!std::exchange(capturing_, false)) return;
    Scheduler::cancel(collecting_);
    // Fetches what came since the last round, while the source still runs.
    collect();
    source_->stop();
}

void KMSoundRecordMng::collect() {
    const std::vector<int16_t> heard = source_->take();
    // samples_ never passes the limit, so this can't go below zero. With room for 1,000, the first
    // 1,000 of 1,600 are kept and the rest dropped.
    const size_t room = static_cast<size_t>(rate_) * kLongestSeconds - samples_.size();
    samples_.insert(samples_.end(), heard.data(), heard.data() + std::min(heard.size(), room));
}

std::string KMSoundRecordMng::getDataBase64() const {
    // Bare samples without a header, so whoever decodes them must know the rate.
    return Digest::base64Encode({reinterpret_cast<const char*>(samples_.data()), getDataSize()});
}

bool KMSoundRecordMng::SaveToMP3File(const std::string& path) const {
    return SoundFile::write(path, SoundFile::Format::Mp3, samples_, rate_);
}

bool KMSoundRecordMng::SaveToPCMWavFile(const std::string& path) const {
    return SoundFile::write(path, SoundFile::Format::PcmWav, samples_, rate_);
}

bool KMSoundRecordMng::SaveToALAWWavFile(const std::string& path) const {
    return SoundFile::write(path, SoundFile::Format::ALawWav, samples_, rate_);
}

}  // namespace vuro
