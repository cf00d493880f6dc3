#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Value.h"

// Short forms for one-off requests. A request that fails calls back with an empty text; one that doesn't start (the
// answer is false) never calls back.
namespace vuro::http {

bool send_post_return_json(std::string_view url, std::string body,
                           std::function<void(const Value& decoded, const std::string& text)> callback);
bool send_get_return_str(std::string_view url, std::function<void(const std::string& text)> callback);

// Asks the update list and logs the reply.
void sendRequestExample();

// Voice files travel through KMHttpRequest; these refuse.
inline bool httpUpLoadWav() { return false; }
inline bool httpCheckWav() { return false; }
inline bool httpDownloadWav() { return false; }

}  // namespace vuro::http
