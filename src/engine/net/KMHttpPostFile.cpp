#include "engine/net/KMHttpPostFile.h"

#include <curl/curl.h>

#include <algorithm>
#include <cmath>

#include "base/Text.h"
#include "base/Utf8.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/net/Transfers.h"

namespace vuro {

namespace {

constexpr long kFirstErrorStatus = 400;
constexpr long kMostRedirects = 5;
constexpr double kLongestTimeout = 24 * 3600;

bool isControl(char byte) { return static_cast<unsigned char>(byte) < ' ' || byte == 0x7F; }

bool hasScheme(std::string_view url, std::string_view scheme) {
    return toLower(url.substr(0, scheme.size())) == scheme;
}

}  // namespace

bool isWebUrl(std::string_view url) {
    return (hasScheme(url, "http://") || hasScheme(url, "https://")) && std::ranges::none_of(url, isControl) &&
           url.find(' ') == std::string_view::npos;
}

class KMHttpPostFile::Exchange final : public Transfers::Transfer {
public:
    explicit Exchange(Asked asked) : asked_(std::move(asked)) {}

    void configure(CURL* handle) override {
        curl_easy_setopt(handle, CURLOPT_URL, asked_.url.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, hasScheme(asked_.url, "https") ? "https" : "http,https");
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, kMostRedirects);
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS,
                         static_cast<long>(std::ceil(std::min(asked_.timeout, kLongestTimeout) * 1000)));
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Exchange::receive);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);

        headers_ = curl_slist_append(nullptr, "Expect:");
        for (const std::string& line : asked_.headers) headers_ = curl_slist_append(headers_, line.c_str());
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers_);

        if (!asked_.post) return;
        // When a link that was kept open ends, the library sends again what the back-end may have heard already. So a
        // post uses none, not even after a redirect.
        curl_share_setopt(ownLinks_, CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
        curl_easy_setopt(handle, CURLOPT_SHARE, ownLinks_);
        curl_easy_setopt(handle, CURLOPT_FORBID_REUSE, 1L);
        if (asked_.body.empty() && !asked_.filePath.empty()) return attachMultipartForm(handle);
        if (asked_.body.empty()) asked_.body = encodedForm();
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(asked_.body.size()));
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, asked_.body.data());
    }

    void ended(CURL* handle, int code, std::string) override {
        result = code;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    }

    ~Exchange() override {
        curl_slist_free_all(headers_);
        curl_mime_free(form_);
        curl_share_cleanup(ownLinks_);
    }

    std::string reply;
    int result = 0;
    long status = 0;

private:
    static size_t receive(char* bytes, size_t, size_t count, void* exchange) {
        std::string& reply = static_cast<Exchange*>(exchange)->reply;
        if (reply.size() + count > kMaxReplyBytes) return 0;
        reply.append(bytes, count);
        return count;
    }

    std::string encodedForm() const {
        std::string form;
        for (const auto& [name, value] : asked_.fields) {
            form += (form.empty() ? "" : "&") + URLEncode(name) + '=' + URLEncode(value);
        }
        return form;
    }

    void attachMultipartForm(CURL* handle) {
        form_ = curl_mime_init(handle);
        for (const auto& [name, value] : asked_.fields) {
            curl_mimepart* const part = curl_mime_addpart(form_);
            curl_mime_name(part, name.c_str());
            curl_mime_data(part, value.data(), value.size());
        }
        curl_mimepart* const file = curl_mime_addpart(form_);
        curl_mime_name(file, asked_.fileField.c_str());
        curl_mime_filedata(file, asked_.filePath.c_str());
        curl_easy_setopt(handle, CURLOPT_MIMEPOST, form_);
    }

    Asked asked_;
    curl_slist* headers_ = nullptr;
    curl_mime* form_ = nullptr;
    CURLSH* const ownLinks_ = asked_.post ? curl_share_init() : nullptr;
};

std::shared_ptr<KMHttpPostFile> KMHttpPostFile::create() { return std::shared_ptr<KMHttpPostFile>(new KMHttpPostFile); }

std::string KMHttpPostFile::URLEncode(std::string_view text) { return Digest::percentEncode(text); }

void KMHttpPostFile::addPostString(std::string name, std::string value) {
    asked_.fields.emplace_back(std::move(name), std::move(value));
}

void KMHttpPostFile::addPostFile(std::string field, std::string path) {
    asked_.fileField = std::move(field);
    asked_.filePath = std::move(path);
}

bool KMHttpPostFile::perform() {
    const auto breaksOut = [](const std::string& line) { return std::ranges::any_of(line, isControl); };
    if (running_ || !isWebUrl(asked_.url) || std::ranges::any_of(asked_.headers, breaksOut)) return false;
    Asked asked = asked_;
    if (!asked.fileField.empty() || !asked.filePath.empty()) {
        const auto place = Files::find(asked.filePath);
        if (!place) return false;
        asked.filePath = *place;
    }

    running_ = true;
    const auto exchange = std::make_shared<Exchange>(std::move(asked));
    Transfers::start(exchange, [self = shared_from_this(), exchange] {
        self->running_ = false;
        self->result_ = exchange->result;
        self->reply_ = std::move(exchange->reply);
        const bool ok = exchange->result == 0 && exchange->status < kFirstErrorStatus;
        // Taken out first: a callback that holds its own request would keep both alive for ever.
        if (const Notify notify = std::exchange(self->notify_, nullptr)) {
            notify(*self, ok, exchange->result, static_cast<int>(exchange->status));
        }
    });
    return true;
}

bool KMHttpPostFile::resultIsUTF8String() const {
    return reply_.find('\0') == std::string::npos && utf8::isValid(reply_);
}

bool KMHttpPostFile::resultIsWavFile() const {
    return reply_.size() >= 12 && reply_.starts_with("RIFF") && reply_.compare(8, 4, "WAVE") == 0;
}

bool KMHttpPostFile::saveRecv(const std::string& path) const { return result_ == 0 && Files::write(path, reply_); }

}  // namespace vuro
