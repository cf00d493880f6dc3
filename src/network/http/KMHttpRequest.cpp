/*
 * Starts GET and form POST requests and, in the Ex variants, repeats them until a validator
 * accepts a reply or the tries run out. The Ex functions pack a plain call with its arguments into
 * a closure for a Tries object, which runs it once a try, so a retry builds a fresh request. A
 * reply reaches onReply, which ends in onOk or hands a Failure to fail; that one schedules attempt
 * again or calls onFail.
 */
#include "network/http/KMHttpRequest.h"

#include "base/Guard.h"
#include "engine/Scheduler.h"

namespace vuro::KMHttpRequest {

namespace {

constexpr double kDelayAfterReply = 1;

// Gives name=value pairs joined by '&', such as a=1&b=2; noEncode leaves names and values alike as
// they stand.
std::string query(const Value& params, bool noEncode) {
    const auto written = [noEncode](const Value& value) {
        return noEncode ? value.toText() : KMHttpPostFile::URLEncode(value.toText());
    };
    std::string text;
    for (const auto& [name, value] : params.entries())
        text += (text.empty() ? "" : "&") + written(name) + '=' + written(value);
    return text;
}

bool start(KMHttpPostFile& request, std::string url, Callback callback, double timeout) {
    request.setPostURL(std::move(url));
    request.setTimeout(timeout);
    request.registerNotify(std::move(callback));
    return request.perform();
}

// Kept alive by its running request or its waiting retry.
class Tries : public std::enable_shared_from_this<Tries> {
public:
    using Start = std::function<bool(Callback, double timeout)>;

    Tries(Start start, Retrying how) : start_(std::move(start)), how_(std::move(how)) {
        // A delay of zero or less falls back to the default of 2.
        if (how_.retryDelay <= 0) how_.retryDelay = Retrying().retryDelay;
    }

    // A try counts even if it doesn't start. When it was the last one, onFail runs inside this
    // call, before false is returned.
    bool attempt() {
        // The retry was scheduled to repeat, so it would go on firing if it weren't cancelled
        // here.
        Scheduler::cancel(retry_);
        ++tries_;
        if (start_(std::bind_front(&Tries::onReply, shared_from_this()), how_.timeout)) return true;
        fail({FailCode::NotStarted}, how_.retryDelay);
        return false;
    }

private:
    void onReply(KMHttpPostFile& request, bool ok, int code1, int code2) {
        Failure failure{FailCode::TransferFailed, "", &request, ok, code1, code2};
        if (ok && how_.validate) {
            Verdict verdict;
            // The verdict starts as neither good nor final, so a check that ends without giving
            // one counts as Rejected and may be tried again.
            guarded("the check of a web reply", [&] { verdict = how_.validate(request, ok, code1, code2); });
            if (verdict.good) return how_.onOk ? how_.onOk(request, ok, code1, code2) : void();
            failure.failCode = verdict.final ? FailCode::RejectedFinally : FailCode::Rejected;
            failure.err = std::move(verdict.err);
        }
        fail(failure, kDelayAfterReply);
    }

    void fail(const Failure& failure, double delay) {
        // With maxTries 3, the first two failures schedule another try and the third calls onFail;
        // a final rejection goes there at once.
        if (failure.failCode != FailCode::RejectedFinally && tries_ < how_.maxTries) {
            retry_ = Scheduler::every(delay, [self = shared_from_this()] { self->attempt(); });
        } else if (how_.onFail) {
            how_.onFail(failure);
        }
    }

    Start start_;
    Retrying how_;
    int tries_ = 0;
    Scheduler::Handle retry_ = 0;
};

}  // namespace

bool HttpGet(std::string_view url, const Value& params, Callback callback, double timeout, bool noEncode) {
    std::string address = replaceURLIP(url);
    // A URL that has a query already is continued: "list?v=1" with a=2 becomes "list?v=1&a=2".
    if (params.isTable()) address += (address.find('?') == std::string::npos ? '?' : '&') + query(params, noEncode);
    return start(*createHttpRequest(), std::move(address), std::move(callback), timeout);
}

bool HttpPost(std::string_view url, const Value& fields, Callback callback, double timeout,
              const std::optional<Upload>& upload) {
    // An upload lacking its field name or path is refused before a request is made; under
    // HttpPostEx this counts as NotStarted.
    if (upload && (upload->fileField.empty() || upload->filePath.empty())) return false;
    const auto request = createHttpRequest();
    request->setPostPerform(true);
    for (const auto& [name, value] : fields.entries()) request->addPostString(name.toText(), value.toText());
    if (upload) request->addPostFile(upload->fileField, upload->filePath);
    return start(*request, replaceURLIP(url), std::move(callback), timeout);
}

bool HttpGetEx(std::string url, Value params, Retrying how, bool noEncode) {
    // The closure owns its arguments, because a retry runs after the caller has returned.
    auto get = [url = std::move(url), params = std::move(params), noEncode](Callback callback, double timeout) {
        return HttpGet(url, params, std::move(callback), timeout, noEncode);
    };
    return std::make_shared<Tries>(std::move(get), std::move(how))->attempt();
}

bool HttpPostEx(std::string url, Value fields, Retrying how, std::optional<Upload> upload) {
    auto post = [url = std::move(url), fields = std::move(fields), upload = std::move(upload)](Callback callback,
                                                                                               double timeout) {
        return HttpPost(url, fields, std::move(callback), timeout, upload);
    };
    return std::make_shared<Tries>(std::move(post), std::move(how))->attempt();
}

std::shared_ptr<KMHttpPostFile> createHttpRequest() { return KMHttpPostFile::create(); }

std::string replaceURLIP(std::string_view url) { return std::string(url); }

}  // namespace vuro::KMHttpRequest
