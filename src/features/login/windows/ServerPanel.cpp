#include "features/login/windows/ServerPanel.h"

#include "base/Json.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "engine/widget/ListView.h"
#include "features/login/login_deal.h"
#include "features/login/server_global.h"
#include "features/login/windows/LoginQueueUI.h"
#include "network/http/JournalHttp.h"
#include "ui/notice/Tell.h"
#include "ui/page/Tabs.h"

namespace vuro {

namespace {

constexpr size_t kColumns = 2;
constexpr float kColumnGap = 10;

std::string nameOf(const ZoneRecord& zone) { return zone.name.empty() ? valueToString(zone.zoneId, "区") : zone.name; }

std::string remarkOn(const ServerRecord& server) {
    if (const ServerRecord* host = server_global.getServerInfo(server.server_new_id)) return "已并入" + host->s_name;
    const bool offered =
        server.zoneId == server_global.lastGroupServer && server.serverId == server_global.lastServerId;
    return valueToString(server.serverId, "服", offered ? " · 默认" : "");
}

// The bare colours of the states would glare on paper: the plate has a quieter one, under pale letters.
Color plateColor(int state) {
    switch (state) {
        case 1: return styleColor("inkGreen");
        case 2: return {46, 94, 156};
        case 3: return styleColor("cinnabar");
        default: return styleColor("inkSoft");
    }
}

void showIcon(ImageView& image, std::string_view path) { image.setVisible(!path.empty() && image.load(path)); }

void placeInRow(Node& node, float left) {
    node.setVisible(true);
    node.setPosition(left + node.width() / 2, node.height() / 2);
}

}  // namespace

ServerPanel::ServerPanel() : LoginPage("ServerPanel") {
    setStackPage();
    button("btnEnter", [this] { onEnterKey(); });
    button("btnBack", [] { setLoginWin(); });
}

void ServerPanel::fill() {
    auto& zones = get<ListView>("zones");
    for (const auto& [zoneId, zone] : server_global.groupServerData) {
        const auto tab = get("zoneSample").cloneAs<Button>();
        tab->setName(valueToString("zone", zoneId));
        tab->setTag(zoneId);
        tab->setText(nameOf(zone));
        tab->setVisible(true);
        tab->onClick([this, id = zoneId] {
            server_global.selectZone(id);
            listServers();
        });
        zones.append(tab);
    }
    if (const Node* chosen = zones.content().child(Node::Tag(server_global.selectGroupServer))) zones.scrollTo(*chosen);
    listServers();
}

void ServerPanel::listServers() {
    auto& list = get<ListView>("servers");
    list.clear();
    if (const ZoneRecord* zone = server_global.getZoneInfo(server_global.selectGroupServer)) {
        Node* row = nullptr;
        for (const auto& [serverId, server] : zone->servers) {
            const Ref<Node> cell = makeServerCell(server);
            if (!row || row->childCount() == kColumns)
                row = list.append(make<Panel>(Size(list.width(), cell->height())));
            placeInRow(*cell, static_cast<float>(row->childCount()) * (cell->width() + kColumnGap));
            row->add(cell);
        }
    }
    list.jumpToTop();
    for (const Node* row : list.entries()) {
        if (row->child(Node::Tag(server_global.selectId))) list.scrollTo(*row);
    }
    markChoice();
}

Ref<Node> ServerPanel::makeServerCell(const ServerRecord& server) {
    const auto cell = get("serverSample").cloneAs<Button>();
    cell->setName(valueToString("server", server.serverId));
    cell->setTag(server.serverId);
    cell->find<Label>("serverName")->setText(server.s_name);
    cell->find<Label>("remark")->setText(remarkOn(server));
    Label& state = *cell->find<Label>("state");
    ServerList::setTextFieldState(state, server.s_stat);
    Node& plate = *cell->find<Node>("statePlate");
    plate.setTint(plateColor(server.s_stat));
    plate.setVisible(!state.text().empty());
    state.setColor(styleColor("light"));
    showIcon(*cell->find<ImageView>("lamp"), ServerList::state_icon_path(server.s_stat));
    showIcon(*cell->find<ImageView>("badge"), ServerList::state_icon_path2(server.s_badge));
    cell->onClick([this, zoneId = server.zoneId, serverId = server.serverId] {
        server_global.select(zoneId, serverId);
        markChoice();
    });
    return cell;
}

void ServerPanel::markChoice() {
    selectTab(get<ListView>("zones").entries(), server_global.selectGroupServer);
    for (const Node* row : get<ListView>("servers").entries()) selectTab(row->children(), server_global.selectId);
    const ZoneRecord* zone = server_global.getZoneInfo(server_global.selectGroupServer);
    setText("chosen", zone ? nameOf(*zone) + "  " + server_global.selectName : "");
}

void ServerPanel::onEnterKey() {
    if (isWaiting()) return;
    if (server_global.serverUrl.empty() && server_global.serverUrlBak.empty()) {
        return tell("暂无可用的服务器");
    }
    JournalHttp::selectServerLog(
        Value::table({{"server", server_global.selectId}, {"account_id", login_deal::loginUserName}}));
    showWait("登录服务器中...");
    askToEnter();
}

void ServerPanel::askToEnter() {
    isCallBack = false;
    login_deal::Login_server(server_global.selectId, login_deal::loginUserName, callback);
}

void ServerPanel::endEntry() {
    isCallBack = true;
    removeWait();
    LoginQueueUI::getInstance().Close();
}

void ServerPanel::showSample() {
    server_global.setAllServer(*parseJson(R"({"data": {"1": {"servers": {
        "1": {"s_id": 1, "s_name": "昆仑仙境", "s_stat": 1, "s_badge": 3},
        "2": {"s_id": 2, "s_name": "东海龙宫", "s_stat": 2},
        "3": {"s_id": 3, "s_name": "陈塘风云", "s_stat": 3, "s_badge": 4},
        "4": {"s_id": 4, "s_name": "西岐古城", "s_stat": 0},
        "5": {"s_id": 5, "s_name": "朝歌夜雨", "s_stat": -1},
        "6": {"s_id": 6, "s_name": "碧游问道", "s_stat": -2}}}, "2": {}}})"));
    server_global.select(1, 1);
    Show();
}

}  // namespace vuro
