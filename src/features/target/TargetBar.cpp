/*
 * Fills the bar for a touched object and keeps it up to date while that object exists. The
 * object's type and fight state decide the offers, each of which carries its own action for a
 * button. After the first fill, follow looks the object up again at short intervals, and closes
 * the bar once it is gone.
 */
#include "features/target/TargetBar.h"

#include "core/constants/Chat.h"
#include "engine/widget/ImageView.h"
#include "features/chat/PlayerCards.h"
#include "model/social/FriendData.h"
#include "model/team/TeamRequests.h"
#include "network/NetSend.h"
#include "ui/cells/RoleHead.h"
#include "ui/page/FloatingPages.h"
#include "ui/page/OnTap.h"
#include "world/click/ObjectClicks.h"
#include "world/looks/MultiRiderMng.h"

namespace vuro {

namespace {

using Offer = TargetBar::Offer;

constexpr double kSecondsBetweenLooks = 0.25;
constexpr float kHomeButtonsHeight = 104;
constexpr float kOneOfferWidth = 124;
constexpr int kDuel = 0;

Offer request(std::string name, std::string label, std::string fn, Value data) {
    // The message is put together now but sent when the offer is run.
    return {std::move(name), std::move(label),
            [fn = std::move(fn), data = std::move(data)] { NetSendScript(fn, data); }};
}

std::vector<Offer> offersForPlayer(int64_t oid, int64_t charId, bool fights) {
    std::vector<Offer> offers{
        {"btnFriend", "加为好友", [charId] { FriendData::c2s_addFriend(charId); }},
        {"btnPrivateChat", "私聊", [charId] { PlayerCards::C2S_PLAYER_CARD(g_PRIVATE_CHAT_UI, charId); }},
        {"btnInvite", "邀请组队", [charId] { TeamRequests::sendInvateTeam(0, charId); }},
        fights ? request("btnWatch", "观战", "c2s_fight_view", Value::table({{"cid", charId}}))
               : request("btnDuel", "切磋", "c2s_fight_pk", Value::table({{"cid", charId}, {"flag", kDuel}})),
    };
    // Relies on the friend offer being first in the list above.
    if (FriendData::getInstance().checkIsFriend(charId)) offers.erase(offers.begin());
    if (const auto ride = MultiRiderMng::getObjectRideType(oid); ride.kind != MultiRiderMng::RideAction::None) {
        offers.push_back({"btnRide", std::string(ride.label), [ride] { TeamRequests::ride(ride.kind, ride.oid); }});
    }
    return offers;
}

std::vector<Offer> offersFor(const BaseObject& object) {
    const int64_t oid = object.GetOid();
    if (object.mObjType == OBJECT_HUMAN) return offersForPlayer(oid, object.mCharId, object.mFightStat == 1);
    // Pets and other types get a bar without offers.
    if (object.mObjType != OBJECT_MONSTER) return {};
    return {{"btnFight", "挑战", [oid] { ObjectManager::challenge(oid); }}};
}

}  // namespace

TargetBar::TargetBar(std::string className) : BasePage(std::move(className)) {
    setLayout("Target");
    setStackPage(false);
}

void TargetBar::AfterCreate() { closeOnTouchOutside(*this); }

void TargetBar::setObject(BaseObject* object) {
    // The bar must already be open; this method doesn't show it.
    if (!object || !IsShow()) return;
    fill(object->mRealBodyId, object->mShowName, object->mLevel, offersFor(*object));
    // Ends the timer of the object followed before. Otherwise two chains of looks would run and
    // overwrite each other's level and offers.
    bg()->stopAllActions();
    follow(object->GetOid(), object->mFightStat);
}

void TargetBar::fill(int body, std::string_view name, int level, const std::vector<Offer>& offers) {
    RoleHead::create(&get<ImageView>("imgTargetHead"), body);
    setText("txtTargetName", name);
    showLevel(level);

    Widget& panel = get("offers");
    // With one offer the bar ends 124 past the panel's left edge, and with none right at that
    // edge. Two or more keep the current width.
    if (offers.size() < 2) bg()->setSize({panel.position().x + (offers.empty() ? 0 : kOneOfferWidth), bg()->height()});
    if (offers.size() == 1) panel.setY(panel.position().y - panel.height() / 4);
    SetWindowPos(g_UIPOSTYPE_TOP);
    // Measured from the place that SetWindowPos has just given. The drop scales with the bar: at a
    // scale of 0.5 it is 52.
    bg()->setY(bg()->position().y - kHomeButtonsHeight * bg()->scale().y);
    showOffers(offers);
}

void TargetBar::showOffers(const std::vector<Offer>& offers) {
    // Buttons are taken by position because their names change with the offers. Spare buttons are
    // hidden, and offers beyond the last button aren't shown.
    const std::vector<Node*> buttons = get("offers").children();
    for (size_t i = 0; i < buttons.size(); ++i) {
        auto& button = dynamic_cast<Widget&>(*buttons[i]);
        button.setVisible(i < offers.size());
        if (i >= offers.size()) continue;
        button.setName(offers[i].name);
        button.setText(offers[i].label);
        // Takes a copy of the offer, since the vector may be gone by the time of the tap.
        onTap(button, [this, offer = offers[i]] {
            Close();
            offer.run();
        });
    }
}

// Level 42 reads "42级"; zero or less leaves the text blank.
void TargetBar::showLevel(int level) { setText("txtTargetLevel", level > 0 ? valueToString(level, "级") : ""); }

void TargetBar::follow(int64_t oid, int fightStat) {
    // Looked up by id each time, as a kept pointer could outlive the object.
    const BaseObject* object = ObjectManager::getObject(oid);
    if (!object) return Close();
    showLevel(object->mLevel);
    // The buttons are set anew only when the fight state changes, for example from duel to watch
    // when a player enters a fight.
    if (object->mFightStat != fightStat) showOffers(offersFor(*object));
    // Passes on the state just seen, so that the next look compares with it.
    bg()->after(kSecondsBetweenLooks, [this, oid, fightStat = object->mFightStat] { follow(oid, fightStat); });
}

void Target::showSample() {
    if (Show()) fill(1000003, "乾元山金光洞太乙真人门下", 42, offersForPlayer(0, 0, false));
}

void TargetPet::showSample() {
    if (Show()) fill(1000203, "灵狐", 12, {});
}

}  // namespace vuro
