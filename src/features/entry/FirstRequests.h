#pragma once

namespace vuro {

// What is loaded and asked for once the login record has been applied.
void firstSendScript();

}  // namespace vuro
