#include "core/Features.h"
#include "features/quest/MaskLayer.h"
#include "features/quest/MiniGames.h"
#include "features/quest/NpcFightConfirm.h"
#include "features/quest/PetSelect.h"
#include "features/quest/StoryTaskMeUI.h"
#include "features/quest/StoryTaskNpcUI.h"
#include "features/quest/TaskUI.h"
#include "model/tasks/AutoTask.h"
#include "ui/scene/GameScene.h"

namespace vuro {

// Its parts.
void registerTaskMessages(Features& features);
void registerGoalMessages(Features& features);
void registerWalkMessages(Features& features);
void registerPromptMessages(Features& features);

void registerQuests(Features& features) {
    features.window<StoryTaskNpcUI>("StoryTaskNpcUI")
        .opener("setInfo", &StoryTaskNpcUI::setInfo)
        .opener("setHandInLine", &StoryTaskNpcUI::setHandInLine);
    features.window<StoryTaskMeUI>("StoryTaskMeUI").opener("setInfo", &StoryTaskMeUI::setInfo);
    features.window<NpcFightConfirm>("NpcFightConfirm").opener("setInfo", &NpcFightConfirm::setInfo);
    features.window<TaskUI>("TaskUI").opener("showTask", &TaskUI::showTask).opener("showOffers", &TaskUI::showOffers);
    features.window<PetSelect>("PetSelect");
    features.window<TaskPuzzleUI>("TaskPuzzleUI");
    features.window<TaskMoraUI>("TaskMoraUI").opener("showByNpcId", &TaskMoraUI::showByNpcId);
    features.window<TaskDiceUI>("TaskDiceUI");

    registerTaskMessages(features);
    registerGoalMessages(features);
    registerWalkMessages(features);
    registerPromptMessages(features);

    features.start([] { sceneLayer(Layer::MaskLayer).add(make<MaskLayer>()); });
    features.reset(ResetStage::Models, [] { autoTask() = {}; });
}

}  // namespace vuro
