/*
 * Keeps the sound lines and finds one by its id; several ids may share a file.
 */
#include "config/world/effects/SoundIdConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// Ids 7, 10007, 30093 and 30095 share 7-a.mp3. Rows with three values leave the rest to the
// defaults of SoundIdRow.
constexpr SoundIdRow kLines[] = {
    {7, "res/sound/story/7-a.mp3", 3},     {10007, "res/sound/story/7-a.mp3", 3},
    {20007, "res/sound/story/7-b.mp3", 3}, {30001, "res/sound/story/1.mp3", 13, 0.6, 1},
    {30034, "res/sound/guide.mp3", 1},     {30093, "res/sound/story/7-a.mp3", 3},
    {30094, "res/sound/story/7-b.mp3", 3}, {30095, "res/sound/story/7-a.mp3", 3},
};
static_assert(Table::isSorted(kLines, &SoundIdRow::soudnId));

}  // namespace

std::span<const SoundIdRow> SoundIdConf::data() { return kLines; }
const SoundIdRow* SoundIdConf::getInfo(int64_t id) { return Table::find(kLines, id, &SoundIdRow::soudnId); }

}  // namespace vuro
