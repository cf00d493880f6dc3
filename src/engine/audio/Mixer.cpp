/*
 * Plays sounds through OpenAL on a thread of its own. The public functions only wrap their
 * arguments in an order and post it; the thread runs the waiting orders in turn, lets each stream
 * refill its buffers and set its volume, and then sleeps until the next refill or order. The
 * streams are touched on that thread alone, so the lock guards just the list of orders and the
 * closing flag. A stopped or replaced sound moves to a negative id and fades there before it is
 * erased.
 */
#include "engine/audio/Mixer.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <array>
#include <cmath>
#include <condition_variable>
#include <cstdlib>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "base/Log.h"

namespace vuro::Mixer {

namespace {

constexpr auto kRefillInterval = std::chrono::milliseconds(40);
// A buffer holds about a tenth of a second, so the four of a stream reach some 0.4 seconds ahead,
// ten refill intervals.
constexpr int kBuffersPerSecond = 10, kMostEnding = 8;
constexpr std::chrono::duration<float> kFade = std::chrono::milliseconds(300);

using Steady = std::chrono::steady_clock;

class Stream {
public:
    Stream(std::shared_ptr<const SoundFile> file, double position, Controls wanted)
        : controls(wanted), decoder_(std::move(file)) {
        alGenSources(1, &source_);
        alGenBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
        unused_.assign(buffers_.begin(), buffers_.end());
        // A loop may be entered at a time beyond its length: second 25 of a sound of 10 seconds is
        // second 5.
        if (controls.loop) position = std::fmod(position, decoder_.file().duration);
        // Past its end a sound queues nothing, and the first advance() reports it as finished.
        pastEnd_ = position > 0 && !decoder_.seek(position);
    }

    ~Stream() {
        // The source goes first, because OpenAL refuses to delete buffers that are still queued on
        // one.
        alDeleteSources(1, &source_);
        alDeleteBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
    }

    // False when the last sample has been heard.
    bool advance() {
        // Asked first: a source that runs dry after the buffers were taken back would play them again.
        const bool playing = query(AL_SOURCE_STATE) == AL_PLAYING;
        for (ALint played = query(AL_BUFFERS_PROCESSED); played > 0; --played) {
            alSourceUnqueueBuffers(source_, 1, &unused_.emplace_back());
        }
        while (!pastEnd_ && !unused_.empty() && queue(unused_.back())) unused_.pop_back();
        if (query(AL_BUFFERS_QUEUED) == 0) return false;
        // A wave that breaks off clicks: it fades, and is silent for a refill before it stands still.
        const bool wanted = !controls.paused && !ends;
        // Renewed on each pass while the sound is wanted, so the fade counts from the last such
        // pass: 150 ms later the gain is half the volume.
        if (wanted) fadesFrom_ = Steady::now();
        const auto fading = Steady::now() - fadesFrom_;
        alSourcef(source_, AL_GAIN, controls.volume * std::max(0.f, 1 - fading / kFade));
        // This also restarts a source that ran dry because a refill came late.
        if (wanted && !playing) alSourcePlay(source_);
        if (wanted || (playing && fading < kFade + kRefillInterval)) return true;
        if (playing) alSourcePause(source_);
        // A paused stream stays in the map with its buffers and its place; an ending one is
        // erased.
        return !ends;
    }

    Controls controls;
    bool ends = false;

private:
    ALint query(ALenum property) const {
        ALint value = 0;
        alGetSourcei(source_, property, &value);
        return value;
    }

    bool queue(ALuint buffer) {
        const SoundFile& file = decoder_.file();
        // At 44100 Hz in stereo this is (4410 + 1) * 2 = 8822 samples. The added frame keeps the
        // buffer from being empty at rates below 10, and the cap bounds its size.
        std::vector<int16_t> samples(static_cast<size_t>(std::min(file.rate, 192'000) / kBuffersPerSecond + 1) *
                                     file.channels);
        size_t count = decoder_.decode(samples);
        // A loop goes on within the same buffer, so that no gap is heard at the seam, and a very
        // short sound may repeat several times in it.
        while (count < samples.size() && controls.loop && decoder_.seek(0)) {
            const size_t more = decoder_.decode(std::span(samples).subspan(count));
            // Without this, a file that yields nothing after rewinding would hold the thread here
            // forever.
            if (more == 0) break;
            count += more;
        }
        if (count == 0) return false;
        alBufferData(buffer, file.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
                     static_cast<ALsizei>(count * sizeof(int16_t)), file.rate);
        alSourceQueueBuffers(source_, 1, &buffer);
        return true;
    }

    SoundDecoder decoder_;
    ALuint source_ = 0;
    std::array<ALuint, 4> buffers_{};
    std::vector<ALuint> unused_;
    bool pastEnd_;
    Steady::time_point fadesFrom_;
};

using Streams = std::map<int, Stream>;  // those that end have numbers below 0, the oldest the highest

void end(Streams& streams, int id) {
    auto stream = streams.extract(id);
    if (!stream) return;
    stream.mapped().ends = true;
    // The node gets a new key without moving the stream, which can't be copied. With -2 and 5 left
    // in the map the new key is -3; with 5 alone it is -1.
    stream.key() = std::min(0, streams.empty() ? 0 : streams.begin()->first) - 1;
    streams.insert(std::move(stream));
    const auto oldest = std::prev(streams.lower_bound(0));
    if (std::distance(streams.begin(), oldest) >= kMostEnding) streams.erase(oldest);
}

using Order = std::function<void(Streams&)>;

class Output {
public:
    static Output& instance() {
        static Output* const output = [] {
            // The object is never deleted, so an order posted late during exit still finds a
            // working lock and is dropped.
            std::atexit([] { instance().shutDown(); });
            return new Output;
        }();
        return *output;
    }

    void post(Order order) {
        const std::scoped_lock locked(lock_);
        if (!closed_) orders_.push_back(std::move(order));
        changed_.notify_one();
    }

private:
    void close() {
        const std::scoped_lock locked(lock_);
        closed_ = true;
        orders_.clear();
        changed_.notify_one();
    }

    void shutDown() {
        close();
        thread_.join();
    }

    void run() {
        ALCdevice* const device = alcOpenDevice(nullptr);
        ALCcontext* const context = device ? alcCreateContext(device, nullptr) : nullptr;
        if (context && alcMakeContextCurrent(context)) {
            // The streams live inside this call, so their sources and buffers are deleted while
            // the context is still current.
            serve();
            alcMakeContextCurrent(nullptr);
        } else {
            cclog("there is no sound device: the game stays silent");
            close();
        }
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }

    void serve() {
        Streams streams;
        std::unique_lock locked(lock_);
        while (!closed_) {
            const auto orders = std::exchange(orders_, {});
            // Orders and decoding run unlocked, so a caller of post() never waits for them.
            locked.unlock();
            for (const Order& order : orders) order(streams);
            for (auto stream = streams.begin(); stream != streams.end();) {
                stream = stream->second.advance() ? std::next(stream) : streams.erase(stream);
            }
            locked.lock();
            const auto hasNews = [this] { return closed_ || !orders_.empty(); };
            // With nothing to refill, the thread sleeps until there is news, and the timed wait
            // below then returns at once.
            if (streams.empty()) changed_.wait(locked, hasNews);
            changed_.wait_for(locked, kRefillInterval, hasNews);
        }
    }

    std::mutex lock_;
    std::condition_variable changed_;
    std::vector<Order> orders_;
    bool closed_ = false;
    // Declared last, because the thread starts at once and uses the members above.
    std::thread thread_{[this] { run(); }};
};

}  // namespace

void start(int id, std::shared_ptr<const SoundFile> file, double position, Controls controls) {
    Output::instance().post([=](Streams& streams) {
        // The old sound fades under its new id while the new one begins.
        end(streams, id);
        streams.try_emplace(id, file, position, controls);
    });
}

void control(int id, Controls controls) {
    Output::instance().post([=](Streams& streams) {
        if (const auto found = streams.find(id); found != streams.end()) found->second.controls = controls;
    });
}

void stop(int id) {
    Output::instance().post([id](Streams& streams) { end(streams, id); });
}

}  // namespace vuro::Mixer
