#pragma once

namespace vuro {

class Features;

// Nothing but the demonstrations, unless `g_tester_local_run` is set.
void registerOfflineTest(Features& features);

}  // namespace vuro
