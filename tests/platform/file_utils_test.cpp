/*
 * Checks how files are stored, found, copied, listed and dated, and how names and links are
 * judged. The tests write through FileUtils and read back, or put a file straight at a path that
 * FileUtils names, to imitate damaged, shipped or blocking ones. Three places matter: the local
 * storage, the documents and the shipped data. Which of them answers depends on the order of the
 * search and on the Stored options, so writing and reading must use the same ones.
 */
#include "platform/file_utils.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/object/content.h"
#include "platform/default_stub_platform.h"
#include "support/test_game.h"

namespace {

using Texts = std::vector<std::string>;

class Files : public testing::Test {
 protected:
  TestGame mGame;
};

TEST_F(Files, KeepTextsWithTheirChecksums) {
  const std::string text = "first\nsecond";
  for (const bool compressed : {true, false}) {
    // The stub stays active after the loop, so the damaged files further down are read with it
    // too.
    if (!compressed) BasePlatform::SetActivePlatform(std::make_unique<DefaultStubPlatform>());
    for (const FileUtils::Stored how :
         {FileUtils::Stored{.Checksum = true}, {.Checksum = true, .Documents = true}, {}}) {
      ASSERT_TRUE(FileUtils::CompressToLocalStorage("pp/ann", text, how));
      EXPECT_EQ(FileUtils::DecompressFromLocalStorage("pp/ann", how), text);
      ASSERT_TRUE(FileUtils::WriteLocalStorage("plain", text, how));
      EXPECT_EQ(FileUtils::ReadLocalStorage("plain", how), text);
    }
  }
  const std::string path = FileUtils::GetLocalStorageFilePath("plain");
  // One character more than was signed is enough to make the checksum wrong, and the read then
  // gives nothing instead of the doubtful text.
  WriteFile(path, FileUtils::ApplyChecksum(text) + "!");
  EXPECT_FALSE(FileUtils::ReadLocalStorage("plain", {.Checksum = true}));
  WriteFile(path, "one line");
  EXPECT_FALSE(FileUtils::ReadLocalStorage("plain", {.Checksum = true}));
  EXPECT_FALSE(FileUtils::DecompressFromLocalStorage("missing", {.Checksum = true}));
}

TEST_F(Files, SayWhenNothingWasWrittenAndKeepWhatWasThere) {
  ASSERT_TRUE(FileUtils::CompressToLocalStorage("ann", "old"));
  // A plain file holds the name that the directory would need, so "folder/ann" can't be created
  // and both ways of writing have to report it.
  WriteFile(FileUtils::GetLocalStorageFilePath("folder"), "a file in the folder's place");
  LogCapture log;
  EXPECT_FALSE(FileUtils::CompressToLocalStorage("folder/ann", "new"));
  EXPECT_FALSE(FileUtils::WriteLocalStorage("folder/ann", "new"));
  EXPECT_EQ(FileUtils::DecompressFromLocalStorage("ann"), "old");
}

TEST_F(Files, AreLookedForInTheirOrder) {
  // Moves the shipped data into the test's own folder, where the test may write.
  Content::SetFolder(DataFolder() + "/shipped");
  WriteFile(FileUtils::AppDataRootPath("name"), "shipped");
  EXPECT_EQ(FileUtils::ReadLocalStorage("name"), "shipped");
  WriteFile(FileUtils::GetLocalStorageFilePath("name"), "local");
  EXPECT_EQ(FileUtils::ReadLocalStorage("name"), "local");
  WriteFile(FileUtils::GetDocumentsFilePath("name"), "document");
  // The document is there now, but a plain read still prefers the local file. Only the Documents
  // option puts the document first.
  EXPECT_EQ(FileUtils::ReadLocalStorage("name"), "local");
  EXPECT_EQ(FileUtils::ReadLocalStorage("name", {.Documents = true}), "document");

  WriteFile(FileUtils::GetDocumentsFilePath("only"), "document");
  EXPECT_FALSE(FileUtils::ReadLocalStorage("only"));
  // Existence is looked up more widely than a plain read: a file that is only in the documents
  // exists, although ReadLocalStorage without the option gives nothing. A true answer here doesn't
  // promise a successful read.
  EXPECT_TRUE(FileUtils::LocalStorageFileExists("only"));
}

TEST_F(Files, GrowAreCopiedAndListed) {
  EXPECT_TRUE(FileUtils::AppendFile("logs/a", "one\n"));
  EXPECT_TRUE(FileUtils::AppendFile("logs/a", "two\n"));
  EXPECT_TRUE(FileUtils::CopyLocalStorageFile("logs/a", "logs/b", false));
  EXPECT_EQ(FileUtils::ReadLocalStorage("logs/b"), "one\ntwo\n");
  EXPECT_TRUE(FileUtils::AppendFile("logs/a", "three\n"));
  // The last argument allows replacing. Without it an existing target makes the copy fail, and a
  // missing source fails even with it; in both cases the target keeps its two lines.
  EXPECT_FALSE(FileUtils::CopyLocalStorageFile("logs/a", "logs/b", false));
  EXPECT_FALSE(FileUtils::CopyLocalStorageFile("logs/missing", "logs/b", true));
  EXPECT_EQ(FileUtils::ReadLocalStorage("logs/b"), "one\ntwo\n");
  EXPECT_TRUE(FileUtils::CopyLocalStorageFile("logs/a", "logs/b", true));
  EXPECT_EQ(FileUtils::ReadLocalStorage("logs/b"), "one\ntwo\nthree\n");
  // "logs" is a directory by now, which can't be opened for appending.
  EXPECT_FALSE(FileUtils::AppendFile("logs", "a folder"));

  EXPECT_EQ(FileUtils::LocalStorageDirectoryEntries("logs"), (Texts{"a", "b"}));
  EXPECT_EQ(FileUtils::LocalStorageDirectoryEntries("missing"), Texts());
}

TEST_F(Files, KnowWhenTheyWereWritten) {
  Content::SetFolder(DataFolder() + "/shipped");
  const auto write = [](const std::string& path, int unixSeconds) {
    WriteFile(path, "x");
    const std::chrono::sys_seconds time{std::chrono::seconds(unixSeconds)};
    std::filesystem::last_write_time(path, std::chrono::file_clock::from_sys(time));
  };
  // The device's zone is an hour ahead of UTC, so each expected time is 3600 seconds more than the
  // one written: 1000 becomes 4600, and 0 becomes 3600.
  DeviceClock::Set(DateTime(2026, 1, 1), TimeSpan::FromHours(1));
  // A missing file counts as written at the latest possible time, not the earliest, which matters
  // to whoever compares ages.
  EXPECT_EQ(FileUtils::LocalStorageFileTimestamp("name"), DateTime::Max());
  write(FileUtils::AppDataRootPath("name"), 1000);
  EXPECT_EQ(FileUtils::LocalStorageFileTimestamp("name"), DateTime::FromUnixSeconds(4600));
  write(FileUtils::GetLocalStorageFilePath("name"), 0);
  // The local file is the older one and still gives the time: the order of the search decides, not
  // the date.
  EXPECT_EQ(FileUtils::LocalStorageFileTimestamp("name"), DateTime::FromUnixSeconds(3600));
}

TEST(FileNames, LeadToNoOtherFolder) {
  for (const char* name : {"ann", "a..b", ".hidden", "Default_Android"})
    EXPECT_TRUE(FileUtils::IsFileName(name)) << name;
  // The length is given for the last name so that it keeps its zero byte. As a bare literal it
  // would end at "a" and be a good name.
  for (const std::string& name : Texts{"", ".", "..", "../ann", "a/b", "a\\b", {"a\0b", 3}})
    EXPECT_FALSE(FileUtils::IsFileName(name)) << name;
}

TEST(Links, LeadToTheStoresPages) {
  // Only the value of r gets the "_gp"; the same word later in the link stays as it is.
  EXPECT_EQ(FileUtils::FixRedirectURL("x?r=ostrel_update&ostrel_update"),
            "x?r=ostrel_update_gp&ostrel_update");
  EXPECT_EQ(FileUtils::FixRedirectURL("x?r=other"), "x?r=other");
}

}  // namespace
