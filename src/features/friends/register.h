#pragma once

namespace vuro {

class Features;

void registerFriends(Features& features);

}  // namespace vuro
