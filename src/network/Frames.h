#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"
#include "engine/io/Codec.h"
#include "network/MessageCode.h"

// A frame is three bytes of length (little-endian), a flag byte (0: compressed) and the body. On the game connection
// the body is two bytes of message code and the payload text.
namespace vuro {

enum class FrameForm { Compressed, Plain };

// Nothing for a body that is empty or too long for the three bytes.
std::optional<std::string> packFrame(std::string_view body, FrameForm form = FrameForm::Compressed);

// Cuts a stream that arrives in any pieces into bodies.
class FrameReader {
public:
    enum class Found {
        Nothing,  // no whole frame waits
        Body,
        Damaged,  // one frame was lost; the next can be read
        Broken,   // an impossible length: nothing that follows can be trusted
    };

    void feed(std::string_view bytes);
    Found next(std::string& body, size_t longestBody = Codec::kMaxBodyBytes);

private:
    std::string buffer_;
    size_t start_ = 0;
};

// One received game message.
class GameDataPacket {
public:
    GameDataPacket(MessageCode code, std::string data) : code_(code), data_(std::move(data)) {}

    MessageCode code() const { return code_; }
    const std::string& data() const { return data_; }
    std::string_view text() const { return data_.c_str(); }  // ends before the first zero byte

    // The payload as its handler gets it (see NetMessage), decoded once.
    const Value& message() const;

private:
    MessageCode code_;
    std::string data_;
    mutable std::optional<Value> message_;
};

std::string PackGameData(MessageCode code, std::string_view text);

// Nothing for a body that is too short to hold a code.
std::optional<GameDataPacket> GetGameData(std::string_view body);

}  // namespace vuro
