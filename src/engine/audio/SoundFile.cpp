/*
 * Writes samples to sound files and decodes sound files held in memory, both through libsndfile.
 * Reading loads the whole file and opens a decoder once, to learn its measures and reject what
 * can't be played. Later decoders share the same bytes, and each has its own position in them.
 */
#include "engine/audio/SoundFile.h"

#include <sndfile.h>

#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/io/Files.h"

namespace vuro {

namespace {

std::mutex opening;  // opening writes the library's global error state

SNDFILE* openForWriting(const std::string& path, SoundFile::Format format, int rate) {
    SF_INFO info{.samplerate = rate, .channels = 1};
    switch (format) {
        case SoundFile::Format::Mp3: info.format = SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III; break;
        case SoundFile::Format::PcmWav: info.format = SF_FORMAT_WAV | SF_FORMAT_PCM_16; break;
        case SoundFile::Format::ALawWav: info.format = SF_FORMAT_WAV | SF_FORMAT_ALAW; break;
    }
    const std::scoped_lock locked(opening);
    return sf_open(path.c_str(), SFM_WRITE, &info);
}

}  // namespace

bool SoundFile::write(const std::string& path, Format format, std::span<const int16_t> samples, int rate) {
    if (samples.empty()) return false;
    SNDFILE* const file = openForWriting(path, format, rate);
    const bool whole = file && sf_write_short(file, samples.data(), std::ssize(samples)) == std::ssize(samples);
    // Closing counts too, since the last data may reach the disk only then. What isn't whole is
    // removed.
    const bool closed = file && sf_close(file) == 0;
    if (!whole || !closed) Files::removeFile(path);
    return whole && closed;
}

std::shared_ptr<const SoundFile> SoundFile::read(const std::string& path) {
    // A missing file becomes one without bytes, which the library refuses to open, so it ends as
    // null below.
    const auto file = std::make_shared<SoundFile>(SoundFile{Files::read(path).value_or("")});
    const SoundDecoder decoder(file);
    if (!decoder.handle_ || decoder.frames_ <= 0 || decoder.rate_ <= 0 || decoder.channels_ > 2) return nullptr;
    file->channels = decoder.channels_;
    file->rate = decoder.rate_;
    // 88200 frames at 44100 Hz last 2 seconds. The test above keeps this over 0, which the mixer
    // needs when it divides by it.
    file->duration = static_cast<double>(decoder.frames_) / decoder.rate_;
    return file;
}

SoundDecoder::SoundDecoder(std::shared_ptr<const SoundFile> file) : file_(std::move(file)) {
    static constexpr auto self = [](void* decoder) -> SoundDecoder& { return *static_cast<SoundDecoder*>(decoder); };
    static constexpr auto length = [](void* decoder) -> sf_count_t { return std::ssize(self(decoder).file_->bytes); };
    SF_VIRTUAL_IO memory{
        .get_filelen = length,
        .seek = [](sf_count_t offset, int from, void* decoder) -> sf_count_t {
            const sf_count_t end = length(decoder);
            const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? self(decoder).offset_ : end;
            // Kept within the bytes, so that the copy below never starts past their end: in 100
            // bytes, 80 onward from 40 leads to 100.
            return self(decoder).offset_ = start + std::clamp(offset, -start, end - start);
        },
        .read = [](void* into, sf_count_t wanted, void* decoder) -> sf_count_t {
            SoundDecoder& reader = self(decoder);
            const auto count =
                static_cast<sf_count_t>(reader.file_->bytes.copy(static_cast<char*>(into), wanted, reader.offset_));
            reader.offset_ += count;
            return count;
        },
        .tell = [](void* decoder) -> sf_count_t { return self(decoder).offset_; },
    };
    const std::scoped_lock locked(opening);
    SF_INFO info{};
    // The library hands `this` back to the callbacks, so a decoder has to stay at its address.
    handle_ = sf_open_virtual(&memory, SFM_READ, &info, this);
    frames_ = info.frames;
    channels_ = info.channels;
    rate_ = info.samplerate;
}

SoundDecoder::~SoundDecoder() {
    if (handle_) sf_close(handle_);
}

bool SoundDecoder::seek(double seconds) {
    const double frame = seconds * rate_;
    // A time at or after the end is refused, and the position stays as it was.
    return handle_ && frame < static_cast<double>(frames_) &&
           sf_seek(handle_, static_cast<sf_count_t>(frame), SEEK_SET) >= 0;
}

// By way of floats: the library neither scales nor clips float and MP3 data that is read as whole numbers.
size_t SoundDecoder::decode(std::span<int16_t> samples) {
    if (!handle_) return 0;
    std::vector<float> levels(samples.size());
    // The library counts in frames, the caller in samples: room for 8822 in stereo asks for 4411
    // frames. An error counts as none.
    levels.resize(std::max<sf_count_t>(sf_readf_float(handle_, levels.data(), std::ssize(levels) / channels_), 0) *
                  channels_);
    std::ranges::transform(levels, samples.begin(), [](float level) {
        // Levels beyond full scale are cut off: 1.7 becomes 32767, and 0.5 becomes 16383. The
        // comparison is written so that a level that is not a number takes the -1 branch, as its
        // conversion would be undefined.
        return static_cast<int16_t>((level > -1 ? std::min(level, 1.f) : -1) * INT16_MAX);
    });
    return levels.size();
}

}  // namespace vuro
