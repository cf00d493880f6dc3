#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Texture.h"

// One texture a path; "res/x" and "x" are one path. A failure is never cached: the file is looked for again.
namespace vuro::TextureCache {

// Off: nothing will be drawn, so that pictures read from now on have a size, but no pixels.
void setDrawn(bool drawn);

TexturePtr load(std::string_view path);  // null when there is no readable image
TexturePtr find(std::string_view path);  // only what is loaded already

// Without a readable image: a small picture that shows the file's name.
TexturePtr loadOrStandIn(std::string_view path);
bool isStandIn(const TexturePtr& texture);

// `done` comes in a later step, also for a loaded path, with null after a failure. Loads of one path share one read.
void loadInBackground(std::string_view path, std::function<void(TexturePtr)> done);

// Reads the file anew into the texture that sprites already show. False, and no change, when that fails.
bool reload(std::string_view path);

// Enters a picture that has no file.
TexturePtr add(std::string_view name, Image image);

bool imageExists(std::string_view path);
bool holds(const Texture* texture);

// Whoever holds a texture keeps it, whatever is removed here.
void remove(std::string_view path);
void removeUnused();
void removeAll();

// The paths that were asked for in vain, sorted.
std::vector<std::string> missingImages();

}  // namespace vuro::TextureCache
