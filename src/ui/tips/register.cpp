#include <utility>

#include "config/combat/PetsConf.h"
#include "core/Features.h"
#include "core/errors/ErrorReports.h"
#include "ui/notice/TaskProgress.h"
#include "ui/notice/TipsLayer.h"
#include "ui/tips/AbilityChangeTips.h"
#include "ui/tips/DegreeTips.h"
#include "ui/tips/SummonBeastConfirmUI.h"
#include "ui/tips/TipsUI.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/Dialogs.h"
#include "ui/tips/units/InfoTips.h"
#include "ui/tips/units/PetTips.h"
#include "ui/tips/units/ResultTips.h"

namespace vuro {

namespace {

TipsLayer& layer() { return TipsLayer::Instance(); }

// A callback travels as an opaque std::function, which may take the value that follows it.
std::function<void()> callback(const Value& function, const Value& value) {
    if (const auto* plain = function.opaqueAs<std::function<void()>>()) return *plain;
    const auto* taking = function.opaqueAs<std::function<void(const Value&)>>();
    if (taking && *taking) return std::bind_front(*taking, value);
    return {};
}

// `makeUnit` takes the arguments after the point as a list, counting from 1.
void defineUnit(std::string name, std::function<Ref<BaseTip>(const Value&)> makeUnit) {
    tips::define(std::move(name), [makeUnit = std::move(makeUnit)](const Arguments& arguments) {
        Value list = Value::list();
        for (const Value& argument : arguments) list.append(argument);
        return makeUnit(list);
    });
}

template <class Unit>
void defineUnit(std::string name) {
    tips::define(std::move(name), [](const Arguments&) { return make<Unit>(); });
}

template <class Unit, class Argument>
void defineUnit(std::string name) {
    tips::define(std::move(name), [](const Arguments& given) { return make<Unit>(byName::read<Argument>(given, 0)); });
}

Confirm confirmFrom(const Value& given) {
    return {given[1].toText(), callback(given[2], given[4]), given[3].toText(), callback(given[5], given[7]),
            given[6].toText(), given[8].maybeInt()};
}

void defineUnits() {
    for (const char* name : {"RichWarningTips", "WarningTips"}) {
        defineUnit(name, [](const Value& given) { return make<RichWarningTips>(confirmFrom(given)); });
    }
    defineUnit("RichWarningTipsOne", [](const Value& given) { return make<RichWarningTipsOne>(confirmFrom(given)); });
    tips::define("RichSelectTips", [](const Arguments& given) {
        using byName::read;
        return make<RichSelectTips>(read<std::string>(given, 0), read<Selection::Callback>(given, 1),
                                    read<Selection>(given, 2));
    });
    defineUnit("TaskTip", [](const Value& given) {
        const Value& data = given[1];
        if (!data.isTable()) return make<TaskTip>();
        return make<TaskTip>(
            TaskTip::Data{data["itemid"].toInt(), data["day"].maybeInt(), data["itemQuality"].maybeInt()});
    });
    defineUnit("MonTip", [](const Value& given) { return make<MonTip>(given[1]["monid"].maybeInt()); });
    defineUnit("zdfb_tips", [](const Value& given) { return make<zdfb_tips>(given[1].toInt(), given[2].toInt()); });
    defineUnit("PetUnlock", [](const Value& given) {
        const Value& data = given[1];
        return make<PetUnlock>(PetUnlock::Data{data["tag"].toInt(), data["qua"].maybeInt(), data["unlock"].toInt(),
                                               data["count"].maybeInt()});
    });
    defineUnit<TipsContent, std::string>("TipsContent");
    defineUnit<TipsLabel, std::string>("TipsLabel");
    defineUnit<TipsErrorLog, std::string>("TipsErrorLog");
    defineUnit<MissionTips, std::string>("MissionTips");
    defineUnit<MissionHideBossTips, int>("MissionHideBossTips");
    defineUnit<ZdfbResult, int>("ZdfbResult");
    defineUnit<StoryTaskReward, int>("StoryTaskReward");
    defineUnit<VitalityTips>("VitalityTips");
    defineUnit<TestTip>("TestTip");
    defineUnit<NpcProgressBar>("NpcProgressBar");
    defineUnit<LevelUpTips>("LevelUpTips");
    defineUnit<PetJinhuaOK>("PetJinhuaOK");
    defineUnit<PetSkillTips>("PetSkillTips");
}

void showErrorLog(const std::string& text) {
    static bool showing = false;  // the panel's own failure is an error too
    if (std::exchange(showing, true)) return;
    tips::show<TipsErrorLog>(Vec2(), text);
    showing = false;
}

}  // namespace

// The tip units by their names, and the notice layer's share in a relogin.
void registerTips(Features& features) {
    defineUnits();
    features.window<AbilityChangeTips>("AbilityChangeTips")
        .opener("setAbilityChangeOp", &AbilityChangeTips::setAbilityChangeOp);
    features.window<DegreeTips>("DegreeTips");
    features.window<SummonBeastConfirmUI>("SummonBeastConfirmUI");
    features.window<TaskProgress>("TaskProgress");
    features.window<TipsUI>("TipsUI");

    errorLogWanted().connect(showErrorLog);
    PetsConf::notice.connect([](const std::string& text) { layer().showNoticeMsg(text); });

    features.reset(ResetStage::Notices, [] { layer().ResetEffectFlag(); });
    features.reset(ResetStage::Tips, [] {
        tips::reset();
        g_petUnlock = false;
        layer().clearMoveingLeftGlobalNoticeMsg();
        layer().forgetAnswers();
        layer().showAlertByCountDown_2_Cancel = nullptr;
    });
    features.reset(ResetStage::Models, [] { layer().endFlights(); });
}

}  // namespace vuro
