#include "features/rewards/parts/ShopGoodsListRequest.h"

#include <algorithm>
#include <map>

#include "base/Json.h"
#include "core/Channel.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/constants/Channels.h"
#include "core/state/MyInfo.h"
#include "features/login/server_global.h"
#include "network/http/KMHttpRequest.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr int kTries = 10, kLongestWait = 5;
constexpr double kTimeout = 5;

struct Run {
    ShopGoodsListRequest request;
    std::function<void(const ShopGoods&)> onGoods;
};

std::map<std::string, std::shared_ptr<Run>> running;  // by timer id

Value form() {
    const int zone = server_global.selectGroupServer;
    Value fields = Value::table({{"serverid", server_global.getRealServerId(MyInfo.serverid, zone)},
                                 {"zoneid", zone},
                                 {"userid", MyInfo.username},
                                 {"charid", MyInfo.charid}});
    if (isOtherLogin(g_OtherLogin_fusionIos)) {
        fields.set("channelId", settings().g_OtherLoginChannel);
        JavaGameInterface::iosRHAddParams(fields);
    }
    return fields;
}

void tellOfFailure(const std::string& text) {
    if (!text.empty()) tell(text);
}

void readReply(const Run& run, const KMHttpPostFile& post, bool ok) {
    if (!post.resultIsUTF8String()) return tellOfFailure(run.request.encodingText);
    if (!ok) return tellOfFailure(run.request.failureText);
    const Value reply = parseJson(post.getRecvInfo()).value_or(Value::table());
    if (!reply.isTable() || reply["error"].toText() == "empty") return tellOfFailure(run.request.contentText);
    run.onGoods({reply});
}

void takeReply(const std::weak_ptr<Run>& asked, const KMHttpPostFile& post, bool ok) {
    const std::shared_ptr<Run> run = asked.lock();
    if (!run) return;
    running.erase(run->request.timerId);
    readReply(*run, post, ok);
    if (run->request.onEnd) run->request.onEnd();
}

void attempt(const std::weak_ptr<Run>& asked, int number) {
    const std::shared_ptr<Run> run = asked.lock();
    if (!run) return;
    const std::string& url = settings().g_GoodsPhp;
    if (number > kTries || url.empty()) {
        running.erase(run->request.timerId);
        tellOfFailure(run->request.failureText);
        if (run->request.onEnd) run->request.onEnd();
        return;
    }
    const auto answered = [asked](KMHttpPostFile& post, bool ok, int, int) { takeReply(asked, post, ok); };
    if (KMHttpRequest::HttpPost(url, form(), answered, kTimeout)) return;
    KMTimer::delayCall(run->request.timerId, std::min(number, kLongestWait), [=] { attempt(asked, number + 1); });
}

}  // namespace

std::vector<Value> ShopGoods::group(Kind kind) const {
    std::vector<Value::Entry> entries = reply[std::to_string(-kind)].entries();
    std::ranges::stable_sort(entries, {}, [](const Value::Entry& entry) { return entry.key.toNumber(); });
    std::vector<Value> records;
    for (auto& [key, record] : entries) {
        if (!record.isTable()) continue;
        if (!record.has("weight")) record.set("weight", key.toNumber());
        records.push_back(record.set("type", kind));
    }
    return records;
}

void requestShopGoods(ShopGoodsListRequest request, std::function<void(const ShopGoods&)> onGoods) {
    std::shared_ptr<Run>& run = running[request.timerId];
    if (run) return;
    run = std::make_shared<Run>(Run{std::move(request), std::move(onGoods)});
    attempt(run, 1);
}

void cancelShopGoodsRequests() { running.clear(); }

}  // namespace vuro
