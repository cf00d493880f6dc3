/*
 * Sends mails on the server and follows them through the mail window, MailData and the hero's
 * belongings. An attachment is claimed by request, and only the server's answer takes the mail off
 * the list, so the tests look at answers that are late, refused or repeated. The client holds at
 * most 20 mails here while the rest wait on the server.
 */
#include "features/social/SocialGame.h"
#include "model/items/BackpackData.h"
#include "model/social/MailData.h"
#include "network/Protocol.h"
#include "server/features/Mail.h"

namespace vuro {
namespace {

using server::Goods;
using testing::Contains;

MailData& mailbox() { return MailData::getInstance(); }

TEST(Mail, AnAttachmentIsClaimedOnce) {
    SocialGame game({.draw = true});
    server::Role& role = game.me().role;
    const int64_t silver = role.coinsOf(g_COINS_MONEY), potions = BackpackData::getCountByItemId(301);
    sendMail(game.server, role, {"家书", "见字如\"面\" &amp;"});
    sendMail(game.server, role, {"奖励", "请收下", Goods::coin(g_COINS_MONEY, 700) + Goods::item(301, 3)});
    game.wait(0.5);
    EXPECT_TRUE(game.isDotted("btnFriend"));

    game.press("btnFriend");
    game.press("btnMail");
    game.press("entry1__btnEntry");
    game.shot("social/mail");
    game.press("btnClaim");
    EXPECT_THAT(game.takeNotices(), Contains("成功收取邮件附件！"));
    EXPECT_TRUE(UIManager::isShow("FriendsMail"));
    EXPECT_FALSE(game.sees("entry2"));
    // Mail 2 is the reward claimed above. Asking again past the window shows that the server pays
    // only once.
    MailData::sendGetMailAttachment(2);
    game.wait(0.5);
    EXPECT_THAT(game.takeNotices(), Contains("收取邮件附件失败！"));
    EXPECT_EQ(role.coinsOf(g_COINS_MONEY), silver + 700);
    EXPECT_EQ(BackpackData::getCountByItemId(301), potions + 3);

    game.press("entry1__btnEntry");
    EXPECT_TRUE(UIManager::isShow("MailContentUI"));
    EXPECT_EQ(mailbox().detail.at(1).content, "见字如\"面\" &amp;");
    game.press("btnClose");
    game.press("btnClose");
    EXPECT_FALSE(game.sees("btnMail"));
    EXPECT_FALSE(game.isDotted("btnFriend"));
}

TEST(Mail, ALateAnswerLeavesTheNextMailOpen) {
    SocialGame game;
    for (const char* title : {"甲", "乙"}) sendMail(game.server, game.me().role, {title, "", Goods::item(301, 1)});
    game.press("btnFriend");
    game.press("btnMail");
    game.press("entry2__btnEntry");
    const std::string second = game.textOf("txtTitle");
    game.press("btnClose");
    game.press("entry1__btnEntry");
    // The answer to this claim is held back until the other mail is open. When it comes, the
    // claimed mail must leave the list without closing or changing the window, which now shows the
    // second one.
    game.setSlow(true);
    game.press("btnClaim");
    game.press("btnClose");
    game.wait(0.5);
    game.press("entry2__btnEntry");
    game.setSlow(false);
    game.wait(0.5);
    EXPECT_EQ(mailbox().list.size(), 1u);
    EXPECT_EQ(game.textOf("txtTitle"), second);
}

TEST(Mail, AnAttachmentThatFindsNoRoomStays) {
    SocialGame game;
    game.press("btnFriend");
    sendMail(game.server, game.me().role, {"重礼", "", Goods::item(301, 1'000'000)});
    game.press("entry1__btnEntry");  // the window has turned to the mail
    game.press("btnClaim");
    game.wait(0.5);
    // Pressed again to see that the first refusal leaves the button working and the mail
    // claimable.
    game.press("btnClaim");
    EXPECT_EQ(std::ranges::count(game.takeNotices(), "收取邮件附件失败！"), 2);
    EXPECT_EQ(mailbox().list.size(), 1u);
}

TEST(Mail, TheListIsFetchedAgainWhileMoreWaitOnTheServer) {
    SocialGame game;
    for (int i = 0; i < 21; ++i) sendMail(game.server, game.me().role, {"奖励", "", {.exp = 1}});
    game.wait(0.5);
    mailbox().clearMail();
    MailData::sendGetMailList();
    game.wait(0.5);
    // Claiming 21 leaves 19 of the 20 held while one more waits, so a second list is fetched and
    // 20 are held again. Claiming 20 leaves 19 with none waiting, so the number of fetches stays
    // at 2.
    for (const auto& [claimed, lists, held] : {std::tuple(21, 2u, 20u), {20, 2u, 19u}}) {
        MailData::sendGetMailAttachment(claimed);
        game.wait(0.5);
        EXPECT_EQ(game.server.received(C2S_MAIL_LIST).size(), lists);
        EXPECT_EQ(mailbox().list.size(), held);
    }
    sendMail(game.server, game.me().role, {"家书", ""});
    game.wait(0.5);
    EXPECT_EQ(mailbox().mailCount, 20);
    // A row with nothing but an index adds no mail, and deleting the unknown 777 takes none away,
    // so the list keeps its 20.
    game.hearFrame(S2C_MAIL_LIST, json(R"({"mailCount": 1, "key": {"index": 0}, "value": [[99]]})"));
    game.hearFrame(S2C_MAIL_DELETE, about("index", 777));
    EXPECT_EQ(mailbox().list.size(), 20u);
    EXPECT_EQ(mailbox().mailCount, 19);
}

}  // namespace
}  // namespace vuro
