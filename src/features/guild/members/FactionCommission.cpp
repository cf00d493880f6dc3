#include "features/guild/members/FactionCommission.h"

#include "core/func/RichEscape.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/frame/Samples.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

FactionCommission::FactionCommission() : Page("FactionCommission") {
    button("btnList", [this] { get("Panel_sel").setVisible(!get("Panel_sel").isVisible()); });
    button("btnCacel", [this] { Close(); });
    button("btnOK", [this] { confirm(); });
}

void FactionCommission::appoint(int64_t charId) {
    const FactionMemberRecord* member = Guild::GetInfoById(charId);
    if (!member) return;
    if (charId == OwnPlayer::getInstance().charId()) return tell("不能任命自己");
    if (GuildPosts::offered(Guild::GetMyPost(), member->post).empty()) return tell("当前职权不够");
    ShowByPost(*member);
}

void FactionCommission::ShowByPost(const FactionMemberRecord& target) {
    target_ = target;
    Show();
}

void FactionCommission::showSample() {
    GuildSamples::join();
    ShowByPost({.name = GuildSamples::kLongestName});
    setChildWidgetVisible("Panel_sel", true);
}

void FactionCommission::AfterCreate() {
    const int own = Guild::GetMyPost();
    const std::vector<int> posts = GuildPosts::offered(own, target_.post);
    setText("myJobTxt", valueToString("你当前的职位是：", Guild::GetMyPostName()));
    setFitted(*bg(), "txtName", valueToString(target_.name, "（", GuildPosts::nameOf(target_.post), "）"));
    for (size_t i = 0; Widget* entry = GetChild(valueToString("btnPost", i + 1)); ++i) {
        entry->setVisible(i < posts.size());
        if (i >= posts.size()) continue;
        entry->setText(GuildPosts::nameOf(posts[i]));
        button(entry->name(), [this, post = posts[i]] { choose(post); });
    }
    choose(GuildPosts::suggested(own, target_.post));
    watch(Guild::events().cleared, [this] { Close(); });
}

void FactionCommission::choose(std::optional<int> post) {
    tag = post;
    setText("selJobTxt", GuildPosts::nameOf(post.value_or(GuildPosts::kNone)));
    get("Panel_sel").setVisible(false);
}

void FactionCommission::confirm() {
    Close();
    const FactionMemberRecord* member = Guild::GetInfoById(target_.id);
    if (!member || !tag) return;
    if (member->post == *tag) return tell("所选职位与当前职位相同");
    const auto send = [request = Value::table({{"id", member->id}, {"post", *tag}})] {
        NetSendScript("c2s_faction_set_post", request);
    };
    if (*tag != GuildPosts::kLeader) return send();
    TipsLayer::Instance().showWarning({"你确定把帮主之位传给" + escapeRichText(member->name) +
                                           "吗?（传位后你就不再是帮主了！！），点击确认进行帮主任命，取消关闭任命",
                                       send});
}

}  // namespace vuro
