#pragma once

#include <optional>
#include <string_view>

// Short explanations in rich text: so far those of the pet-cultivation skills.
namespace vuro::HelpMessageConf {

struct Row {
    int helpId;
    std::string_view typeInfo, subInfo;  // what is explained, and its key there
    std::string_view helpMsg;
};

std::optional<std::string_view> getHelpMsg(int helpId);
std::optional<std::string_view> getHelpTypeMsg(std::string_view type, std::string_view subKey);

}  // namespace vuro::HelpMessageConf
