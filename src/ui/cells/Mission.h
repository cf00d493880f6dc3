#pragma once

#include <vector>

#include "config/tasks/MissionEntryConf.h"
#include "engine/widget/Widget.h"

namespace vuro {

class ImageView;

// A row of stars on a plate, centred on the origin.
class Star final : public Widget {
public:
    static Ref<Star> create(int max, float scale = 1, const std::vector<Vec2>& positions = {});

    void setMax(int max, float scale = 1, const std::vector<Vec2>& positions = {});  // without positions: side by side
    void setStar(int lit);
    void reset() { setStar(0); }

private:
    std::vector<ImageView*> lst_;
};

// One stage on a chapter's map, centred on the origin. Its children are named "faGuang" (glow), "diZuo" (pedestal),
// "bg" (stage art), "eff" (state image), "lock", "star" and "cl" (click area).
class Mission final : public Widget {
public:
    static Ref<Mission> create(std::optional<int> index = {});

    void setIndex(int index);          // without a row the node stays empty
    void setState(int state);          // g_MISSION_STATE_…
    void setStar(const Value& stars);  // -1 locked, 0 current, above: passed
    void runScale(bool on);
    void showClickRect();
    void clearClickRect() { removeChild("cl"); }

    int index = 0, srctype = 0, sate = 0;

private:
    bool hasArt() const;
    std::string pedestalImage(bool locked) const;
    std::string stateImage(bool waitsForTask) const;
    ImageView* showImage(const char* name, const std::string& path, Vec2 position, int order);
    void addLock();

    const MissionRow* row_ = nullptr;
};

}  // namespace vuro
