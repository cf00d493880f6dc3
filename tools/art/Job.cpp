/*
 * Gives a recipe its access to files: it reads below one folder, writes below another and notes
 * both. The written paths and the fingerprints of what was read tell the caller what a job made
 * and what it depends on. The free functions do the file work and also serve code that has no job.
 */
#include "art/Job.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace vuro::art {
namespace fs = std::filesystem;

Job::Job(std::string path, Value recipe, const Palette& palette, std::string resFolder, std::string outFolder)
    : path_(std::move(path)),
      recipe_(std::move(recipe)),
      palette_(palette),
      resFolder_(std::move(resFolder)),
      outFolder_(std::move(outFolder)) {}

std::string Job::pathWithExtension(std::string_view extension) const {
    return fs::path(path_).replace_extension(extension);
}

void Job::write(const std::string& path, std::string_view bytes) {
    // Two dots are refused anywhere, even inside a name such as "a..b.png".
    if (path.starts_with('/') || path.find("..") != std::string::npos) {
        throw RecipeError(path + " lies outside the resource folder");
    }
    writeFile(outFolder_ + "/" + path, bytes);
    // Noted only after writeFile has returned, so a failed write is not listed.
    written_.push_back(path);
}

std::string Job::read(const std::string& path) {
    std::string bytes = readFile(resFolder_ + "/" + path);
    // readFile gives the same answer for an empty file and a missing one, so both are errors here.
    if (bytes.empty()) throw RecipeError("can't read " + path);
    inputs_[path] = fingerprint(bytes);
    return bytes;
}

uint64_t fingerprint(std::string_view bytes) { return std::hash<std::string_view>()(bytes); }

std::string readFile(const std::string& place) {
    std::ostringstream bytes;
    bytes << std::ifstream(place, std::ios::binary).rdbuf();
    return std::move(bytes).str();
}

void writeFile(const std::string& place, std::string_view bytes) {
    std::error_code ignored;  // the write below reports it
    fs::create_directories(fs::path(place).parent_path(), ignored);
    std::ofstream file(place, std::ios::binary);
    // The flush brings a late failure, such as a full disk, to light here; the destructor would
    // swallow it.
    if (!file.write(bytes.data(), std::ssize(bytes)).flush()) throw RecipeError("can't write " + place);
}

std::vector<std::string> filesBelow(const std::string& folder) {
    std::vector<std::string> files;
    if (!fs::is_directory(folder)) return files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) files.push_back(entry.path().lexically_relative(folder));
    }
    // Directories are listed in no particular order.
    std::ranges::sort(files);
    return files;
}

std::string fileName(std::string_view path) { return fs::path(path).filename(); }

}  // namespace vuro::art
