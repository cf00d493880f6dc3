#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>

#include "base/Value.h"

namespace vuro {

class KMHttpPostFile;

struct PlayEntry {
    std::string strKey;
    int durTime = 0;
    bool bImmediate = false;  // tapped
};

struct VoiceFile {
    std::string strKey;
    int durTime = 0;
    std::string soundUrl, soundPath;
};

// Fetches voice files one at a time: the key gives an address, the address gives the file.
class VoiceDownloads {
public:
    struct Failure {
        std::string text;
        bool timedOut = false;
    };
    // At the end of every download that wasn't abandoned; `failure` is null when the file is there.
    using Ended = std::function<void(const std::string& key, const Failure* failure)>;

    explicit VoiceDownloads(Ended ended) : ended_(std::move(ended)) {}

    const VoiceFile* fetched(const std::string& key) const;

    void append(const PlayEntry& entry) { waitGetURLList.push_back(entry); }
    void drop(const std::string& key);
    void tryDownloadSound();                // the next that waits, unless one is running
    void fetchNow(const PlayEntry& entry);  // abandons a running download of another key
    void clear();                           // fetched files stay

private:
    using Step = std::function<void(KMHttpPostFile& reply, bool ok, const std::string& codes)>;

    void start(const PlayEntry& entry);
    void tryDownloadOneSound(const PlayEntry& entry);
    void tryDownloadSoundDetail(const VoiceFile& file);
    void downloadEnd(const Failure* failure);
    void fail(std::string text, bool timedOut = false);
    std::function<void(KMHttpPostFile&, bool, int, int)> whileRunning(Step step);

    Ended ended_;
    std::deque<PlayEntry> waitGetURLList;
    std::map<std::string, VoiceFile> soundFileMap;
    std::string downloadKey;
    bool waitForGetURL = false;
    int attempt_ = 0;  // tells the replies of the running download from late ones, also of the same key
};

}  // namespace vuro
