#pragma once

#include <string>
#include <string_view>

namespace vuro::GuildName {

// Founding and renaming refuse the same names, in different words.
struct Wording {
    std::string_view subject, tooLong;
};
inline constexpr Wording kFounding{"帮派名", "帮派名字不能超过6个中文"};
inline constexpr Wording kRenaming{"指令", "最多只能输入6个中文字符或12个英文字符。"};

std::string objectionTo(std::string_view name, const Wording& wording);  // empty: none

}  // namespace vuro::GuildName
