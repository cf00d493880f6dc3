/*
 * Translates between text and Value. parseJson lets simdjson build its tree and toValue turns that
 * into Values. In the other direction toJson and toWireTable share one recursive writer, in which
 * Form decides the few places where the two notations differ, and both escape text with
 * quotedText.
 */
#include "base/Json.h"

#include <simdjson.h>

#include <cmath>
#include <utility>

#include "base/Text.h"
#include "base/Utf8.h"

namespace vuro {

namespace {

Value toValue(simdjson::dom::element element) {
    using Type = simdjson::dom::element_type;
    switch (element.type()) {
        case Type::ARRAY: {
            Value list = Value::list();
            for (auto item : simdjson::dom::array(element)) list.append(toValue(item));
            return list;
        }
        case Type::OBJECT: {
            Value table = Value::table();
            for (auto member : simdjson::dom::object(element)) table.set(member.key, toValue(member.value));
            return table;
        }
        case Type::INT64: return int64_t(element);
        // Whole numbers too large for int64, from 9223372036854775808 on, become doubles and may
        // lose their last digits.
        case Type::UINT64:
        case Type::DOUBLE: return double(element);
        case Type::STRING: return std::string_view(element);
        case Type::BOOL: return bool(element);
        // A JSON null becomes an empty Value.
        default: return {};
    }
}

enum class Form { Json, WireTable };

void write(std::string& out, const Value& value, Form form) {
    const bool json = form == Form::Json;
    if (value.isText()) {
        out += quotedText(value.toText());
    } else if ((value.isNumber() && std::isfinite(value.toNumber())) || (json && value.isBoolean())) {
        out += value.toText();
    } else if (!value.isTable()) {
        out += json ? "null" : "nil";
    } else if (json && value.isList()) {
        out += '[';
        for (const char* separator = ""; const Value& item : value.items()) {
            // Yields nothing for the first item and a comma for each later one, so no comma leads
            // or trails.
            out += std::exchange(separator, ",");
            write(out, item, form);
        }
        out += ']';
    } else {
        out += '{';
        for (const char* separator = ""; const auto& [key, member] : value.entries()) {
            out += std::exchange(separator, ",");
            // JSON quotes every key, the wire form only text keys: a list of 5 and 7 becomes
            // {1:5,2:7} there.
            out += json || key.isText() ? quotedText(key.toText()) : key.toText();
            out += ':';
            write(out, member, form);
        }
        out += '}';
    }
}

}  // namespace

std::optional<Value> parseJson(std::string_view text, std::string* error) {
    // The parser keeps its buffers between calls, one set for each thread. The tree lives in them
    // and holds only until the next parse, so it is turned into a Value before returning.
    thread_local simdjson::dom::parser parser;
    // simdjson refuses a whole text for one bad byte, so invalid UTF-8 is repaired first.
    std::string padded = utf8::isValid(text) ? std::string(text) : utf8::repaired(text);
    const size_t length = padded.size();
    // simdjson reads in blocks beyond the end of the text and needs this room. The length passed
    // on leaves the padding out, and `false` tells the parser that it need not make a padded copy.
    padded.append(simdjson::SIMDJSON_PADDING, '\0');

    simdjson::dom::element root;
    // Sets the nesting limit on the first call in a thread; later calls find it in place and skip
    // the allocation.
    auto failure = parser.max_depth() == kMaxNesting ? simdjson::SUCCESS : parser.allocate(4096, kMaxNesting);
    if (!failure) failure = parser.parse(padded.data(), length, false).get(root);
    if (!failure) return toValue(root);
    if (error) *error = simdjson::error_message(failure);
    return std::nullopt;
}

std::string toJson(const Value& value) {
    std::string out;
    write(out, value, Form::Json);
    return out;
}

std::string toWireTable(const Value& table) {
    std::string out;
    write(out, table, Form::WireTable);
    return out;
}

std::string quotedText(std::string_view text) {
    std::string out = "\"";
    for (const char byte : text) {
        switch (byte) {
            case '"': out += "\\\""; break;
            case '\\': out += "\\\\"; break;
            case '\n': out += "\\n"; break;
            case '\r': out += "\\r"; break;
            case '\t': out += "\\t"; break;
            default:
                if (static_cast<unsigned char>(byte) < 0x20) {
                    out += strformat("\\u%04x", byte);
                } else {
                    out += byte;
                }
        }
    }
    return out += '"';
}

}  // namespace vuro
