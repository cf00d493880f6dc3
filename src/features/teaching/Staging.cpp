#include "features/teaching/Staging.h"

#include "core/func/RichEscape.h"
#include "engine/Director.h"
#include "engine/sprite/ColorLayer.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightResultQueue.h"
#include "features/battle/fighter/EffectPreload.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/panel/TCombatUI.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

namespace vuro::Staging {

namespace {

constexpr double kBetweenLines = 0.02;
constexpr Color kFlash{255, 244, 214};
constexpr int kFirstBody = 1000000;

std::string withOwnName(std::string text) {
    constexpr std::string_view kMark = "#selfname";
    const std::string name = escapeRichText(ObjectManager::myName());
    for (size_t at = text.find(kMark); at != text.npos; at = text.find(kMark, at + name.size()))
        text.replace(at, kMark.size(), name);
    return text;
}

// The lines are written in white, and the talk window is of paper.
std::string inInk(const std::string& text) {
    constexpr std::string_view kWhiteRun = "<26|00>";
    return text.starts_with(kWhiteRun) ? text.substr(kWhiteRun.size()) : text;
}

// Whatever closes the window, the fight goes on.
void awaitSilence(std::function<void()> then) {
    after(kBetweenLines, [then] { UIManager::isShow("NpcTalkUI") ? awaitSilence(then) : then(); });
}

void queue(FightResultItem item) {
    fightResults().append({std::move(item)});
    fightResults().ParseResut();
}

}  // namespace

void speak(const Line& line, std::function<void()> then) {
    UIManager::callUIFunction("NpcTalkUI", "showLine", withOwnName(inInk(line.text)),
                              line.name.empty() ? ObjectManager::myName() : line.name,
                              line.body > 0 ? figureOf(line.body) : ObjectManager::myBody(), line.soundId);
    awaitSilence(std::move(then));
}

void after(double seconds, std::function<void()> then) {
    if (combat().Layer) combat().Layer->after(seconds, std::move(then));
}

void flash(double seconds, int opacity) {
    combat()
        .uiLayer->add(make<ColorLayer>(kFlash.withAlpha(uint8_t(opacity)), Director::windowSize()))
        ->runAction(act::sequence({act::delay(seconds), act::fadeOut(0.3), act::removeSelf()}));
}

void showPanel() {
    TCombatUI::ShowUI();
    TCombatUI::SetQuit(false);
    TCombatUI::setSpeedUp();
    if (combatUI().boutui) combatUI().boutui->setVisible(false);
}

void beginBout(int bout) {
    if (combatUI().boutui) combatUI().boutui->setVisible(true);
    queue(result::BeginBout{bout});
}

void playRound(std::vector<FightStep> steps) {
    combatEvents().CloseOptUI();
    preloadEffects(steps);
    fightResults().append({result::RoundBegin{}});
    for (FightStep& step : steps) fightResults().append(std::move(step));
    queue(result::RoundEnd{});
}

int figureOf(int body) {
    constexpr int kLuZhishen = 101, kShiJin = 114;
    return body == kLuZhishen ? 1000506 : body == kShiJin ? 1000101 : body;
}

int ownBodyNumber() { return ObjectManager::myBody() % kFirstBody; }

int ownJobClass() { return (ownBodyNumber() + 1) / 2; }

}  // namespace vuro::Staging
