#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace vuro {

// Mails a report through the settings' account without holding up the frame. The body is plain text; secrets in it are
// masked. `dir` stands in front of each file name as it is. False, and no `done`, without recipient or mail server.
bool SendMail(std::string_view to, std::string_view subject, std::string_view body, std::string_view dir = {},
              const std::vector<std::string>& files = {}, std::function<void(bool sent)> done = nullptr);

}  // namespace vuro
