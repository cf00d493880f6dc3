/*
 * Registers short name and extension replacements with Files for each known resource kind. Rows of
 * a CSV table come first, then, on iOS, a fixed set picked by sub-channel id. Both go through
 * replace, which skips unusable values.
 */
#include "core/channelSpecInfo.h"

#include <algorithm>

#include "engine/io/Files.h"
#include "engine/io/ZCsv.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro {
namespace {

struct Kind {
    int id;
    char extensionLetter;  // ends a sub-channel's extension; 0: the kind keeps its extension
};
constexpr Kind kKinds[] = {{1, 'p'}, {2, 'e'}, {4, 'j'}, {5, 's'}, {6, 'g'}, {9, 0}};

struct SubChannel {
    int id;
    const char* stem;  // begins all its replacements
};
constexpr SubChannel kSubChannels[] = {{10090010, "aa"}, {10090014, "ab"}, {10090015, "ac"}, {10090016, "ad"}};

// One to three bytes; an empty or longer cell registers nothing.
bool isReplacement(const std::string& text) { return !text.empty() && text.size() <= 3; }

void replace(const Kind& kind, const std::string& name, const std::string& extension) {
    if (isReplacement(name)) Files::setNameReplacement(kind.id, name);
    if (kind.extensionLetter && isReplacement(extension)) Files::setExtensionReplacement(kind.id, extension);
}

void applyResourceTable() {
    for (auto table = ZCsv::create("res/config/reskey.csv"); table && table->CanRead(); table->ReadLine()) {
        const auto kind = std::ranges::find(kKinds, table->ReadValue(), &Kind::id);
        // Reads follow column order. The name needs its own statement: two reads as arguments of
        // one call could run in either order.
        const std::string name = table->ReadString();
        if (kind != std::end(kKinds)) replace(*kind, name, table->ReadString());
    }
}

void applySubChannel() {
    const int id = Value(gameInterfaceCall0("getRHConfig", {"Tazmir_SubChannelID"})).toInt();
    const auto subChannel = std::ranges::find(kSubChannels, id, &SubChannel::id);
    if (subChannel == std::end(kSubChannels)) return;
    const std::string stem = subChannel->stem;
    // Sub-channel 10090014 gives kind 2 the name "aba" and extension "abe"; kind 9, whose letter
    // is 0, gets only the name.
    for (const Kind& kind : kKinds) replace(kind, stem + 'a', stem + kind.extensionLetter);
}

}  // namespace

void loadChannelSpecInfo() {
    applyResourceTable();
    if (Platform::isIos()) applySubChannel();
}

}  // namespace vuro
