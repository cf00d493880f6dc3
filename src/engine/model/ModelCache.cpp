#include "engine/model/ModelCache.h"

#include <string>
#include <unordered_map>
#include <vector>

#include "base/Guard.h"
#include "engine/Background.h"
#include "engine/io/Files.h"
#include "engine/model/Gltf.h"

namespace vuro::ModelCache {
namespace {

template <class Content>
class Shelf {
public:
    using Held = std::shared_ptr<const Content>;
    using Done = std::function<void(Held)>;
    using Reader = std::shared_ptr<Content> (*)(std::string_view);

    explicit Shelf(Reader read) : read_(read) {}

    Held load(std::string_view path) {
        const std::string key = Files::normalized(path);
        const auto found = loaded.find(key);
        return found != loaded.end() ? found->second : keep(key, read_(path));
    }

    void loadInBackground(std::string_view path, Done done) {
        const std::string key = Files::normalized(path);
        if (const auto found = loaded.find(key); found != loaded.end()) {
            return Background::post([done = std::move(done), held = found->second] { done(held); });
        }
        auto& waiting = waiting_[key];
        waiting.push_back(std::move(done));
        if (waiting.size() > 1) return;
        Background::load([read = read_, path = std::string(path)] { return read(path); },
                         [this, key](Held content) { arrived(key, std::move(content)); });
    }

    void removeUnused() {
        std::erase_if(loaded, [](const auto& entry) { return entry.second.use_count() == 1; });
    }

    std::unordered_map<std::string, Held> loaded;

private:
    // What a load at once has brought meanwhile stays.
    Held keep(const std::string& key, Held content) {
        return content ? loaded.try_emplace(key, std::move(content)).first->second : nullptr;
    }

    void arrived(const std::string& key, Held content) {
        content = keep(key, std::move(content));
        const auto waiting = waiting_.extract(key);
        for (const Done& done : waiting.mapped()) guarded("3D load callback", [&] { done(content); });
    }

    Reader read_;
    std::unordered_map<std::string, std::vector<Done>> waiting_;
};

// Never destroyed: at exit the graphics driver may be gone first.
Shelf<Model>& models() {
    static auto* shelf = new Shelf<Model>(&Gltf::readModel);
    return *shelf;
}

Shelf<Clip>& clips() {
    static auto* shelf = new Shelf<Clip>(&Gltf::readClip);
    return *shelf;
}

}  // namespace

std::shared_ptr<const Model> model(std::string_view path) { return models().load(path); }
std::shared_ptr<const Clip> clip(std::string_view path) { return clips().load(path); }

void loadModelInBackground(std::string_view path, std::function<void(std::shared_ptr<const Model>)> done) {
    models().loadInBackground(path, std::move(done));
}

void loadClipInBackground(std::string_view path, std::function<void(std::shared_ptr<const Clip>)> done) {
    clips().loadInBackground(path, std::move(done));
}

void removeUnusedModels() { models().removeUnused(); }
void removeUnusedClips() { clips().removeUnused(); }

void removeUnused() {
    removeUnusedModels();
    removeUnusedClips();
}

void removeAll() {
    models().loaded.clear();
    clips().loaded.clear();
}

size_t count() { return models().loaded.size() + clips().loaded.size(); }

}  // namespace vuro::ModelCache
