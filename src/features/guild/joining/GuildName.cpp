/*
 * Checks guild names for spaces, filtered words, special characters and width, and returns the
 * message for the first fault met. Founding and renaming differ in order and wording.
 */
#include "features/guild/joining/GuildName.h"

#include "base/Value.h"
#include "config/guild/GuildRules.h"
#include "config/words/NameFiltersConf.h"
#include "core/func/RichEscape.h"
#include "core/func/Strings.h"

namespace vuro::GuildName {

namespace {

constexpr char kHoldsSpace[] = "帮派名含空格，请重新输入";

bool holdsSpace(std::string_view name) { return name.find(' ') != name.npos; }
bool isTooLong(std::string_view name) { return Func::getGBKCharNumber(name) > GuildRules::kWidestName; }

std::string naming(std::string_view fault, std::string_view part) {
    // The part comes from the player's input and goes into rich text, so it is escaped; otherwise
    // its own codes would act.
    return valueToString(fault, "#red", escapeRichText(part), "#white，请重新输入");
}

}  // namespace

std::string objectionToFounding(std::string_view name) {
    if (holdsSpace(name)) return kHoldsSpace;
    if (const auto word = checkName(name)) return naming("帮派名有过滤字", *word);
    if (const auto found = Func::checkSpecialCharByTxt(name)) return naming("帮派名含有非法字符", found->character);
    if (name.empty()) return "请输入帮派名字";
    return isTooLong(name) ? "帮派名字不能超过6个中文" : "";
}

// Lets an empty name pass, unlike founding; the caller has to deal with it beforehand.
std::string objectionToRenaming(std::string_view name) {
    if (isTooLong(name)) return "最多只能输入6个中文字符或12个英文字符。";
    if (holdsSpace(name)) return kHoldsSpace;
    if (const auto word = checkName(name)) return naming("指令有过滤字", *word);
    if (const auto found = Func::checkSpecialCharByTxt(name)) return naming("指令含有非法字符", found->character);
    return "";
}

}  // namespace vuro::GuildName
