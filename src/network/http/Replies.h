#pragma once

#include "base/Json.h"
#include "engine/net/KMHttpPostFile.h"

namespace vuro {

inline bool isTextReply(const KMHttpPostFile& reply) { return reply.getRecvLen() > 0 && reply.resultIsUTF8String(); }

// Nothing unless the reply is a JSON object.
inline Value jsonReply(const KMHttpPostFile& reply) {
    const Value decoded = isTextReply(reply) ? parseJson(reply.getRecvInfo()).value_or(Value()) : Value();
    return decoded.isTable() && !decoded.isList() ? decoded : Value();
}

// Tells a file from an error page.
inline bool isFileReply(const KMHttpPostFile& reply, std::string_view firstBytes) {
    return reply.getRecvInfo().starts_with(firstBytes) && !reply.resultIsUTF8String();
}

}  // namespace vuro
