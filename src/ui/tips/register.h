#pragma once

namespace vuro {

class Features;

// The notice layer, the tips host and its units, for those who reach them by name.
//
// A callback travels as Value::opaque of a std::function<void()>, or of a std::function<void(const Value&)> that is
// given the value that follows it. "tips.show" answers the unit as an opaque Weak<BaseTip>.
void registerTips(Features& features);

}  // namespace vuro
