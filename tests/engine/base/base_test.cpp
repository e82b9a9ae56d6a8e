// The smaller helpers: random numbers, easing, files, digests, compression and the log.
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/sysmacros.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <set>
#include <thread>

#include "engine/base/compress.h"
#include "engine/base/digest.h"
#include "engine/base/easing.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/base/random.h"

namespace {

using testing::ElementsAre;

TEST(Random, DependsOnlyOnTheSeed) {
  Random random(1042);
  // Replays and opponents' names rely on these very numbers.
  EXPECT_THAT((std::array{random.Range(0, 1000), random.Range(0, 1000), random.Range(0, 1000)}),
              ElementsAre(361, 767, 444));
  GameRandom().Seed(5);
  const float first = GameRandom().Value();
  GameRandom().Seed(5);
  EXPECT_EQ(GameRandom().Value(), first);
}

TEST(Random, RangesIncludeWhatTheyPromise) {
  Random random(1);
  std::set<int> seen;
  for (int i = 0; i < 1000; ++i) {
    // Whole numbers leave out the upper end: Range(-1, 2) gives -1, 0 and 1. Fractions may reach
    // both ends.
    seen.insert(random.Range(-1, 2));
    const float value = random.Range(0.1f, 0.3f);
    ASSERT_TRUE(value >= 0.1f && value <= 0.3f);
  }
  EXPECT_THAT(seen, ElementsAre(-1, 0, 1));
  EXPECT_EQ(random.Range(3, 3), 3);
  // The distance between these two is 4294967295, more than an int holds.
  EXPECT_GE(random.Range(INT32_MIN, INT32_MAX), INT32_MIN);
  std::vector<int> list{1, 2, 3, 4, 5};
  random.Shuffle(list);
  EXPECT_THAT(list, testing::UnorderedElementsAre(1, 2, 3, 4, 5));
}

TEST(Easing, CurvesMeetTheirEndsAndMiddles) {
  using Curve = float (*)(float);
  const std::pair<Curve, Curve> ends[] = {{Easing::SineIn, Easing::SineOut},
                                          {Easing::CubicIn, Easing::CubicOut},
                                          {Easing::ExpoIn, Easing::ExpoOut},
                                          {Easing::BounceIn, Easing::BounceOut},
                                          {Easing::ElasticIn, Easing::ElasticOut}};
  for (const auto& [in, out] : ends) {
    EXPECT_NEAR(in(0), 0, 0.001f);
    EXPECT_NEAR(in(1), 1, 0.001f);
    EXPECT_NEAR(out(0), 0, 0.001f);
    EXPECT_NEAR(out(1), 1, 0.001f);
    // Each Out curve is its In curve turned about the middle: cubic in(0.3) is 0.027 and out(0.7)
    // is 1 - 0.027.
    EXPECT_NEAR(in(0.3f), 1 - out(0.7f), 0.001f);
  }
  for (const Curve both :
       {Easing::SineInOut, Easing::CubicInOut, Easing::ExpoInOut, Easing::BounceInOut, Easing::ElasticInOut})
    EXPECT_NEAR(both(0.5f), 0.5f, 0.001f);
  EXPECT_GT(Easing::BackOut(0.8f), 1);
  EXPECT_FLOAT_EQ(Easing::BackOut(1), 1);
  // Without overshoot just the cubic curve is left: 4 * 0.25 * 0.25 * 0.25 = 0.0625.
  EXPECT_FLOAT_EQ(Easing::BackInOut(0.25f, 0), 0.0625f);
  EXPECT_FLOAT_EQ(Easing::CubicIn(2), 8);  // not clamped
}

// Gives each test a folder of its own and removes it afterwards. mkdtemp writes the name over the
// Xs, so mName has to be a writable array; its initial value is in place before the constructor's
// body runs.
class File : public testing::Test {
 protected:
  File() { mFolder = mkdtemp(mName); }
  ~File() override { std::filesystem::remove_all(mFolder); }

  char mName[32] = "/tmp/vexa-file-XXXXXX";
  std::string mFolder;
};

TEST_F(File, WritesWholeFilesOrLeavesTheOldOnes) {
  const std::string path = mFolder + "/a/b/profile";
  ASSERT_TRUE(WriteFile(path, "one"));
  // Holds a zero byte, so the length has to be given; as a C string it would end after "tw".
  ASSERT_TRUE(WriteFile(path, std::string("tw\0o", 4)));
  EXPECT_EQ(ReadFile(path), std::string("tw\0o", 4));

  // A folder in the file's place: the rename fails, and nothing is left behind.
  ASSERT_TRUE(MakeFolder(mFolder + "/c/full/x"));
  const FileResult result = WriteFile(mFolder + "/c/full", "new");
  EXPECT_FALSE(result);
  EXPECT_THAT(result.Error(), testing::StartsWith("Can't write " + mFolder));
  // Folders are not listed, just the files in them; a leftover of the failed write beside "full"
  // would show up here.
  EXPECT_THAT(ListFiles(mFolder, true), ElementsAre("a/b/profile"));
  EXPECT_THAT(ListFiles(mFolder + "/a/b"), ElementsAre("profile"));
  EXPECT_THAT(ListFiles(mFolder + "/missing"), ElementsAre());

  EXPECT_FALSE(WriteFile("/proc/nowhere/x", "new"));
  EXPECT_FALSE(ReadFile(mFolder));
  EXPECT_FALSE(ReadFile(mFolder + "/missing"));
  // Opening a pipe for reading can block until there is a writer, so ReadFile has to turn it down
  // rather than wait.
  ASSERT_EQ(mkfifo((mFolder + "/pipe").c_str(), 0600), 0);
  EXPECT_FALSE(ReadFile(mFolder + "/pipe")) << "nobody may ever write to it";
  const std::string device = mFolder + "/device";
  if (mknod(device.c_str(), S_IFCHR | 0600, makedev(1, 3)) == 0) {  // only root may
    std::filesystem::create_symlink(device, mFolder + "/link");
    // A write that replaces its target by a rename would put a plain file where the device or its
    // link was.
    EXPECT_FALSE(WriteFile(mFolder + "/link", "new"));
    EXPECT_FALSE(MoveFile(device, mFolder + "/moved"));
    EXPECT_TRUE(std::filesystem::is_character_file(device));
  }
  EXPECT_TRUE(DeleteFile(path));
  EXPECT_FALSE(DeleteFile(path));
}

TEST_F(File, OnlyTheGamesOwnAreDeleted) {
  const std::vector<std::string> kept{".mail.12.345", "notes.vexa-unfinished.txt", "sub/.x.1.2",
                                      "sub/7_fb.png"};
  for (const std::string& name : kept) WriteFile(mFolder + "/" + name, "the player's");
  for (const char* name : {"7_fb.png", "8_fb.png"}) WriteFile(mFolder + "/" + name, "");
  const pid_t writer = fork();
  if (writer == 0) {
    const rlimit sizes{1000, 1000};
    // The write of 2000 bytes passes the limit of 1000, and the signal for that ends the child
    // before it can finish or clean up.
    setrlimit(RLIMIT_FSIZE, &sizes);  // it is killed in the middle
    WriteFile(mFolder + "/sub/half", std::string(2000, 'x'));
    // Ends the child without the rest of the test, which would delete the parent's folder.
    _exit(0);
  }
  waitpid(writer, nullptr, 0);
  // Four kept, two _fb.png and the unfinished file of the killed child make seven.
  EXPECT_EQ(ListFiles(mFolder, true).size(), kept.size() + 3);
  DeleteUnfinishedWrites(mFolder);
  // The patterns apply to the folder itself and not to those below: sub/7_fb.png stays.
  DeleteFiles(mFolder, {"*.jpg", "*_fb.png"});
  EXPECT_EQ(ListFiles(mFolder, true), kept);
}

TEST(Digest, KnownValues) {
  EXPECT_EQ(ToHex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
  EXPECT_EQ(ToHex(Md5("")), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(ToHex(HmacSha1("key", "The quick brown fox jumps over the lazy dog")),
            "de7c9b85b8b78aa6bc8a7a36f70a90701c9db4d9");
  Digest digest(DigestKind::Sha1);
  digest.Add("a");
  digest.Add("bc");
  EXPECT_EQ(digest.Finish(), Sha1("abc"));
  for (const std::string text : {"", "a", "ab", "abc", "\xff\xfe\xfd\xfc"})
    EXPECT_EQ(FromBase64(ToBase64(text)), text);
  EXPECT_EQ(ToBase64("ab"), "YWI=");
  // In turn: padding missing, in the middle, too much of it, a space and a line break. Nothing is
  // skipped or mended.
  for (const char* bad : {"YWI", "YW=I", "Y===", "YW I", "YWI\n"}) EXPECT_FALSE(FromBase64(bad)) << bad;
}

TEST(Compress, GivesBackTheTextOrNothing) {
  const std::string text(300000, 'x');
  std::string packed = Compress(text);
  EXPECT_LT(packed.size(), 1000u);
  EXPECT_EQ(Decompress(packed), text);
  EXPECT_EQ(Decompress(Compress("")), "");
  // The limit is on the unpacked size: 300000 is more than 100000, so nothing comes back instead
  // of a part.
  EXPECT_FALSE(Decompress(packed, 100000));
  EXPECT_FALSE(Decompress(std::string_view(packed).substr(0, packed.size() - 1)));
  EXPECT_FALSE(Decompress(""));
  packed[packed.size() / 2] ^= 1;
  EXPECT_FALSE(Decompress(packed));
}

TEST(Log, IsReadByTestsAndWritesOnceWhatIsMeantOnce) {
  LogCapture log;
  LogInfo("{plain}");
  LogWarning("{0} of {1}", 1, 2);
  // {1} has no value; that must end in a line, not in an exception.
  LogError("{0} {1}", "a value is missing");
  std::thread([] { LogErrorOnce("no picture {0}", "x"); }).join();
  LogErrorOnce("no picture {0}", "x");
  // Three plain calls and one line for the two LogErrorOnce, although these came from different
  // threads.
  ASSERT_EQ(log.Lines().size(), 4u);
  EXPECT_EQ(log.Lines()[0].Text, "{plain}");
  EXPECT_EQ(log.Lines()[1].Text, "1 of 2");
  EXPECT_EQ(log.Lines()[1].Level, LogLevel::Warning);
  EXPECT_TRUE(log.Contains("picture x"));
}

}  // namespace
