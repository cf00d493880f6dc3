#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Value.h"
#include "engine/net/KMHttpPostFile.h"

// The client's one way to its web back-end. Callbacks come in a later frame; nothing cancels a request.
namespace vuro::KMHttpRequest {

using Callback = KMHttpPostFile::Notify;

// One file to upload under a form field's name.
struct Upload {
    std::string fileField, filePath;
};

// True when the request has started; otherwise no callback comes. `params` and `fields` are tables, or nothing.
bool HttpGet(std::string_view url, const Value& params, Callback callback,
             double timeout = KMHttpPostFile::kDefaultTimeout, bool noEncode = false);
bool HttpPost(std::string_view url, const Value& fields, Callback callback,
              double timeout = KMHttpPostFile::kDefaultTimeout, const std::optional<Upload>& upload = std::nullopt);

enum class FailCode {
    NotStarted = 1,
    TransferFailed = 2,  // or there is no validator
    RejectedFinally = 3,
    Rejected = 4,
};

struct Failure {
    FailCode failCode;
    std::string err;                    // the validator's
    KMHttpPostFile* request = nullptr;  // none for NotStarted
    bool ok = false;
    int code1 = 0, code2 = 0;
};

struct Verdict {
    bool good = false;
    bool final = false;  // no further try
    std::string err;
};

// Ends in exactly one of onOk and onFail. Without a validator no reply is accepted.
struct Retrying {
    Callback onOk;
    std::function<void(const Failure&)> onFail;
    std::function<Verdict(KMHttpPostFile& request, bool ok, int code1, int code2)> validate;
    double timeout = KMHttpPostFile::kDefaultTimeout;  // of each try
    int maxTries = 1;
    double retryDelay = 2;  // after a try that didn't start; after any other the wait is 1 s
};

// True when the first try has started; the further ones follow in either case.
bool HttpGetEx(std::string url, Value params, Retrying how, bool noEncode = false);
bool HttpPostEx(std::string url, Value fields, Retrying how, std::optional<Upload> upload = std::nullopt);

// For requests that need more, such as a raw body or header lines.
std::shared_ptr<KMHttpPostFile> createHttpRequest();

// Every URL passes through here; no platform changes it at present.
std::string replaceURLIP(std::string_view url);

}  // namespace vuro::KMHttpRequest
