// Whatever somebody else puts where the game keeps its files, neither his nor the game's is lost.
#include "engine/base/own_file.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/log.h"

namespace fs = std::filesystem;

namespace {

// Gives each test a temporary folder of its own, removed with its content at the end. WriteFile
// and DeleteFile play the somebody else here, as they change files without going through OwnFile.
class OwnFiles : public testing::Test {
 protected:
  OwnFiles() : mFolder(mkdtemp(mName)) {}
  ~OwnFiles() override { fs::remove_all(mFolder); }

  std::string In(const std::string& name) const { return mFolder + "/" + name; }
  // What the folder holds, as "name: content".
  std::vector<std::string> All() const {
    std::vector<std::string> files;
    for (const std::string& name : ListFiles(mFolder, true))
      files.push_back(name + ": " + ReadFile(In(name)).value_or("?"));
    return files;
  }

  // mkdtemp writes the real name over the X's, so this must be a writable array and stay declared
  // before mFolder, whose initialiser uses it.
  char mName[32] = "/tmp/vexa-own-XXXXXX";
  std::string mFolder;
  LogCapture mLog;  // says where everything is
};

TEST_F(OwnFiles, KeepWhatCameWhileTheGameRan) {
  WriteFile(In("career"), "of yesterday");
  // Reading makes this content known, so the next Write replaces it without setting it aside: "of
  // yesterday" is in no file at the end.
  EXPECT_EQ(OwnFile::Read(In("career")), "of yesterday");
  EXPECT_TRUE(OwnFile::Write(In("career"), "1"));
  EXPECT_TRUE(OwnFile::Write(In("career"), "2"));
  for (const char* backup : {"backup", "synchronised"}) {
    WriteFile(In("career"), backup);
    // The file no longer holds what was last written, so it is set aside before "3" goes in. In
    // the second round the plain name is taken and the copy gets "-2".
    EXPECT_TRUE(OwnFile::Write(In("career"), "3"));
    EXPECT_EQ(OwnFile::LastKnown(In("career")), "3");
  }
  EXPECT_THAT(All(), testing::ElementsAre("career: 3", "career.came-while-playing: backup",
                                          "career.came-while-playing-2: synchronised"));

  // Also where there was none, and when the game's own was deleted.
  EXPECT_FALSE(OwnFile::Read(In("new")));
  WriteFile(In("new"), "backup");
  EXPECT_TRUE(OwnFile::Write(In("new"), "1"));
  DeleteFile(In("new"));
  EXPECT_TRUE(OwnFile::Write(In("new"), "2"));
  EXPECT_THAT(All(), testing::IsSupersetOf({"new: 2", "new.came-while-playing: backup"}));
}

TEST_F(OwnFiles, KeepOneThatNoMemoryHolds) {
  WriteFile(In("career"), "");
  // One tebibyte, which a file system with sparse files stores without using that room. An int
  // shifted by 40 would overflow.
  fs::resize_file(In("career"), uintmax_t{1} << 40);
  EXPECT_FALSE(OwnFile::Read(In("career")));
  EXPECT_EQ(OwnFile::KeepDamaged(In("career")), In("career.damaged"));
}

TEST_F(OwnFiles, KeepEveryDamagedOne) {
  for (const char* damage : {"zeros", "half"}) {
    WriteFile(In("career"), damage);
    EXPECT_EQ(OwnFile::Read(In("career")), damage);
    EXPECT_THAT(OwnFile::KeepDamaged(In("career")), testing::StartsWith(In("career.damaged")));
    EXPECT_FALSE(OwnFile::LastKnown(In("career")));
    // The call before took the file away, so nothing is left to keep and the name is empty.
    EXPECT_EQ(OwnFile::KeepDamaged(In("career")), "");
  }
  EXPECT_THAT(All(), testing::ElementsAre("career.damaged: zeros", "career.damaged-2: half"));
}

TEST_F(OwnFiles, TakeTheirPlaceFromAFolder) {
  fs::create_directories(In("career/photos"));
  fs::create_directories(In("home"));
  fs::create_symlink("home", In("settings"));
  for (const char* name : {"career", "settings"}) EXPECT_TRUE(OwnFile::Write(In(name), "1"));
  EXPECT_TRUE(FolderExists(In("career.folder/photos")));
  EXPECT_TRUE(FolderExists(In("home"))) << "it is his, wherever a link leads";
  EXPECT_THAT(All(), testing::ElementsAre("career: 1", "settings: 1"));
}

TEST_F(OwnFiles, StayLinks) {
  for (const char* folder : {"documents", "cloud"}) fs::create_directories(In(folder));
  const std::string career = In("documents/career");
  // The way goes from documents/career over cloud/link to elsewhere/career. Not even the last
  // folder exists yet, so the first Write has to make it.
  fs::create_symlink("../cloud/link", career);
  fs::create_symlink(In("elsewhere/career"), In("cloud/link"));  // where there is nothing yet
  EXPECT_FALSE(OwnFile::Read(career));
  EXPECT_TRUE(OwnFile::Write(career, "1"));
  WriteFile(In("elsewhere/career"), "synchronised");
  EXPECT_TRUE(OwnFile::Write(career, "2"));
  // What is kept lies beside the file at the end of the links, not beside the first link.
  EXPECT_EQ(OwnFile::KeepDamaged(career), In("elsewhere/career.damaged"));
  EXPECT_TRUE(OwnFile::Write(career, "3"));
  WriteFile(In("elsewhere/.career.4711.3.vexa-unfinished"), "by a killed game");
  // Only the folder of the link is named, yet the leftover beside its target is missing from the
  // list below.
  DeleteUnfinishedWrites(In("documents"));
  EXPECT_TRUE(fs::is_symlink(career) && fs::is_symlink(In("cloud/link")));
  // Reading follows links, so one content shows under three names.
  EXPECT_THAT(All(), testing::ElementsAre("cloud/link: 3", "documents/career: 3", "elsewhere/career: 3",
                                          "elsewhere/career.came-while-playing: synchronised",
                                          "elsewhere/career.damaged: 2"));
}

}  // namespace
