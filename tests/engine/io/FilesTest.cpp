/*
 * Checks file access, the key-value store and the CSV and INI readers in a folder of their own.
 * Files are looked for in the download folder and its subfolders, and paths leading out are
 * refused. The store keeps values in memory and in store.json, so tests switch the writable folder
 * away and back to make it read the file again, as a new run would.
 */
#include "engine/io/Files.h"

#include <sys/wait.h>
#include <unistd.h>

#include "engine/io/KMIniConfig.h"
#include "engine/io/Store.h"
#include "engine/io/ZCsv.h"
#include "support/Sandbox.h"

namespace vuro {
namespace {

using namespace std::string_literals;
using FilesTest = Sandbox;
using StoreTest = Sandbox;

TEST_F(FilesTest, SearchesTheDownloadFolderInOrder) {
    const std::string download = Files::createDownloadDir();
    // Each folder written later comes earlier in the search, so its own name is read back at once.
    // With the copy in /res/ gone, the one in /src/ shows again, and the list names the path once
    // although two copies remain.
    for (const std::string below : {"/", "/src/", "/res/"}) {
        ASSERT_TRUE(Files::write(download + below + "a/b.txt", below));
        EXPECT_EQ(Files::read("a/b.txt"), below);
        EXPECT_EQ(Files::read("res/a/b.txt"), below);
    }
    EXPECT_TRUE(Files::removeFile(download + "/res/a/b.txt"));
    EXPECT_EQ(Files::read("a/b.txt"), "/src/");
    EXPECT_THAT(Files::list("a"), testing::ElementsAre("a/b.txt"));
}

TEST_F(FilesTest, NothingReachesOutOfItsFolder) {
    put("secret", "x");
    // With this folder in place "a/../../secret" would lead to a real file, so the refusal has to
    // come from the path check.
    Files::createFolder(Files::createDownloadDir() + "/a");
    for (const std::string& path : {"../secret"s, "a/../../secret"s, "..\\secret"s, "a\0b"s, ""s}) {
        EXPECT_FALSE(Files::isResourcePath(path)) << path;
        EXPECT_FALSE(Files::read(path)) << path;
    }
    EXPECT_FALSE(Files::removeFolder(folder));
    EXPECT_FALSE(Files::removeFolder(Files::createDownloadDir() + "/.."));
    EXPECT_TRUE(Files::removeFolder(Files::createDownloadDir()));
    EXPECT_TRUE(Files::exists(folder + "/secret"));
}

TEST_F(FilesTest, AFailedWriteKeepsTheOldFile) {
    const std::string path = put("kept", "old");
    EXPECT_TRUE(Files::append(path, "er"));
    // A folder takes the name under which the new content is drafted, so the draft cannot be
    // written and the old file is never touched.
    Files::createFolder(path + ".new" + std::to_string(getpid()));
    EXPECT_FALSE(Files::write(path, "new"));
    EXPECT_EQ(Files::read(path), "older");
}

TEST_F(StoreTest, KeepsAnyBytesAcrossRuns) {
    const std::string odd = "\"\0\xFF%41\n汉"s;
    Store::setString(odd, odd);
    Store::setString("1", "one");
    Store::setString("gone", "x");
    Store::setString("gone", "");
    // Numbers and texts are kept apart, so this does not replace the text stored under "1".
    Store::setInt("1", INT64_MAX);

    // Another folder has its own store. Going back loads the first from its file, which proves
    // that the odd bytes survived being written.
    Files::setWritableFolder(folder + "/other");
    EXPECT_EQ(Store::getString("1"), "");
    Files::setWritableFolder(folder);
    EXPECT_EQ(Store::getString(odd), odd);
    EXPECT_EQ(Store::getString("1"), "one");
    EXPECT_EQ(Store::getString("gone"), "");
    EXPECT_EQ(Store::getInt("1"), INT64_MAX);
    EXPECT_EQ(Store::getInt("missing"), 0);
}

TEST_F(StoreTest, ClientsAtOnceKeepWhatTheOtherWrote) {
    constexpr int kWrites = 50;
    Store::setString("first", "1");
    std::vector<pid_t> clients;
    for (const std::string name : {"a", "b"}) {
        clients.push_back(fork());
        // The parent goes on to start the next client. A child does its writes and leaves by
        // _exit, which skips the parent's test cleanup and buffered output.
        if (clients.back() != 0) continue;
        for (int i = 0; i < kWrites; ++i) {
            Store::setInt(name + std::to_string(i), 1);
            // The change starts from the newest stored text. Reading and writing in two calls
            // could lose a letter that the other client added in between.
            Store::changeString("both", [&](const std::string& newest) { return newest + name; });
        }
        _exit(0);
    }
    for (const pid_t client : clients) waitpid(client, nullptr, 0);

    int kept = 0;
    for (int i = 0; i < kWrites; ++i)
        kept += Store::getInt("a" + std::to_string(i)) + Store::getInt("b" + std::to_string(i));
    EXPECT_EQ(kept, 2 * kWrites);
    EXPECT_EQ(Store::getString("both").size(), 2u * kWrites);
    EXPECT_EQ(Store::getString("first"), "1");
}

TEST_F(StoreTest, AFailedWriteIsTakenAlongByTheNext) {
    const std::string draft = folder + "/store.json.new" + std::to_string(getpid());
    Files::createFolder(draft);
    // The folder blocks the draft, so the write fails, but the value stays in memory. The next
    // successful write puts it into the file together with "b".
    EXPECT_FALSE(Store::setString("a", "1"));
    EXPECT_EQ(Store::getString("a"), "1");
    rmdir(draft.c_str());
    EXPECT_TRUE(Store::setString("b", "2"));
    Files::setWritableFolder(folder + "/other");
    EXPECT_EQ(Store::getString("a"), "");
    Files::setWritableFolder(folder);
    EXPECT_EQ(Store::getString("a"), "1");
}

TEST_F(StoreTest, ADamagedStoreIsKeptAside) {
    // The text breaks off, so the store starts empty, and the old content is moved aside before it
    // can be overwritten.
    const std::string path = put("store.json", "{\"texts\":{");
    EXPECT_EQ(Store::getString("a"), "");
    EXPECT_TRUE(Store::setString("a", "b"));
    EXPECT_EQ(Files::read(path + ".damaged"), "{\"texts\":{");
}

TEST_F(FilesTest, CsvIsReadCellByCell) {
    EXPECT_FALSE(ZCsv::create("missing.csv"));
    ZCsv csv = ZCsv::create(put("t.csv",
                                "\xEF\xBB\xBF"
                                "1.5,, a ,\"x,\"\"y\",word\r\n\r2,unread\n\"open"))
                   .value();
    EXPECT_EQ(csv.ReadValue(), 1.5);
    // An empty cell gives the default, and so does "word" below, which is no number. The mark at
    // the start of the file must not spoil the 1.5 before it.
    EXPECT_EQ(csv.ReadValue(9), 9);
    EXPECT_EQ(csv.ReadTrimString(), "a");
    EXPECT_EQ(csv.ReadString(), "x,\"y");
    EXPECT_EQ(csv.ReadValue(8), 8);
    EXPECT_EQ(csv.ReadValue(7), 7);  // never runs on into the next line
    std::vector<std::string> firstCells;
    // A lone \r ends a line, which gives the empty one. ReadLine skips the unread cell, and a
    // quote left open runs to the end of the file.
    for (csv.ReadLine(); csv.CanRead(); csv.ReadLine()) firstCells.push_back(csv.ReadString());
    EXPECT_THAT(firstCells, testing::ElementsAre("", "2", "open"));
    EXPECT_EQ(csv.ReadString(), "");
}

TEST_F(FilesTest, IniGivesDefaultsForWhatIsMissing) {
    EXPECT_FALSE(KMIniConfig::create("missing.map"));
    // A line is split at its first "=" and trimmed, so bg is "a=b". A key that is present but
    // empty beats the default, while text that is no number does not. A section does not borrow
    // from another.
    const auto ini = KMIniConfig::createFromString("[ext]\r\n bg = a=b \n;x=1\n..##..\nn=-4\nempty=\n[light]\nn=many");
    EXPECT_EQ(ini.GetString("ext", "bg"), "a=b");
    EXPECT_EQ(ini.GetString("ext", "empty", "default"), "");
    EXPECT_EQ(ini.GetString("light", "bg", "default"), "default");
    EXPECT_EQ(ini.GetInt("ext", "n"), -4);
    EXPECT_EQ(ini.GetInt("ext", ";x", 5), 5);
    EXPECT_EQ(ini.GetInt("light", "n", 6), 6);
}

}  // namespace
}  // namespace vuro
