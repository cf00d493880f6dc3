/*
 * Lets the player page through the guilds, search one by id, read its notice and apply to it.
 * Server replies go into data, and redraw() brings them to the rows. Selected holds an id rather
 * than a row, so it outlasts list changes and works for both the list and the search result. While
 * a search is on, btnInfoDel is visible and the list is hidden once the reply has come;
 * clearSearch() undoes both.
 */
#include "features/guild/joining/FactionList.h"

#include "base/Clock.h"
#include "features/guild/frame/Samples.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"

namespace vuro {

namespace {

constexpr double kJoinAllPause = 30;
// Any twelve digits fit into the int64_t that search() makes of them.
constexpr size_t kMostDigits = 12;

void askForPage(int page) { NetSendScript("c2s_faction_list", Value::table({{"page", page}})); }

void sendAbout(std::string_view request, int64_t guildId) { NetSendScript(request, Value::table({{"id", guildId}})); }

}  // namespace

FactionList::FactionList() : GuildPage("FactionList", "帮派列表") {
    button("btnInfoEnterId", [this] { openPad(); });
    button("btnInfoFind", [this] { search(); });
    button("btnInfoDel", [this] { clearSearch(); });
    button("btnJoin", [this] { join(); });
    button("btnJoinAll", [this] { joinAll(); });
    button("btnContact", [this] { contact(); });
    button("btnContactMe", [this] { contact(); });
    button("btnCreate", [this] { switchTo("FactionBuild"); });
    button("btnMyFaction", [this] { switchTo("FactionInfo"); });

    for (const char* closer : {"PanelNumber", "btnDone"})
        button(closer, [this] { get("PanelNumber").setVisible(false); });
    // On empty digits the size wraps round to the largest value, and substr() then returns the
    // empty string, so deleting too often does no harm.
    button("btnDelete", [this] { enter(digits_.substr(0, digits_.size() - 1)); });
    for (int digit = 0; digit <= 9; ++digit)
        button(valueToString("btnDigit", digit), [this, digit] { enter(valueToString(digits_, digit)); });
}

// Starts with nothing of an earlier opening: the old rows, applications and search go before the
// first page is asked for.
void FactionList::fill() {
    data = {};
    m_LastClickTime.reset();
    clearSearch();
    rows_.build(get("PanelList"), &data.list, [this](Button& row, int index) {
        shadeRow(row, index);
        drawRow(row, data.list[index]);
        // Drawing the last known row asks for the next page. It can be drawn again before the
        // reply comes, so a page may be asked for twice; AddData() of the directory drops the
        // doubles.
        if (const auto page = data.nextPage(); page && index + 1 == std::ssize(data.list)) askForPage(*page);
    });
    watch(Guild::events().recordChanged, [this] { HideBtn(Guild::GetFactionId() != 0); });
    // The watch reports later changes only, so the present state is set by hand.
    HideBtn(Guild::GetFactionId() != 0);
    askForPage(1);
}

void FactionList::HideBtn(bool inGuild) const {
    get("PanelInfoBtn1").setVisible(!inGuild);
    get("PanelInfoBtn2").setVisible(inGuild);
}

void FactionList::AddData(const Value& reply) {
    if (!IsShow()) return;
    data.AddData(reply);
    rows_.update();
}

void FactionList::SetIdData(const Value& reply) {
    if (!isWidgetVisible("btnInfoDel")) return;  // the search has been given up
    Widget& result = get("PanelResult");
    data.found.reset();
    rows_.setVisible(false);
    result.removeChildren();
    get("txtNotFound").setVisible(reply.has("none"));
    if (reply.has("none")) return deselect();
    // Has to be stored before select(), whose redraw() fills the new unit from it.
    data.found = GuildRow::from(reply);
    placeInMiddle(*result.add(rows_.newUnit()));
    select(data.found->id);
}

// The reply replaces the whole set, so an id that is missing from it loses its mark.
void FactionList::AddApplyData(const Value& reply) {
    data.applylist.clear();
    for (const Value& id : reply["list"].items()) data.applylist.insert(id.toInt64());
    if (IsShow()) redraw();
}

void FactionList::setNotice(const Value& reply) {
    GuildRow* guild = data.GetInfoById(reply["id"].toInt64());
    if (!guild || !reply.has("notice")) return;
    // Stored in the row, so that selecting the guild again needs no second request.
    guild->notice = reply["notice"].toText();
    // A late reply for a guild no longer selected must not overwrite the text of the present one.
    if (Selected == guild->id) SetFacNotice(*guild);
}

void FactionList::redraw() {
    rows_.update();
    // The search result lies outside rows_, so update() doesn't reach it. Without a result the
    // panel is empty and there is nothing to draw.
    if (Button* row = GetChild<Button>("PanelResult__btnSelect"); row && data.found) drawRow(*row, *data.found);
}

void FactionList::drawRow(Button& row, const GuildRow& guild) {
    setFitted(row, "txtId", guild.id);
    setFitted(row, "txtFacName", guild.name);
    setFitted(row, "txtLevel", valueToString(guild.level, "级"));
    setFitted(row, "txtCount", fraction(guild.count, guild.max_cnt));
    setFitted(row, "txtManName", guild.c_name);
    row.find("imgSel")->setVisible(data.applylist.contains(guild.id));
    row.setSelected(Selected == guild.id);
    // Captures the id, since a reference into the list would dangle when a new page makes the
    // vector grow.
    onTap(row, [this, id = guild.id] { select(id); });
}

void FactionList::select(int64_t guildId) {
    Selected = guildId;
    // Redraws all rows in view, so that the one selected before loses its mark.
    redraw();
    if (const GuildRow* guild = data.GetInfoById(guildId)) SetFacNotice(*guild);
}

void FactionList::SetFacNotice(const GuildRow& guild) const {
    setText("PanelInfo", guild.notice.value_or(""));
    // A missing notice is asked for, an empty one is not: it is known to be empty. The reply
    // returns through setNotice().
    if (!guild.notice) sendAbout("c2s_faction_notice_get", guild.id);
}

void FactionList::openPad() {
    digits_.clear();
    get("PanelNumber").setVisible(true);
}

void FactionList::enter(std::string digits) {
    // A 13th digit is refused and the twelve before it stay.
    if (digits.size() > kMostDigits) return tell("帮派ID输入过大");
    digits_ = std::move(digits);
    setText("txtEnterId", digits_.empty() ? "0" : digits_);
}

void FactionList::search() {
    const int64_t id = Value(get("txtEnterId").text()).toInt64();
    // An id of 0, which the label shows when all digits are deleted, ends the search instead of
    // sending one.
    if (id <= 0) return clearSearch();
    get("btnInfoDel").setVisible(true);
    sendAbout("c2s_faction_search", id);
}

void FactionList::deselect() {
    Selected.reset();
    setText("PanelInfo", "");
}

void FactionList::clearSearch() {
    deselect();
    data.found.reset();
    get("PanelResult").removeChildren();
    get("txtNotFound").setVisible(false);
    get("btnInfoDel").setVisible(false);
    setText("txtEnterId", "请输入帮派ID");
    rows_.setVisible(true);
    rows_.update();
}

void FactionList::join() {
    if (!Selected) return tell("请选择需要加入的帮派");
    const GuildRow* guild = data.GetInfoById(*Selected);
    if (!guild) return;
    if (data.applylist.contains(guild->id)) return tell("您已经对该帮派发起过申请，请等候审批");
    // Judged by the counts of the loaded row: 200 of 200 is refused here without asking the
    // server.
    if (guild->count >= guild->max_cnt) return tell("申请帮派成员数量已达上限");
    sendAbout("c2s_apply_faction", guild->id);
}

void FactionList::joinAll() {
    // The first click has no time to compare and passes. After one at 100, clicks are refused
    // until 130, and a refused click doesn't prolong the wait.
    if (m_LastClickTime && Clock::monotonic() < *m_LastClickTime + kJoinAllPause) return tell("申请太频繁了");
    m_LastClickTime = Clock::monotonic();
    NetSendScript("c2s_apply_factions");
}

void FactionList::contact() const {
    if (!Selected) return tell("请选中一个帮派");
    if (*Selected == Guild::GetFactionId()) return tell("你已经在该帮派中了哦");
    sendAbout("c2s_faction_contact", *Selected);
}

void FactionList::showSample() {
    if (!Show()) return;
    for (int id = 1001; id <= 1012; ++id) {
        // Added after Show(), because fill() empties data. Each sample has a notice, so select()
        // asks the server for none.
        data.list.push_back({id, id % 2 ? "西岐封神义军" : "玉虚宫", id % 2 ? GuildSamples::kLongestName : "云无涯",
                             1 + id % 5, 100 + id % 100, 200, "顺天应人，扶周灭纣。凡我门下，每日祭天，不得懈怠。"});
    }
    data.applylist = {1001, 1004};
    rows_.update();
    select(1002);
}

}  // namespace vuro
