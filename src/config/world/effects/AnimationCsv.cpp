/*
 * Loads animation.csv into a map keyed by id and answers questions about bodies made of frames.
 * The first query fills the map unless initCsvInfo was called before. An empty optional means "not
 * read yet", so a file that yields no rows leaves an empty map and isn't read again by later
 * queries.
 */
#include "config/world/effects/AnimationCsv.h"

#include <optional>

#include "base/Value.h"
#include "config/world/Object3DBodyConf.h"
#include "engine/io/ZCsv.h"

namespace vuro {
namespace {

std::optional<std::map<int64_t, Animation2DRow>> animations;

Animation2DRow readRow(ZCsv& csv) {
    // Each read takes the next column, so the statements below must stay in the file's column
    // order.
    const auto whole = [&](int otherwise = 0) { return Value(csv.ReadValue(otherwise)).toInt(); };
    Animation2DRow row;
    row.id = Value(csv.ReadValue()).toInt64();
    row.aniPath = csv.ReadString();
    row.hasAction = whole();
    row.hasFace = whole();
    row.bgId = whole();
    row.height = whole();
    for (int& info : row.faceInfo) info = whole();
    row.attackLen = whole(-1);
    row.attackFrame = csv.ReadString();
    row.delayFangyu = whole();
    row.delayShouji = whole();
    row.trans = whole(255);
    row.desc = csv.ReadString();
    // The column holds thousandths: 2000 gives 2 for both scales, while 0 or less gives 1 on the
    // map and 1/1.3 in a fight.
    const double timeScale = csv.ReadValue() / 1000;
    row.timeScale = timeScale > 0 ? timeScale : 1;
    row.fightTimeSc = timeScale > 0 ? timeScale : AnimationCsv::m_FightAniTimeScale;
    return row;
}

}  // namespace

void AnimationCsv::initCsvInfo() {
    animations.emplace();
    for (auto csv = ZCsv::create("res/config/animation.csv"); csv && csv->CanRead(); csv->ReadLine()) {
        // Rows with an id of 0 or less are dropped; of rows with the same id the last one stays.
        if (const Animation2DRow row = readRow(*csv); row.id > 0) (*animations)[row.id] = row;
    }
}

const std::map<int64_t, Animation2DRow>& AnimationCsv::data() {
    if (!animations) initCsvInfo();
    return *animations;
}

const Animation2DRow* AnimationCsv::get2DAniConfig(int64_t id) {
    const auto found = data().find(id);
    return found == data().end() ? nullptr : &found->second;
}

AnimationCsv::BodyKind AnimationCsv::bodyKind(int64_t id) {
    if (Object3DBodyConf::getConfig(id)) return BodyKind::Model;
    return get2DAniConfig(id) ? BodyKind::Frames : BodyKind::Unknown;
}

}  // namespace vuro
