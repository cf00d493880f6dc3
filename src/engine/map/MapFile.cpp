/*
 * Reads map text from a file or from memory and turns a MapError into a log line and an empty
 * result.
 */
#include "engine/map/MapFile.h"

#include "base/Log.h"
#include "engine/io/Files.h"
#include "engine/map/MapFormat.h"

namespace vuro {
namespace {

std::optional<MapFile> parseOrLog(std::string_view text, std::string_view name) {
    try {
        // Without the file of kinds a map still parses as long as it places no props.
        return parseMap(text, Files::read(kPropKindsPath).value_or(""));
    } catch (const MapError& error) {
        cclogex("Damaged map ", name, ": ", error.what());
        return std::nullopt;
    }
}

}  // namespace

std::optional<MapFile> MapFile::read(std::string_view path) {
    if (const auto text = Files::read(path)) return parseOrLog(*text, path);
    cclogex("No map: ", path);
    return std::nullopt;
}

std::optional<MapFile> MapFile::parse(std::string_view text) { return parseOrLog(text, "text"); }

}  // namespace vuro
