#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "config/world/Object3DBodyConf.h"
#include "world/object/ActionKey.h"

namespace vuro {

class DRAnimation3D;
class KMSprite3D;

// From the rows of 3D bodies to their files, clips and times.
namespace BodyClips {

struct ActionFile {
    std::string path;
    std::string name;  // empty for a named action that the body lacks
    std::optional<ActionEntry> entry;

    double speed() const { return entry && entry->speed >= 0.001f ? entry->speed : 1; }
};

// In seconds.
struct AttackInfo {
    double length = 0;
    std::optional<double> firstHit = 0;  // nothing when the row's first hit lies beyond the action
    std::vector<double> hits;
};

int convert3DBody(int64_t body);  // one that stands in for a body without a model
std::string modelFile(const BodyRow& row);

// A numbered action falls back on its kin, and at last on "idle". Nothing for an unknown number or a row without model.
std::optional<ActionFile> getActionConfigInfo(const BodyRow& row, const ActionKey& action,
                                              std::string_view riderPrefix = {});
ActionFile actionOrIdle(const BodyRow& row, const ActionKey& action, std::string_view riderPrefix = {});
std::string_view riderPrefixOf(int64_t mountBody);

std::shared_ptr<const DRAnimation3D> createAnimation3D(std::string_view file);
void setSprite3DPrevLoadAction(KMSprite3D& sprite, std::string_view file);
void prevloadResource(int64_t body, const ActionKey& action, int64_t mountBody = 0);  // in the background

AttackInfo getActionAttackInfo(int64_t body, const ActionKey& action, double speedFactor = 1);
// The played length in seconds; each clip is read for it once. Nothing when the body lacks action or clip.
std::optional<double> getActionTime(int64_t body, const ActionKey& action, std::string_view riderPrefix = {});

}  // namespace BodyClips

}  // namespace vuro
