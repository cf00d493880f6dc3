/*
 * Picks pictures, uploads them to a test server, fetches them back, and checks sizes, caching,
 * messages and the limits on both sides. In the Photo fixture pick() starts a selection, drop()
 * writes a file and hands it to PhotoPicker, and outcome() waits for the result that keep() has
 * stored. outcome() expects no result to be left from earlier and takes the new one away, so
 * requests have to be finished one by one. fetches() empties the server's web records as it
 * counts. The last tests use the digest, JPEG and store code without this fixture.
 */
#include "base/Clock.h"
#include "base/Log.h"
#include "base/Random.h"
#include "core/Settings.h"
#include "engine/io/Files.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/PhotoPicker.h"
#include "engine/platform/Platform.h"
#include "engine/render/Bombs.h"
#include "engine/render/Jpeg.h"
#include "features/chat/ChatGame.h"
#include "features/login/LoginFlow.h"
#include "features/photo/GetPhotoManager.h"
#include "features/photo/PhotoFiles.h"
#include "server/features/media/MediaStore.h"

namespace vuro {
namespace {

using namespace GetPhotoManager;
using testing::ElementsAre, testing::EndsWith, testing::HasSubstr;

constexpr Color kSky{40, 120, 220}, kSand{230, 190, 90}, kEdge{0, 0, 0};

// 600 by 300: a square of sky over sand between two black edges.
Image landscape() {
    Image image(600, 300, kEdge);
    for (int y = 0; y < 300; ++y) {
        // Columns 150 to 449 over 300 rows are just what a centred square cut out of 600 by 300
        // keeps, so a black edge in a result betrays a wrong crop.
        for (int x = 150; x < 450; ++x) image.at(x, y) = y < 150 ? kSky : kSand;
    }
    return image;
}

// JPEG changes colours slightly; a difference below 30, summed over the three channels, is
// accepted.
bool isNear(Color one, Color other) {
    return std::abs(one.r - other.r) + std::abs(one.g - other.g) + std::abs(one.b - other.b) < 30;
}

void drop(std::string_view bytes) {
    // The name holds Chinese characters, a space and a comma, which the path has to survive on its
    // way through the picker. Each drop overwrites the same file.
    const std::string path = Files::writableFolder() + "/我的 photo,1.png";
    Files::write(path, bytes);
    PhotoPicker::fileDropped(path);
}

class Photo : public testing::Test {
protected:
    explicit Photo(bool draw = false) : game(60, {.draw = draw}) {}

    Callback keep() {
        return [this](const Result& result) { results.push_back(result); };
    }
    // If nothing arrives in time, at(0) throws and the test ends there. Further results that came
    // together with the first are discarded.
    Result outcome() {
        EXPECT_THAT(results, testing::IsEmpty());
        EXPECT_TRUE(game.waitUntil([this] { return !results.empty(); }));
        return std::exchange(results, {}).at(0);
    }
    std::string ownId() { return valueToString(game.server.player().role.charid); }
    void pick(int type, int width = 64, bool camera = false) {
        uploadImage({camera, width, 64, 0, "101", ownId(), type, m_checkKey, keep()});
    }
    Result upload(int type, const Image& picture = landscape()) {
        pick(type);
        drop(picture.toPng());
        return outcome();
    }
    Result fetch(const std::string& owner, int type, std::string key = "", int64_t msgTime = 0) {
        getImageFromServer({"101", ownId(), "101", owner, type, std::move(key), m_checkKey, keep(), msgTime});
        return outcome();
    }
    // Whether the server takes the file as an avatar.
    bool post(int slot, const std::string& file) {
        const Value form = Value::table(
            {{"action", "up"}, {"charid", ownId()}, {"key", m_checkKey}, {"id", slot}, {"avatar_file", file}});
        // Here 0 means that the picture was taken.
        return postForm(game.server, "/ImagePHP/avatar.php", form)["result"] == 0;
    }
    // The pictures that the server has been asked for since the last call.
    long fetches() {
        return std::ranges::count_if(std::exchange(game.server.webRequests, {}), [](const server::WebRequest& request) {
            return request.fields["action"] == "show";
        });
    }

    ChatGame game;
    std::vector<Result> results;
};

struct DrawnPhoto : Photo {
    DrawnPhoto() : Photo(true) {}
};

TEST_F(DrawnPhoto, ADroppedFileBecomesTheRolesPhotoWhichAnotherPlayerFetchesOnce) {
    UIManager::showUI("SystemSetUp");
    game.wait(0.3);
    game.shot("photo-settings");
    game.tap("btnPhoto");
    game.wait(0.5);
    game.shot("photo-waiting");
    // The running pick is used up by a file that is no picture, so a second one is started before
    // the real drop.
    drop("no picture");
    game.tap("btnPick");
    drop(landscape().toPng());
    ASSERT_TRUE(game.waitFor("rolePhoto"));
    game.wait(2.5);
    game.shot("photo-uploaded");
    EXPECT_THAT(game.takeNotices(), ElementsAre("只支持选择图片。", "照片上传成功"));
    EXPECT_THAT(Log::collected(), testing::Not(HasSubstr(m_checkKey)));

    // Closing the window gives the picker up: a later drop is nobody's.
    game.tap("btnPick");
    UIManager::closeUI("MyPhotoUI");
    // Had this black square been taken, the colours of the fetched photo would show it below.
    drop(Image(40, 40, kEdge).toPng());
    game.wait(0.5);

    // Noted before the change of login, since ownId() asks the server for its current player.
    const std::string owner = ownId();
    setLoginWin();
    game.wait(1);
    game.enterWorld("叶小满");
    const auto fetchAsOther = [&] {
        const std::string self = valueToString(game.server.player("叶小满").role.charid);
        getImageFromServer({"101", self, "101", owner, 1, "", m_checkKey, keep()});
        return outcome();
    };
    const Result fetched = fetchAsOther();
    ASSERT_EQ(fetched.code, 0) << fetched.text;
    const Image photo = Image::load(fetched.text).value();
    ASSERT_EQ(Size(photo.width, photo.height), Size(256, 256));
    // One point near the top left and one near the bottom right: sky and sand there mean that the
    // crop is upright and has no black edge.
    EXPECT_TRUE(isNear(photo.at(8, 8), kSky) && isNear(photo.at(247, 247), kSand));
    // The second request must give the same result from the client's own copy; the count of 1
    // covers both.
    EXPECT_EQ(fetchAsOther(), fetched);
    EXPECT_EQ(fetches(), 1);
}

TEST_F(Photo, ANewAvatarIsFetchedAnewAndAnEmptySlotIsTold) {
    EXPECT_EQ(upload(2), (Result{0, "2", getUserPhotoPath(ownId()) + "usrimg_" + digestName("2") + ".jpg"}));
    const Result first = fetch(ownId(), 2);
    // The same slot with a new picture. The next fetch must yield another path, or the old picture
    // would be shown under the old name.
    upload(2, Image(30, 30, kTransparent));
    const Result second = fetch(ownId(), 2);
    EXPECT_NE(second.text, first.text);
    // JPEG has no transparency, so the transparent picture must have been laid on white.
    EXPECT_TRUE(isNear(Image::load(second.text)->at(30, 30), {255, 255, 255}));
    EXPECT_EQ(fetch(ownId(), 3), (Result{120000, "3,", "没有对应头像。"}));
    // fetch() and upload() read this global on each call, so both now send a key that the server
    // refuses.
    m_checkKey = "forged";
    EXPECT_EQ(fetch(ownId(), 2).text, "获取相册信息失败。");
    EXPECT_EQ(upload(2), (Result{110001, "7,1", "上传图像失败。"}));
}

TEST_F(Photo, AnImageIsKeptForFiveMinutesAndForGoodWhenItsMessageIsOld) {
    // The owner's name tries to leave the folder. The pattern below allows just base-32 characters
    // in the folder and file names, so nothing of it may reach the path.
    const std::string key = upload(kFreeImage).detail, owner = "../../other";
    const auto hoursAgo = [](int hours) { return static_cast<int64_t>(Clock::wall()) - hours * 3600; };
    game.server.setSilent(true);  // the clock is about to jump
    const Result young = fetch(owner, 0, key, hoursAgo(47));
    EXPECT_THAT(young.text,
                testing::MatchesRegex(Files::writableFolder() + "/photo/[0-9A-V]{16}/usrimg_[0-9A-V]{26}.jpg"));
    // One second short of five minutes, the copy still serves without a new request.
    Clock::advance(299);
    EXPECT_EQ(fetch(owner, 0, key), young);
    EXPECT_EQ(fetches(), 1);

    // Now 301 seconds have passed and the picture is fetched again. Its message is 49 hours old
    // this time, so the file gets the lasting _r name and the short-lived one disappears; with 47
    // hours it did not.
    Clock::advance(2);
    const Result old = fetch(owner, 0, key, hoursAgo(49));
    EXPECT_THAT(old.text, EndsWith("_r.jpg"));
    EXPECT_FALSE(Files::exists(young.text));
    Clock::advance(1000);
    EXPECT_EQ(fetch(owner, 0, key), old);
    // fetches() was emptied above, so this 1 is the renewal alone: the request 1000 seconds later
    // needed none.
    EXPECT_EQ(fetches(), 1);

    EXPECT_EQ(fetch(owner, 0, "../x&action=up"), (Result{122000, "2,", "下载图片失败。"}));
    EXPECT_EQ(fetches(), 2);
}

TEST_F(Photo, EachRefusedStartIsReportedAndLeavesTheRunningPickAlone) {
    // Widths 16 and 2048 are refused, and 17 is accepted and keeps running. The picks of type 2
    // and 3 then find it busy, which makes two results of each sort.
    pick(1, 16);
    pick(1, 2048);
    pick(1, 17);
    EXPECT_THAT(KMGameInterface::getInstance().recorded().back().text(), HasSubstr("getPictureAndClip,17,64,80,"));
    pick(2);
    game.wait(0.3);
    pick(3);
    game.wait(0.3);
    const Result size{100000, "3", "不支持目标图片大小"}, busy{100000, "2", "上一次获取图片未完成"};
    EXPECT_THAT(std::exchange(results, {}), testing::UnorderedElementsAre(size, size, busy, busy));
    drop(landscape().toPng());
    // Type 1 is that of the pick accepted at the start; the refused ones have not replaced it.
    EXPECT_EQ(outcome().detail, "1");
    EXPECT_EQ(upload(4).text, "错误的图片上传类型。");
}

TEST_F(Photo, SomePhonesMayNotPick) {
    const struct {
        const char *model, *system;
        bool camera;
        const char* refusal;
    } kCases[] = {{"iPhone9,2", "10.3.1", false, ""}, {"iPhone9,1", "10", true, ""}, {"iPhone9,1", "10", false, "24"},
                  {"iPhone6,1", "10", true, "20"},    {"iPad4,1", "10", true, "29"}, {"iPhone7,1", "7", true, "30"}};
    Platform::setKind(Platform::Kind::IPhone);
    for (const auto& c : kCases) {
        KMGameInterface::getInstance().setAnswers(
            Value::table({{"getPhoneInfo", Value::table({{"osver", c.model}, {"osversion", c.system}})}}));
        pick(1, 64, c.camera);
        game.wait(0.3);
        // Ends a pick that was allowed, which reports 2400 with an empty detail. After a refusal
        // nothing is running and no second result may appear, hence the size of 1.
        PhotoPicker::giveUp();
        ASSERT_EQ(results.size(), 1u) << c.model;
        // An empty refusal text starts with a null character and so stands for a pick that is
        // allowed.
        EXPECT_EQ(results[0].code, *c.refusal ? 100000 : 2400) << c.model;
        EXPECT_EQ(std::exchange(results, {})[0].detail, c.refusal) << c.model;
    }
}

TEST_F(Photo, AFailedUploadTellsWhy) {
    // The reply quoted in the fourth case is cut after 14 characters, which leaves "<html>a long
    // e".
    const std::pair<server::WebReply, const char*> kCases[] = {
        {{"", 503}, "连接图像服务器失败，错误号：0-503。"},
        {{""}, "上传图像返回空信息。"},
        {{"\xFF\xFE"}, "上传图像返回信息类型错误。"},
        {{"<html>a long error page"}, "上传图像返回信息不正确，信息内容：<html>a long e..。"},
        {{R"({"result": "0"})"}, "上传图像失败。"},
    };
    for (const auto& [reply, told] : kCases) {
        // The handler keeps its own copy of the reply, because it outlives this round of the loop.
        game.server.replacePage("/image.php", [reply = reply](const auto&) { return reply; });
        EXPECT_EQ(upload(kFreeImage, Image(20, 20, kSky)).text, told);
    }
    settings().g_photoServerUrl = TestServer().url("/");  // gone again at once
    EXPECT_EQ(upload(1).detail, "2,7-0");
    EXPECT_EQ(fetch("1", 1).text, "获取相册信息失败。");
    settings().g_photoServerUrl = "";
    // A braced list is evaluated from left to right, so each call has taken its result before the
    // next one expects an empty list.
    for (const Result& result : {upload(1), fetch("1", 1), fetch("1", 0)})
        EXPECT_EQ(result.text, "缺少有效的图像服务器地址。");
}

TEST_F(Photo, TheServerTakesOnlyJpegsOfBoundedSize) {
    const std::string jpeg = Jpeg::encode(Image(20, 20, kSky), 80);
    EXPECT_TRUE(post(3, jpeg));
    EXPECT_FALSE(post(4, jpeg));
    EXPECT_FALSE(post(3, Image(20, 20, kSky).toPng()));
    EXPECT_FALSE(post(3, Jpeg::encode(Image(2048, 8, kSky), 80)));
    // A valid JPEG with a megabyte behind it is over the limit, although the picture itself is
    // small.
    EXPECT_FALSE(post(3, jpeg + std::string(1024 * 1024, 'x')));
}

TEST_F(Photo, APictureMadeToBeSlowIsRefusedByServerAndClient) {
    // Each scan costs a walk over the whole picture.
    const std::string jpeg = Jpeg::encode(landscape(), 80), end = jpeg.substr(jpeg.size() - 2);
    // Cuts the last scan out of the file: from the last FF DA marker up to the two closing bytes.
    const std::string scan = jpeg.substr(jpeg.rfind("\xFF\xDA"), jpeg.size() - end.size() - jpeg.rfind("\xFF\xDA"));
    std::string usual = jpeg.substr(0, jpeg.rfind(scan)), slow = usual;
    // Repeating that scan keeps the file well-formed and small but multiplies the work of
    // decoding. Twenty more are accepted, a hundred are not.
    for (int i = 0; i < 20; ++i) usual += scan;
    for (int i = 0; i < 100; ++i) slow += scan;
    EXPECT_TRUE(post(3, usual + end) && Image::decode(usual + end));
    EXPECT_FALSE(post(3, slow + end));
    EXPECT_FALSE(Image::decode(slow + end));

    // Far more rows than the head tells of.
    Image noise(512, 512);
    for (Color& pixel : noise.pixels) pixel = {uint8_t(Random::between(0, 255)), uint8_t(Random::between(0, 255)), 0};
    std::string png = noise.toPng();
    EXPECT_FALSE(isPngBomb(png));
    // A PNG holds its width and height in bytes 16 to 23, highest byte first. Both are set to 16
    // here, while the data still unpacks to 512 rows. The explicit length 8 is needed because the
    // text contains zeros.
    EXPECT_TRUE(isPngBomb(png.replace(16, 8, "\0\0\0\x10\0\0\0\x10", 8)));
}

TEST(PhotoFiles, NamesAreDigestsInBase32) {
    // Five bits make a character, lowest bits first. For "ff" that is 31, written V, and the three
    // bits left give 7. For "00FF" the second group has three zeros below two ones, which is 24,
    // written O. Letters that are no hex digits count as zero.
    for (const auto& [hex, text] : {std::pair("", ""), {"ff", "V7"}, {"00FF", "0OV1"}, {"f", "F0"}, {"zz", "00"}})
        EXPECT_EQ(HexToBase32(hex), text);
    EXPECT_EQ(digestName("abc"), "GC005CI7IUJ0BBRIV9VGIGVFI3");
    EXPECT_EQ(getUserKey(""), "0");
    // The first 18 hex digits of the MD5 of "abc"; digestName() turns all 128 bits of the same
    // digest into 26 characters.
    EXPECT_EQ(getUserKey("abc"), "900150983cd24fb0d6");
}

TEST(PhotoFiles, ACamerasPictureIsTurnedUpright) {
    using namespace std::string_literals;
    // A big-endian Exif head whose single entry, tag 0x0112, holds orientation 6: turn a quarter
    // to the right. The s suffix keeps the zeros inside the string.
    const std::string turnRight =
        "\xFF\xD8\xFF\xE1\0\x22"
        "Exif\0\0MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06\0\0"s;
    const Image turned = Jpeg::upright(landscape(), turnRight);
    ASSERT_EQ(turned.height, 600);
    // Turned to the right, the top row becomes the right-hand column. Column 290 of 300 was row 9
    // before, which lies in the sky.
    EXPECT_EQ(turned.at(290, 300), kSky);
    // Each of these cuts ends before the value 6, so the 2 by 1 picture must stay unturned; a turn
    // would make it 1 wide.
    for (size_t length = 0; length < turnRight.size() - 3; ++length)
        EXPECT_EQ(Jpeg::upright(Image(2, 1), turnRight.substr(0, length)).width, 2);
}

TEST(MediaStore, TheOldestGiveWayAndTheRestOutlastTheServer) {
    const Game game({.start = Game::Start::Engine});
    const std::string bytes(5000, 'x');
    server::MediaStore store(Files::writableFolder(), "kept", 12'000);
    // The limit of 12,000 bytes holds two files of 5,000. Storing "a" again makes "b" the oldest,
    // so "b" gives way when "c" arrives.
    for (const char* name : {"a", "b", "a", "c"}) EXPECT_TRUE(store.put(name, bytes));
    EXPECT_FALSE(store.put("../d", bytes));

    // A second store on the same folder finds what the first has left on disk. Its higher limit
    // makes sure that opening it drops nothing more.
    const server::MediaStore later(Files::writableFolder(), "kept", 100'000);
    EXPECT_FALSE(store.find("b") || later.find("b"));
    EXPECT_TRUE(later.find("a") && later.find("c") && *later.find("c") == bytes);
}

}  // namespace
}  // namespace vuro
