#pragma once

// For testers who open the windows without a server.
namespace vuro::Samples {

void fillBag();  // unless a role is in the world

}  // namespace vuro::Samples
