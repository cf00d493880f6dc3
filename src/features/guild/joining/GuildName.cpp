#include "features/guild/joining/GuildName.h"

#include "base/Value.h"
#include "config/guild/GuildRules.h"
#include "config/words/NameFiltersConf.h"
#include "core/func/RichEscape.h"
#include "core/func/Strings.h"

namespace vuro::GuildName {

std::string objectionTo(std::string_view name, const Wording& wording) {
    const auto naming = [&](std::string_view fault, std::string_view part) {
        return valueToString(wording.subject, fault, "#red", escapeRichText(part), "#white，请重新输入");
    };
    if (name.find(' ') != name.npos) return "帮派名含空格，请重新输入";
    if (const auto word = checkName(name)) return naming("有过滤字", *word);
    if (const auto found = Func::checkSpecialCharByTxt(name)) return naming("含有非法字符", found->character);
    if (name.empty()) return "请输入帮派名字";
    return std::string(Func::getGBKCharNumber(name) > GuildRules::kWidestName ? wording.tooLong : "");
}

}  // namespace vuro::GuildName
