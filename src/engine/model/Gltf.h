#pragma once

#include <memory>
#include <string_view>

#include "engine/model/Model.h"

// Models and clips are glTF 2, binary or text, whatever their files' endings. Any thread may read one. A file that
// is missing or damaged gives null and a line in the log.
namespace vuro::Gltf {

// Triangle meshes, skinned or rigid, with base colour, its texture and vertex colours. Every node is a bone. Other
// files that it names must lie in its folder or below.
std::shared_ptr<Model> readModel(std::string_view path);

// The animation that is named like the file ("run" in run.c3b), else the first.
std::shared_ptr<Clip> readClip(std::string_view path);

}  // namespace vuro::Gltf
