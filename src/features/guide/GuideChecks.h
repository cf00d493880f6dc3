#pragma once

namespace vuro::Guide {

bool CheckGuideFunc(int guideid);  // does the guide still make sense for this player?

}  // namespace vuro::Guide
