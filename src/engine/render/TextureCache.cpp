#include "engine/render/TextureCache.h"

#include <atomic>
#include <set>
#include <unordered_map>

#include "base/Guard.h"
#include "base/Log.h"
#include "engine/Background.h"
#include "engine/io/Files.h"
#include "engine/render/Atlas.h"
#include "engine/render/StandIn.h"

namespace vuro::TextureCache {
namespace {

constexpr size_t kMaxMissingNames = 4096;  // other players' texts can name images

struct State {
    std::unordered_map<std::string, TexturePtr> textures, standIns;
    std::unordered_map<std::string, std::vector<std::function<void(TexturePtr)>>> waiting;
    std::set<std::string> missing;
};

State& state() {
    static auto& instance = *new State;
    return instance;
}

std::atomic<bool> isDrawn = true;

TexturePtr read(const std::string& key) {
    if (!isDrawn) {
        const auto bytes = Files::read(key);
        const auto size = bytes ? Image::sizeOf(*bytes) : std::nullopt;
        return size ? std::make_shared<Texture>(*size, nullptr) : nullptr;
    }
    auto image = Image::load(key);
    return image ? std::make_shared<Texture>(std::move(*image)) : nullptr;
}

// A texture that came in meanwhile wins: a path has one.
TexturePtr enter(const std::string& key, TexturePtr texture) {
    if (auto known = find(key)) return known;
    auto& missing = state().missing;
    if (texture) {
        missing.erase(key);
        state().textures[key] = texture;
    } else if (!key.empty() && missing.size() < kMaxMissingNames && missing.insert(key).second) {
        cclogex("No image: ", key);
    }
    return texture;
}

}  // namespace

void setDrawn(bool drawn) { isDrawn = drawn; }

TexturePtr find(std::string_view path) {
    const auto found = state().textures.find(Files::normalized(path));
    return found == state().textures.end() ? nullptr : found->second;
}

TexturePtr load(std::string_view path) {
    if (auto known = find(path)) return known;
    const std::string key = Files::normalized(path);
    return enter(key, read(key));
}

TexturePtr loadOrStandIn(std::string_view path) {
    if (auto texture = load(path)) return texture;
    TexturePtr& standIn = state().standIns[Files::normalized(path)];
    if (!standIn) standIn = std::make_shared<Texture>(drawStandIn(path));
    return standIn;
}

bool isStandIn(const TexturePtr& texture) {
    return std::ranges::any_of(state().standIns, [&](const auto& entry) { return entry.second == texture; });
}

void loadInBackground(std::string_view path, std::function<void(TexturePtr)> done) {
    if (auto known = find(path)) {
        if (done) Background::post([known, done = std::move(done)] { done(known); });
        return;
    }
    const std::string key = Files::normalized(path);
    auto& callers = state().waiting[key];
    callers.push_back(std::move(done));
    if (callers.size() > 1) return;

    Background::load([key] { return read(key); },
                     [key](TexturePtr loaded) {
                         const TexturePtr texture = enter(key, std::move(loaded));
                         const auto entry = state().waiting.extract(key);
                         for (const auto& caller : entry.mapped()) {
                             if (caller) guarded("an image's load callback", [&] { caller(texture); });
                         }
                     });
}

bool reload(std::string_view path) {
    auto image = Image::load(path);
    if (image) add(path, std::move(*image));
    return image.has_value();
}

TexturePtr add(std::string_view name, Image image) {
    if (auto known = find(name)) {
        known->replace(std::move(image));
        return known;
    }
    return enter(Files::normalized(name), std::make_shared<Texture>(std::move(image)));
}

bool imageExists(std::string_view path) { return !path.empty() && (find(path) || Files::exists(path)); }

bool holds(const Texture* texture) {
    return std::ranges::any_of(state().textures, [&](const auto& entry) { return entry.second.get() == texture; });
}

void remove(std::string_view path) { state().textures.erase(Files::normalized(path)); }

void removeUnused() {
    const auto unused = [](const auto& entry) { return entry.second.use_count() == 1; };
    std::erase_if(state().textures, unused);
    std::erase_if(state().standIns, unused);
}

void removeAll() {
    state().textures.clear();
    state().standIns.clear();
}

std::vector<std::string> missingImages() { return {state().missing.begin(), state().missing.end()}; }

}  // namespace vuro::TextureCache
