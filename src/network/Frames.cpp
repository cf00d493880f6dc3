/*
 * Packs bodies into frames, cuts the received stream back into bodies, and splits a game body into
 * code and payload. A reader is fed bytes as they come, and next() is then called until it returns
 * Nothing, because one piece may hold several frames. next() only moves start_ forward; feed()
 * drops the consumed bytes. The payload stays raw until message() is first called.
 */
#include "network/Frames.h"

#include "base/Json.h"
#include "base/Log.h"
#include "network/Protocol.h"

namespace vuro {

namespace {

constexpr size_t kLengthBytes = 3;
constexpr size_t kHeadBytes = kLengthBytes + 1;
constexpr size_t kCodeBytes = 2;

size_t buf2Number(std::string_view bytes) {
    size_t number = 0;
    // The cast to uint8_t keeps bytes from 0x80 up from being sign-extended. The bytes 2C 01 00
    // give 44 + 1 * 256 = 300.
    for (size_t i = 0; i < bytes.size(); ++i) number |= size_t{static_cast<uint8_t>(bytes[i])} << (8 * i);
    return number;
}

std::string number2Buf(size_t number, size_t width) {
    std::string bytes;
    // Bytes beyond the width are cut off silently, so packFrame() checks the size before it calls
    // this.
    for (size_t i = 0; i < width; ++i) bytes += static_cast<char>(number >> (8 * i));
    return bytes;
}

Value decode(const GameDataPacket& packet) {
    // A map block is passed on as raw bytes from data(), since text() would end at its first zero
    // byte.
    if (packet.code() == S2C_MAP_BLOCK) return packet.data();
    if (packet.text().empty()) return {};
    std::string error;
    if (auto decoded = parseJson(packet.text(), &error)) return *std::move(decoded);
    cclogex("the payload of [", getProtocolName(packet.code()), "] is not JSON: ", error);
    // After a parse error the handler still runs, with an empty table.
    return Value::table();
}

}  // namespace

std::optional<std::string> packFrame(std::string_view body, FrameForm form) {
    const bool plain = form == FrameForm::Plain;
    const auto sent = plain ? std::optional<std::string>(body) : Codec::compress(body);
    // The limit applies to what is sent, thus after compression, because that is the length the
    // head carries.
    if (!sent || sent->empty() || sent->size() > Codec::kMaxBodyBytes) return std::nullopt;
    return number2Buf(sent->size(), kLengthBytes) + static_cast<char>(plain) + *sent;
}

void FrameReader::feed(std::string_view bytes) {
    buffer_.erase(0, start_);
    start_ = 0;
    buffer_ += bytes;
}

FrameReader::Found FrameReader::next(std::string& body, size_t longestBody) {
    const std::string_view waiting = std::string_view(buffer_).substr(start_);
    if (waiting.size() < kHeadBytes) return Found::Nothing;
    const size_t length = buf2Number(waiting.substr(0, kLengthBytes));
    // start_ stays where it is, so further calls return Broken as well.
    if (length == 0 || length > longestBody) return Found::Broken;
    // A body of 10 bytes needs 14 in the buffer; until then the head is left in place and read
    // again on the next call.
    if (waiting.size() < kHeadBytes + length) return Found::Nothing;

    // The frame is consumed before it is unpacked, which lets the reader go on with the next one
    // after Damaged.
    start_ += kHeadBytes + length;
    const std::string_view sent = waiting.substr(kHeadBytes, length);
    const bool plain = waiting[kLengthBytes] != 0;
    auto unpacked = plain ? std::optional<std::string>(sent) : Codec::uncompress(sent, longestBody);
    if (!unpacked) return Found::Damaged;
    body = *std::move(unpacked);
    return Found::Body;
}

const Value& GameDataPacket::message() const {
    if (!message_) message_.emplace(decode(*this));
    return *message_;
}

std::string PackGameData(MessageCode code, std::string_view text) { return number2Buf(code, kCodeBytes).append(text); }

std::optional<GameDataPacket> GetGameData(std::string_view body) {
    if (body.size() < kCodeBytes) return std::nullopt;
    return GameDataPacket(static_cast<MessageCode>(buf2Number(body.substr(0, kCodeBytes))),
                          std::string(body.substr(kCodeBytes)));
}

}  // namespace vuro
