#include "ui/text/RichMarkup.h"

#include <algorithm>
#include <utility>

#include "base/Text.h"
#include "base/Value.h"
#include "config/Table.h"
#include "config/rewards/ChatColorConf.h"
#include "config/rewards/ChatQiPaoConf.h"
#include "config/rewards/FaceConf.h"
#include "ui/text/MarkupColors.h"

namespace vuro {
namespace {

static_assert(Table::isSorted(tblColorNumber));

constexpr size_t kCodeLength = 6;  // of "#cc005", "#ccend", "#Cc052" and "#fnt20"
constexpr std::string_view kColorEnd = "#ccend";

struct Replacement {
    size_t length;
    std::string text;
};
using Match = std::optional<Replacement>;

// Offers `replace` the rest of the text at every `sign`, from left to right; what it puts in is not read again.
template <class Replace>
std::string replaceAt(char sign, std::string_view text, Replace replace) {
    std::string result;
    for (size_t at = 0; at < text.size();) {
        const bool starts = sign == '#' ? startsHashCode(text, at) : text[at] == sign;
        if (const Match match = starts ? replace(text.substr(at)) : std::nullopt) {
            result += match->text;
            at += match->length;
        } else {
            result += text[at++];
        }
    }
    return result;
}

// Of exactly `count` digits at an index.
std::optional<int> numberAt(std::string_view text, size_t at, size_t count) {
    if (at > text.size() || leadingDigits(text.substr(at, count)).size() != count) return std::nullopt;
    return Value(text.substr(at, count)).toInt();
}

bool isFontSize(int size) { return size >= 12 && size <= 98; }

std::string colorTag(std::string_view color, bool shadow = false) {
    return valueToString("<color=", color, shadow ? "><shadow>" : ">");
}

std::string sizeTag(int size) { return strformat("<size=%02d>", size); }

std::string emoticonTag(const FaceConf::Row& face) {
    return valueToString("<em4=\"", face.index, ",", face.frameNumber, ",", face.frameRate, "\">");
}

const NamedColor* namedColor(std::string_view code) {
    const auto found = std::ranges::find_if(
        tblColorName, [code](const NamedColor& color) { return code.substr(1).starts_with(color.name); });
    return found == std::end(tblColorName) ? nullptr : found;
}

class HashConverter {
public:
    HashConverter(int style, std::optional<int> faceMax, std::string_view stopCode)
        : style_(style), faceMax_(faceMax), stopCode_(stopCode.size() >= 3 ? stopCode : "") {}

    std::string convert(std::string_view text) {
        bool endsInCode = false;
        std::string result = replaceAt('#', text, [&](std::string_view rest) {
            Match match = code(rest);
            endsInCode = match && match->length == rest.size();
            return match;
        });
        // A code at the very end is meant for the text that the caller appends.
        if (!endsInCode) result += switchSize(0) + closeColor();
        return result;
    }

private:
    Match code(std::string_view rest) {
        if (!stopCode_.empty() && rest.starts_with(stopCode_)) return Replacement{stopCode_.size(), closeColor()};
        if (rest.starts_with(kColorEnd)) return Replacement{kCodeLength, closeColor()};
        if (rest.starts_with("#cc")) return chatColor(rest.substr(0, kCodeLength), style_);
        if (rest.starts_with("#Cc") && rest.size() >= kCodeLength) {
            return chatColor(valueToString("#cc0", rest.substr(3, 2)), rest[5] - '0');
        }
        if (const auto size = rest.starts_with("#fnt") ? numberAt(rest, 4, 2) : std::nullopt) {
            return Replacement{kCodeLength, switchSize(isFontSize(*size) ? *size : 0)};
        }
        if (const NamedColor* color = namedColor(rest)) {
            return Replacement{1 + color->name.size(), switchColor(color->value, false)};
        }
        return rest.starts_with("#0") ? std::nullopt : emoticon(rest);
    }

    Match chatColor(std::string_view key, int style) {
        const auto* row = ChatColorConf::getInfoByKey(key);
        if (!row || row->color(style).empty()) return std::nullopt;
        return Replacement{kCodeLength, switchColor(row->color(style), row->hasShadow(style))};
    }

    Match emoticon(std::string_view rest) const {
        for (size_t digits = 3; digits > 0; --digits) {
            const auto number = numberAt(rest, 1, digits);
            if (!number || (faceMax_ && *number > *faceMax_)) continue;
            if (const auto* face = FaceConf::getDataByIndex(*number))
                return Replacement{1 + digits, emoticonTag(*face)};
        }
        return std::nullopt;
    }

    std::string switchSize(int size) {
        const int before = std::exchange(size_, size);
        if (size == before) return {};
        return (before ? "</size>" : "") + (size ? sizeTag(size) : "");
    }

    std::string switchColor(std::string_view color, bool shadow) {
        return std::exchange(colorClosing_, shadow ? "</shadow></color>" : "</color>") + colorTag(color, shadow);
    }

    std::string closeColor() { return std::exchange(colorClosing_, {}); }

    int style_;
    std::optional<int> faceMax_;
    std::string_view stopCode_;
    int size_ = 0;
    std::string colorClosing_;
};

// Each header closes what the one before it opened.
std::string convertClosingHeaders(std::string_view text) {
    std::string closing;
    return replaceAt('<', text, [&](std::string_view rest) -> Match {
        const auto header = leadingRunHeader(rest);
        if (!header) return std::nullopt;
        std::string tags = std::exchange(closing, {});
        if (isFontSize(header->size)) {
            tags += sizeTag(header->size);
            closing += "</size>";
        }
        if (const auto* color = Table::find(tblColorNumber, header->color)) {
            tags += colorTag(color->value);
            closing += "</color>";
        }
        return Replacement{RunHeader::kLength, tags};
    });
}

std::string withoutMarkup(std::string_view text) {
    std::string plain = replaceAt('#', text, [](std::string_view rest) -> Match {
        const NamedColor* color = namedColor(rest);
        return color ? Match({1 + color->name.size(), ""}) : std::nullopt;
    });
    for (const char* opening : {"<color=", "<size=", "<img=", "<"}) plain = replaceAll(plain, opening, "");
    return replaceAt('#', plain, [](std::string_view rest) -> Match {
        return rest.starts_with("#cc") && numberAt(rest, 3, 3) ? Match({kCodeLength, ""}) : std::nullopt;
    });
}

}  // namespace

std::optional<RunHeader> leadingRunHeader(std::string_view text) {
    if (text.size() < RunHeader::kLength || text[0] != '<' || text[3] != '|' || text[6] != '>') return std::nullopt;
    const auto size = numberAt(text, 1, 2), color = numberAt(text, 4, 2);
    if (!size || !color) return std::nullopt;
    return RunHeader{*size, *color};
}

int allFaces() { return FaceConf::getDataLen() + 1; }

std::string ToNewRichStr(std::string_view text, std::optional<int> faceLimit) {
    const std::string tagged = replaceAt('<', text, [](std::string_view rest) -> Match {
        if (rest.starts_with("<br>")) return Replacement{4, "\n"};
        const auto header = leadingRunHeader(rest);
        const auto* color = header ? Table::find(tblColorNumber, header->color) : nullptr;
        if (!color) return std::nullopt;
        return Replacement{RunHeader::kLength, sizeTag(header->size) + colorTag(color->value)};
    });
    return replaceAt('#', tagged, [limit = faceLimit.value_or(FaceConf::getDataLen())](std::string_view rest) -> Match {
        if (const NamedColor* color = namedColor(rest))
            return Replacement{1 + color->name.size(), colorTag(color->value)};
        const std::string_view digits = leadingDigits(rest.substr(1));
        const auto* face = FaceConf::getDataByIndex(Value(digits).toInt());
        if (!face || face->index >= limit) return std::nullopt;
        return Replacement{1 + digits.size(), emoticonTag(*face)};
    });
}

std::string ChatColorChange(std::string_view text, int style, std::optional<int> bubbleId) {
    const auto* bubble = bubbleId ? ChatQiPaoConf::getDataById(*bubbleId) : nullptr;
    return replaceAt('#', text, [&](std::string_view rest) -> Match {
        if (rest.starts_with(kColorEnd)) return Replacement{kCodeLength, "</shadow></color>"};
        const auto* row = ChatColorConf::getInfoByKey(rest.substr(0, kCodeLength));
        if (!row || row->color(style).empty()) return std::nullopt;
        const std::string_view color = bubble && row->ckey == "#cc000" ? bubble->color : row->color(style);
        return Replacement{kCodeLength, colorTag(color, row->hasShadow(style))};
    });
}

std::string ConvertRichtextString(std::string_view text, int style, std::optional<int> faceMax,
                                  std::string_view stopCode) {
    return convertClosingHeaders(HashConverter(style, faceMax, stopCode).convert(text));
}

std::string ConvertRichtextString(std::string_view text, std::string_view column, std::optional<int> faceMax,
                                  std::string_view stopCode) {
    const int style = column.empty() ? 1 : column.size() == 2 && column[0] == 'c' ? column[1] - '0' : 0;
    return ConvertRichtextString(text, style, faceMax, stopCode);
}

std::string ChatInputChange(std::string_view text) {
    // Taking a code out can join its neighbours to a new one, as in "#r<ed".
    std::string plain(text);
    for (size_t before = plain.size() + 1; plain.size() < before; plain = withoutMarkup(plain)) before = plain.size();
    return plain;
}

std::string colored(Color color, std::string_view markup) {
    return valueToString(strformat("<color=0x%08X>", color.toRgba()), markup, "</color>");
}

}  // namespace vuro
