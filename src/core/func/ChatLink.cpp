/*
 * Converts between chat records and the markup that carries them in a line. Writers escape names
 * and readers unescape them, so both sides must change together. The functions that take something
 * off the front work on a copy of the view and move the caller's view only when the whole pattern
 * fits, so after a miss the caller can try another pattern at the same place.
 */
#include "core/func/ChatLink.h"

#include <algorithm>

#include "base/Json.h"
#include "base/PlainName.h"
#include "base/TakeText.h"
#include "base/Text.h"
#include "core/constants/Chat.h"
#include "core/func/RichEscape.h"

namespace vuro {

namespace {

constexpr std::string_view kMentionOpening = "#cc018@", kMentionClosing = " #cc000";
constexpr std::string_view kLinkOpening = "<func='", kLinkClosing = "]</color></func>";
constexpr std::string_view kPlayersTags[] = {"<color=", "</color>", "<shadow>", "</shadow>", "<u>",
                                             "</u>",    "<func='",  "</func>",  "<link=\"",  "</link>"};
constexpr int kBestQuality = 6;
constexpr size_t kLongestVoiceKey = 128;

bool isPlainWord(std::string_view text) {
    return text.size() <= kLongestVoiceKey && isPlainName(text, ".") && text.find("..") == text.npos;
}

bool isShortNumber(std::string_view text) {
    // Accepts "7" and "07", but not "" or "100".
    return !text.empty() && text.size() <= 2 && text.find_first_not_of("0123456789") == text.npos;
}

}  // namespace

ChatLink ChatLink::read(std::string_view payload) {
    // Without both braces the payload counts as fields, and `type` stays 0.
    if (!payload.starts_with('{') || !payload.ends_with('}')) return {.fields = split(payload, "|")};
    const Value object = parseJson(payload).value_or(Value());
    return {.type = object["type"].toInt(),
            .id = object["id"].maybeInt64(),
            .oid = object["oid"].maybeInt64(),
            .newsId = object["newsId"].maybeInt64(),
            .charId = object["charId"].maybeInt64(),
            .bind = object["b"].toInt()};
}

std::string ChatShowRecord::link() const {
    const bool listing = funcType == g_CHAT_CONSIGNMENT_TIPS;
    const int shownQuality = std::clamp(quality.value_or(0), 0, kBestQuality);
    Value object = Value::table({{listing ? "id" : "oid", oid}, {"type", funcType}});
    if (listing || funcType == g_CHAT_ITEM_TIPS) object.set("q", shownQuality);
    // Quality 3 gives "#cc016", and 9 is first clamped to 6 and gives "#cc019". Without a quality
    // the colour is "#cc002".
    const std::string color = quality ? valueToString("#cc01", 3 + shownQuality) : "#cc002";
    return valueToString(kLinkOpening, toJson(object), "'>", color, "[", escapeRichText(name), kLinkClosing);
}

std::optional<ChatShowRecord> ChatShowRecord::take(std::string_view& text) {
    std::string_view rest = text;
    if (!skip(rest, kLinkOpening)) return std::nullopt;
    const auto payload = takeUntil(rest, "'>");
    // The colour code between the payload and the bracket is skipped, not kept.
    const auto name = payload && takeUntil(rest, "[") ? takeUntil(rest, kLinkClosing) : std::nullopt;
    if (!name) return std::nullopt;
    const ChatLink link = ChatLink::read(*payload);
    text = rest;
    return ChatShowRecord{
        .oid = link.oid.value_or(link.id.value_or(0)), .name = unescapeRichText(*name), .funcType = link.type};
}

std::string tamedChatMarkup(std::string_view markup) {
    std::string result;
    for (; !markup.empty(); markup.remove_prefix(1)) {
        const auto standsHere = [markup](std::string_view tag) { return markup.starts_with(tag); };
        // Escaping the first sign is enough to break a tag, as the rest then follows as plain
        // text. Going byte by byte doesn't harm UTF-8, whose longer characters contain no ASCII
        // bytes.
        const bool refused = standsHere("#fnt") || (standsHere("<") && std::ranges::none_of(kPlayersTags, standsHere));
        result += refused ? escapeRichText(markup.substr(0, 1)) : standsHere("\n") ? " " : markup.substr(0, 1);
    }
    return result;
}

std::string mentionMark(std::string_view name) {
    return valueToString(kMentionOpening, escapeRichText(name), kMentionClosing);
}

std::optional<std::string> takeMention(std::string_view& text) {
    std::string_view rest = text;
    const auto name = skip(rest, kMentionOpening) ? takeUntil(rest, kMentionClosing) : std::nullopt;
    if (!name) return std::nullopt;
    text = rest;
    return unescapeRichText(*name);
}

std::optional<VoiceText> VoiceText::read(std::string_view text) {
    if (!skip(text, "soundInput_")) return std::nullopt;
    // The key ends at the first underscore and so can't hold one, while the words may:
    // "soundInput_ab1_12_hi_you" gives "ab1", "12" and "hi_you".
    const auto key = takeUntil(text, "_"), seconds = takeUntil(text, "_");
    if (!key || !seconds || !isPlainWord(*key) || !isShortNumber(*seconds)) return std::nullopt;
    return VoiceText{std::string(*key), std::string(*seconds), std::string(text)};
}

}  // namespace vuro
