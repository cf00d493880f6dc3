#include "features/lineup/ZhenFaTipsUI.h"

#include "config/combat/fight/ZhenfaConf.h"
#include "engine/widget/ImageView.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/cells/RoleHead.h"
#include "ui/page/Tabs.h"

namespace vuro {

namespace {

constexpr int kPositions = 5;  // the player, then the four assistants

std::string effectsAt(int formation, int position) {
    std::string text;
    for (const ZhenFaEffectRow* effect : ZhenFaEffectConf::getInfoByPos(formation, position))
        text += valueToString(effect->desc, effect->flag, effect->value.entry(1), "  ");
    return text.empty() ? "无加成" : text;
}

}  // namespace

void ZhenFaTipsUI::ShowUIByData(const AssistantSlots& lineUp, int lineUpType, int formation) {
    lineUp_ = lineUp;
    lineUpType_ = lineUpType;
    formation_ = formation;
    Show();
}

void ZhenFaTipsUI::AfterCreate() {
    initPos = false;
    for (Node* choice : get("formations").children()) {
        const int id = int(choice->tag());
        const ZhenfaRow* row = ZhenfaConf::getInfo(id);
        setText(choice->name(), row ? row->name : "无阵法");
        button(choice->name(), [this, id] { choose(id); });
    }
    button("okBtn", [this] { Close(); });
    SetTeamPos(formation_);
}

void ZhenFaTipsUI::choose(int formation) {
    initPos = true;
    NetSendScript("c2s_spec_zhenfa", Value::table({{"type", lineUpType_}, {"id", formation}}));
    SetTeamPos(formation);
    chosen(formation);
}

void ZhenFaTipsUI::SetTeamPos(int formation) {
    formation_ = formation;
    selectTab(get("formations").children(), formation);
    for (int position = 1; position <= kPositions; ++position) {
        const std::string row = valueToString("position", position);
        setText(row + "__effect", effectsAt(formation, position));
        ImageView& head = get<ImageView>(row + "__head");
        if (position == 1) {
            RoleHead::create(&head, OwnPlayer::getInstance().body());
        } else if (const StarGeneralRow* general = generalOfOid(lineUp_[position - 2])) {
            head.load(headImageOf(*general));
        }
    }
}

void ZhenFaTipsUI::showSample() {
    AssistantSlots lineUp{};
    const auto generals = listAssistants(0, false);
    for (size_t slot = 0; slot < std::min(lineUp.size(), generals.size()); ++slot) lineUp[slot] = generals[slot].oid;
    ShowUIByData(lineUp, 1, 3);
}

}  // namespace vuro
