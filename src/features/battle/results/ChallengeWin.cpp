/*
 * Shows the outcome of a fight: verdict, crest, gains, line-up and rewards. The result and the
 * line-up arrive separately and in either order; each is stored and redraws the window if it is
 * open, and AfterCreate draws whatever is there by then. While it is open the window holds back
 * unbidden tips and marks the screen as not free.
 */
#include "features/battle/results/ChallengeWin.h"

#include <algorithm>

#include "core/constants/Battle.h"
#include "engine/widget/ImageView.h"
#include "features/battle/records/BattleMessages.h"
#include "features/battle/results/BattleResults.h"
#include "model/baby/BabyData.h"
#include "model/pets/ObjInfoData.h"
#include "model/pets/PetInfoData.h"
#include "ui/cells/ItemGrid.h"
#include "ui/page/GuideSignals.h"
#include "ui/page/uisys.h"
#include "ui/tips/tips.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

constexpr size_t kMostRewards = 12;
constexpr float kCellSize = 80, kRewardStep = 92;

std::string gainsOf(const Value& result) {
    std::string line;
    // Only gains above 0 appear, and the gap goes before the second one alone: exp 0 with money
    // 860 gives just the money.
    for (const auto& [key, name] : {std::pair{"exp", "经验"}, {"money", "银两"}}) {
        if (const int64_t gain = result[key].toInt64(); gain > 0)
            line += valueToString(line.empty() ? "" : "　　", name, " +", gain);
    }
    return line;
}

// A member may be the baby's marker, an oid or a pet's id, tried in that order. One without a name
// is skipped; if none has a name the whole line stays empty.
std::string namesOf(const std::vector<int64_t>& lineUp) {
    std::string line;
    for (const int64_t member : lineUp) {
        const PetRecord* record = ObjInfoData::getInstance().getInfoByOid(member);
        if (!record) record = PetInfoData::getInstance().getInfoByid(Value(member).toInt());
        const std::string name = member == g_BABY_IN_LINEUP ? BabyData::GetData().name.value_or("")
                                 : record                   ? record->shownName()
                                                            : "";
        if (!name.empty()) line += "、" + name;
    }
    return line.empty() ? line : valueToString("出战：", ObjectManager::myName(), line);
}

// Centred; more than the row has room for shrink.
void showRewards(Node& row, std::span<const Value> rewards) {
    // redraw can run several times for one window, so the old cells must go first.
    row.removeChildren();
    const float count = static_cast<float>(std::min(rewards.size(), kMostRewards));
    // In a row 460 wide, ten rewards get a step of 46 instead of 92, and cells of 40 instead of
    // 80. The floor of 1 covers an empty list.
    const float step = std::min(kRewardStep, row.width() / std::max(count, 1.f));
    for (float i = 0; i < count; ++i) {
        const Ref<ItemGrid> cell = Func::createItemGridByData(rewards[size_t(i)], kCellSize * step / kRewardStep);
        if (!cell) continue;
        cell->setAnchor({0.5f, 0.5f});
        // Offsets are symmetric about the middle: three cells sit at -1, 0 and 1 steps.
        cell->setPosition(row.size().center() + Vec2{(i - (count - 1) / 2) * step, 0});
        row.add(cell);
    }
}

}  // namespace

ChallengeWin::ChallengeWin() : Page("ChallengeWin") {
    setStackPage();
    button("btnOk", uisys::winUI::back);
}

void ChallengeWin::initData(int battleType, const Value& result) {
    battleType_ = battleType;
    result_ = result;
    if (IsShow()) redraw();
}

void ChallengeWin::updateMyBattleArrayInfo(const Value& lineUp) {
    lineUp_ = readIds(lineUp);
    std::erase(lineUp_, 0);  // an empty place
    if (IsShow()) redraw();
}

void ChallengeWin::AfterCreate() {
    tips::holdUnbidden(true);
    guideSignals.screenFree(false);
    redraw();
}

// Undoes both holds of AfterCreate, in reverse order.
void ChallengeWin::BeforeClose() {
    guideSignals.screenFree(true);
    tips::holdUnbidden(false);
}

void ChallengeWin::redraw() {
    const auto rewards = result_["rewards"].items();
    const std::string verdict = result_["verdict"].toText();
    // A verdict in words from the result takes precedence over the one made from the kind of
    // fight.
    setText("txtVerdict", verdict.empty() ? valueToString(battleTypeName(battleType_), "胜利") : verdict);
    setText("txtGains", gainsOf(result_));
    setText("txtLineUp", namesOf(lineUp_));
    constexpr std::pair<const char*, const char*> kVerdicts[] = {
        {"fight/result/win.png", "大功告成，江湖又添一段佳话。"},
        {"fight/result/lose.png", "胜败乃兵家常事，少侠不必气馁。"},
        {"fight/result/draw.png", "棋逢对手，来日再分高下。"},
        {"fight/result/counted.png", "积少成多，下回再接再厉。"}};
    // Clamped, as it indexes the table: 2 picks the draw, 7 the last row.
    const auto& [crest, praise] = kVerdicts[std::clamp(result_["lost"].toInt(), 0, 3)];
    get<ImageView>("imgCrest").load(crest);
    // The praise fills in only when there are no rewards to show.
    setText("txtPraise", praise);
    get("txtPraise").setVisible(rewards.empty());
    showRewards(get("rewards"), rewards);
}

// Fills the window with made-up gains, using the same keys as a real result.
void ChallengeWin::showSample() {
    const auto item = [](int id, int count) { return Value::table({{"1", id}, {"3", count}}); };
    Show();
    initData(g_BATTLE_TYPE_MISSION,
             Value::table({{"exp", 2400}, {"money", 860}, {"rewards", Value::list({item(301, 3), item(5100, 1)})}}));
}

}  // namespace vuro
