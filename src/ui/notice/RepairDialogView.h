#pragma once

namespace vuro {

// Gives the self-repair its dialog. It needs neither layers nor features, since it comes up when the start has failed.
void setUpRepairDialog();

}  // namespace vuro
