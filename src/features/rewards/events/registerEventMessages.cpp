#include "core/Features.h"
#include "features/rewards/events/FinishTimes.h"
#include "features/rewards/events/LoginEvents.h"
#include "features/rewards/events/LuckyWheels.h"
#include "features/rewards/events/WordEvents.h"
#include "model/items/BackpackData.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

void DZP_S2C_get_info(const Value& record) {
    if (record.isNothing()) return tell("幸运转盘活动数据错误");
    if (record["25"].toInt() > 0) return void(UIManager::callUIFunction("KFHDBaseUI", "addKfhdDzpData", record));
    LuckyWheels::store(LuckyWheel::from(record));
}

}  // namespace

void registerEventMessages(Features& features) {
    features.script("S34", [](const Value& record) { LoginEvents::store(LoginEvent::from(record)); });
    features.script("S35", [](const Value& record) { WordEvents::store(WordEvent::from(record)); });
    features.script("DZP_S2C_get_info", DZP_S2C_get_info);
    BackpackData::events().changed.connect([] {
        WordEvents::updateJzhdRedCircle();
        LuckyWheels::updateItemReds();
    });
    for (const auto reset : {LoginEvents::reset, WordEvents::reset, LuckyWheels::reset, FinishTimes::reset})
        features.reset(ResetStage::Models, reset);
}

}  // namespace vuro
