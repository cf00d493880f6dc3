#pragma once

namespace vuro {

// Turns what a channel's SDK reports (sign-in, sign-out, change of account, exit, resume) into steps of the login flow.
void listenToChannelSdk();

}  // namespace vuro
