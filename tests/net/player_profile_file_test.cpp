// That nobody loses what he has played, whatever happens to the game or to its files.
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/base/background.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/draw/pictures/texture.h"
#include "handover/plates.h"
#include "net/player_profile_file.h"
#include "profile/player_profile.h"

namespace {

class ProfileFile : public testing::Test {
 protected:
  ProfileFile() {
    SetDataFolder(mkdtemp(mName));
    DoBackgroundWorkAtOnce(true);
  }
  ~ProfileFile() override { std::filesystem::remove_all(DataFolder()); }

  static void Save(int cash) {
    PlayerProfile player("ann7");
    player.CashEarned = cash;
    player.Save();
  }
  // The cash of the profile that the game would find; -1 when it finds none.
  static int Load(const char* name = "ann7") {
    PlayerProfile player(name);
    return player.Load() ? player.CashEarned : -1;
  }
  static std::string File(const char* folder = "documents") {
    return DataFolder() + "/" + folder + "/pp/ann7";
  }

  char mName[64] = "/dev/shm/vexa-profile-XXXXXX";  // what a killed process has written is there on any disk
};

TEST_F(ProfileFile, LeavesTheOneBeforeIt) {
  EXPECT_EQ(Load(), -1);
  Save(1);
  Save(2);
  EXPECT_EQ(Load(), 2);

  // A file that was damaged is kept, and the one before it counts.
  std::string bytes = *ReadFile(File());
  bytes[bytes.size() / 2] ^= 1;
  WriteFile(File(), bytes);
  EXPECT_EQ(Load(), 1);
  EXPECT_EQ(ReadFile(File() + ".damaged"), bytes);
  Save(3);
  EXPECT_EQ(Load(), 3);

  // So is one that is whole and makes no sense, or is somebody else's.
  PlayerProfileFile::WriteFile("ann7", [] { return "[]"; });
  EXPECT_EQ(Load(), 3);
  PlayerProfile other("bob8");
  other.Save();
  WriteFile(File(), *PlayerProfileFile::ReadBinaryFile("bob8"));
  EXPECT_EQ(Load(), 3);
  EXPECT_EQ(Load("bob8"), 0);

  std::filesystem::remove(File());
  std::filesystem::remove(File("cache"));
  EXPECT_EQ(Load(), -1);
}

// A new career begins, and nothing is written over what may still be mended.
TEST_F(ProfileFile, IsNotMadeAnewWhereTheDiskOfItsLinkIsMissing) {
  const std::string disk = DataFolder() + "/disk", away = DataFolder() + "/away";
  MakeFolder(DataFolder() + "/documents/pp");
  std::filesystem::create_symlink(disk + "/career", File());
  EXPECT_EQ(PlayerProfileFile::LinkToMissing("ann7"), "") << "a new player may begin there";
  Save(1);
  Save(2);
  EXPECT_TRUE(FileExists(disk + "/career"));

  std::filesystem::rename(disk, away);
  EXPECT_EQ(PlayerProfileFile::LinkToMissing("ann7"), File());
  Save(3);
  EXPECT_TRUE(PlayerProfileFile::HasLastWriteFailed());
  WriteFile(File("cache"), "damaged");
  EXPECT_EQ(Load(), -1);
  EXPECT_EQ(PlayerProfileFile::LinkToMissing("ann7"), File()) << "nor may one begin at the next start";
  EXPECT_FALSE(FolderExists(disk));

  std::filesystem::rename(away, disk);
  EXPECT_EQ(PlayerProfileFile::LinkToMissing("ann7"), "");
  EXPECT_EQ(Load(), 2);
}

// No disk that is connected could put that right.
TEST_F(ProfileFile, TakesItsPlaceFromALinkThatCanLeadToNoFile) {
  const std::string photos = DataFolder() + "/photos", career = DataFolder() + "/documents/pp/";
  MakeFolder(photos);
  std::filesystem::create_directories(career);
  std::filesystem::create_symlink("third", career + "second");
  std::filesystem::create_symlink("ann7", career + "third");
  for (const char* to : {photos.c_str(), "ann7", "second"}) {
    SCOPED_TRACE(to);
    Save(1);
    Save(2);
    std::filesystem::remove(File());
    std::filesystem::create_symlink(to, File());

    EXPECT_EQ(PlayerProfileFile::LinkToMissing("ann7"), "");
    EXPECT_EQ(Load(), 1);
    EXPECT_FALSE(std::filesystem::is_symlink(File()));
    EXPECT_TRUE(std::filesystem::remove(File() + ".damaged"));
    Save(3);
    EXPECT_EQ(Load(), 3);
    EXPECT_TRUE(ListFiles(photos, true).empty() && FolderExists(photos));
  }
}

// It leads to a disk that is there, and the backup takes the place of what was damaged on it.
TEST_F(ProfileFile, IsStoredAgainWhenItWasDamagedBehindALink) {
  const std::string disk = DataFolder() + "/disk";
  for (const char* link : {"/documents/pp/ann7", "/documents/pp", "/documents"}) {
    SCOPED_TRACE(link);
    Save(1);
    Save(2);
    MakeFolder(disk);
    std::filesystem::rename(DataFolder() + link, disk + "/his");
    std::filesystem::create_symlink(disk + "/his", DataFolder() + link);
    WriteFile(File(), "damaged");

    EXPECT_EQ(Load(), 1);
    EXPECT_EQ(PlayerProfileFile::LinkToMissing("ann7"), "") << "he may start again before anything is saved";
    Save(3);
    EXPECT_EQ(Load(), 3);
    EXPECT_EQ(ListFiles(disk, true).size(), 2u) << "the career, and what was damaged";

    // The game is killed before the backup lies there.
    WriteFile(File(), "damaged again");
    PlayerProfileFile::KeepDamaged("ann7", PlayerProfileFile::Copy::Newest);
    EXPECT_EQ(PlayerProfileFile::LinkToMissing("ann7"), "") << "its disk is there";
    EXPECT_EQ(Load(), 1);
    Save(4);
    EXPECT_EQ(Load(), 4);

    std::filesystem::remove_all(disk);
    EXPECT_EQ(Load(), 1);
    EXPECT_EQ(PlayerProfileFile::LinkToMissing("ann7"), DataFolder() + link);
    EXPECT_FALSE(FolderExists(disk)) << "nothing may be written where a disk is missing";
    std::filesystem::remove(DataFolder() + link);
  }
}

// The newest is damaged while the backup can't be reached, so a new career begins. Then the backup is back.
TEST_F(ProfileFile, TakesTheBackupsPlaceOnlyInTheSameCareer) {
  const auto startAgain = [&] {  // what this run knows of its files goes by where they lie
    const std::string moved = DataFolder() + "+";
    std::filesystem::rename(DataFolder(), moved);
    SetDataFolder(moved);
    return Load();
  };
  const auto saveOn = [](int cash) {
    PlayerProfile player("ann7");
    ASSERT_TRUE(player.Load());
    player.CashEarned = cash;
    player.Save();
  };
  DeviceClock::Set({2026, 1, 1});
  Save(1);
  saveOn(2);
  EXPECT_EQ(startAgain(), 2);
  std::filesystem::rename(DataFolder() + "/cache", DataFolder() + "/away");
  WriteFile(DataFolder() + "/cache", "nothing can be written below this");
  saveOn(3);
  std::filesystem::rename(DataFolder() + "/cache", DataFolder() + "/note");
  std::filesystem::rename(DataFolder() + "/away", DataFolder() + "/cache");
  saveOn(3);
  EXPECT_THAT(ListFiles(DataFolder() + "/cache/pp"), testing::ElementsAre("ann7"));

  const std::string backup = *ReadFile(File("cache"));
  std::filesystem::remove(File("cache"));
  WriteFile(File(), "damaged");
  EXPECT_EQ(Load(), -1);
  DeviceClock::Set({2026, 1, 2});
  Save(4);
  WriteFile(File("cache"), backup);
  EXPECT_EQ(startAgain(), 4);
  saveOn(5);
  saveOn(6);
  EXPECT_TRUE(ReadFile(File("cache") + ".came-while-playing") == backup);
  EXPECT_EQ(Load(), 6);
  DeviceClock::Release();
}

TEST_F(ProfileFile, StaysWhenBothCopiesAreDamaged) {
  for (const char* damage : {"once", "and again"}) {
    Save(1);
    Save(2);
    for (const std::string& copy : {File(), File("cache")}) WriteFile(copy, damage);
    PlayerProfile player("ann7");
    EXPECT_FALSE(player.Load());
    EXPECT_EQ(ReadFile(player.DamagedFile()), damage);
  }
  Save(3);
  Save(4);
  EXPECT_EQ(Load(), 4);
  for (const std::string& copy : {File(), File("cache")}) {
    EXPECT_EQ(ReadFile(copy + ".damaged"), "once");
    EXPECT_EQ(ReadFile(copy + ".damaged-2"), "and again");
  }
}

// A process that does nothing but save is killed at any moment: the next run finds the last profile that was
// written whole, or the one that was just being written.
TEST_F(ProfileFile, SurvivesAKillAtAnyMoment) {
  constexpr int kKills = 300;
  Random random(7);
  const double start = SecondsSinceStart();
  Save(1);
  Save(2);
  const auto twoSaves = static_cast<float>(SecondsSinceStart() - start);
  int last = 2;
  for (int kill = 0; kill < kKills; kill++) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = fork();
    if (child == 0) {
      for (int cash = last + 1;; cash++) {
        Save(cash);
        if (write(pipe[1], &cash, sizeof cash) < 0) _exit(1);
      }
    }
    close(pipe[1]);
    // However busy the machine is: every other one gets to save at least once.
    if (kill % 2 == 0) ASSERT_EQ(read(pipe[0], &last, sizeof last), ssize_t{sizeof last});
    usleep(static_cast<useconds_t>(random.Range(0.0f, 2 * twoSaves) * 1e6f));
    ::kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    for (int cash; read(pipe[0], &cash, sizeof cash) == sizeof cash;) last = cash;
    close(pipe[0]);
    const int found = Load();
    ASSERT_GE(found, last);
    ASSERT_LE(found, last + 1);
    last = found;
  }
  EXPECT_GT(last, kKills / 4);
  EXPECT_FALSE(FileExists(File() + ".damaged"));
}

// Whoever writes it might be the last to hold a picture, and would free it on the wrong thread.
TEST_F(ProfileFile, IsWrittenWithoutThePicturesOfThePlates) {
  const Asset<Texture> picture = std::make_shared<Texture>(Image(8, 4));
  Ask::PictureOfPlate.AnswerWith([&](const NumberPlateLook&) { return picture; });
  PlayerProfile player("ann7");
  player.CarsOwned.push_back(std::make_shared<CarGarageInstance>("FordGT"));
  player.CarsOwned[0]->NumberPlate.RenderImmediate();

  DoBackgroundWorkAtOnce(false);
  std::atomic<bool> isBusy = true;
  PlayerProfileFile::WriteFile("bob8", [&] {
    while (isBusy) std::this_thread::yield();
    return "{}";
  });
  const long holders = picture.Shared().use_count();
  player.Save();
  EXPECT_EQ(picture.Shared().use_count(), holders);
  isBusy = false;
  PlayerProfileFile::FinishWriting();
}

TEST_F(ProfileFile, TakesOnlyNamesThatStayInTheirFolder) {
  for (const char* name : {"ann7", "temp", "a_b-C9"})
    EXPECT_TRUE(PlayerProfileFile::IsValidUserName(name)) << name;
  for (const char* name : {"", "../ann7", "a/b", "a.b", "a b", "é"})
    EXPECT_FALSE(PlayerProfileFile::IsValidUserName(name)) << name;
}

}  // namespace
