#pragma once

#include <string_view>

// Pictures made to keep their viewer busy: small files that take minutes or gigabytes to decode.
namespace vuro {

bool isJpegBomb(std::string_view jpeg);  // quick, and asked by Image::decode
bool isPngBomb(std::string_view png);    // takes up to half as long as the decoding

}  // namespace vuro
