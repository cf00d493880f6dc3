#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

struct sf_private_tag;

namespace vuro {

// A mono or stereo sound, still encoded as it lies on disk.
struct SoundFile {
    enum class Format { Mp3, PcmWav, ALawWav };

    // Null for what can't be played.
    static std::shared_ptr<const SoundFile> read(const std::string& path);
    // Of mono samples. False, and no file, without any or when it can't be written.
    static bool write(const std::string& path, Format format, std::span<const int16_t> samples, int rate);

    std::string bytes;
    int channels = 0;
    int rate = 0;
    double duration = 0;  // above 0
};

class SoundDecoder {
public:
    explicit SoundDecoder(std::shared_ptr<const SoundFile> file);
    SoundDecoder(const SoundDecoder&) = delete;
    SoundDecoder& operator=(const SoundDecoder&) = delete;
    ~SoundDecoder();

    const SoundFile& file() const { return *file_; }
    bool seek(double seconds);
    size_t decode(std::span<int16_t> samples);  // how many were filled, channels interleaved; 0 at the end

private:
    friend struct SoundFile;

    std::shared_ptr<const SoundFile> file_;
    int64_t offset_ = 0;
    int64_t frames_ = 0;
    int channels_ = 0, rate_ = 0;
    sf_private_tag* handle_ = nullptr;
};

}  // namespace vuro
