#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace vuro {

// One HTTP or HTTPS request. Once started it keeps itself alive until its callback has run, so a callback must not
// point at anything that may be gone by then. Certificates are always checked. A post goes out once at most.
class KMHttpPostFile : public std::enable_shared_from_this<KMHttpPostFile> {
public:
    // ok: the transfer is complete and the status below 400. code1: getPostResult(). code2: the status, 0 without one.
    using Notify = std::function<void(KMHttpPostFile& request, bool ok, int code1, int code2)>;

    static constexpr size_t kMaxReplyBytes = 32 * 1024 * 1024;
    static constexpr double kDefaultTimeout = 30;

    static std::shared_ptr<KMHttpPostFile> create();
    static std::string URLEncode(std::string_view text);

    void setPostURL(std::string url) { asked_.url = std::move(url); }
    void setPostPerform(bool post) { asked_.post = post; }
    // Fields go out URL-encoded, or as a multipart form when there is a file. A raw body takes the place of both.
    void addPostString(std::string name, std::string value);
    void addPostFile(std::string field, std::string path);
    void setPostBody(std::string body) { asked_.body = std::move(body); }
    void addHeaderInfoToList(std::string line) { asked_.headers.push_back(std::move(line)); }
    void setTimeout(double seconds) { asked_.timeout = seconds > 0 ? seconds : kDefaultTimeout; }
    void registerNotify(Notify notify) { notify_ = std::move(notify); }

    // Never waits; the callback comes once, in a later frame. False, and no callback, for a URL that isn't http(s), a
    // header with a line break, a missing file, or while the request is running.
    bool perform();

    // The reply, whatever its status.
    const std::string& getRecvInfo() const { return reply_; }
    size_t getRecvLen() const { return reply_.size(); }
    bool resultIsUTF8String() const;
    bool resultIsWavFile() const;
    bool saveRecv(const std::string& path) const;  // refuses the remains of a broken transfer
    int getPostResult() const { return result_; }  // 0: complete, -1: not ended

private:
    class Exchange;

    struct Asked {
        std::string url;
        bool post = false;
        std::vector<std::pair<std::string, std::string>> fields;
        std::string fileField, filePath;
        std::string body;
        std::vector<std::string> headers;
        double timeout = kDefaultTimeout;
    };

    KMHttpPostFile() = default;

    Asked asked_;
    Notify notify_;
    bool running_ = false;
    int result_ = -1;
    std::string reply_;
};

// An address that may be requested or handed to a browser: http(s), without blanks and control characters.
bool isWebUrl(std::string_view url);

}  // namespace vuro
