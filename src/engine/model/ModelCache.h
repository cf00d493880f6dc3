#pragma once

#include <functional>
#include <memory>
#include <string_view>

namespace vuro {

struct Clip;
struct Model;

// One model or clip a path; "res/x" and "x" are one path. A failure gives null and is never cached.
namespace ModelCache {

std::shared_ptr<const Model> model(std::string_view path);
std::shared_ptr<const Clip> clip(std::string_view path);

// `done` comes in a later step, also for a loaded path and after a failure. Loads of one path share one read.
void loadModelInBackground(std::string_view path, std::function<void(std::shared_ptr<const Model>)> done);
void loadClipInBackground(std::string_view path, std::function<void(std::shared_ptr<const Clip>)> done);

// Whoever holds a model or clip keeps it, whatever is removed here.
void removeUnusedModels();
void removeUnusedClips();
void removeUnused();  // both
void removeAll();
size_t count();

}  // namespace ModelCache

}  // namespace vuro
