/*
 * Runs the content builder on a small made-up project in a temporary folder and looks at what it
 * makes, what it leaves alone and which mistakes it lists. Two kinds of content stand in for the
 * real ones: greetings, gathered into one list, and letters, which quote that list. A test changes
 * sources, code or output, calls Build, and then compares the returned mistakes, the files under
 * out and GreetingKind::Made. What the builder remembers lies in the output folder, so successive
 * builds in a test depend on each other.
 */
#include "content/builder.h"

#include <gmock/gmock.h>
#include <sys/wait.h>

#include <filesystem>
#include <thread>

#include "engine/base/file.h"
#include "engine/object/content.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Greetings: "greetings/Ann.json" { "to": "Bob", "style": "Loud" }, written with the words of
// styles/Loud.txt. All of them together make one list.
class GreetingKind : public Kind {
 public:
  std::string Name() const override { return "greetings"; }
  Strings Sources() const override { return {"greetings/*.json"}; }
  // Without this file a build lists a mistake, even though nothing else refers to it.
  Strings Needed() const override { return {"greetings/Bob.json"}; }
  // The pattern starts from the folder above content. A change in a matching file, or in certain
  // files it includes, makes everything of this kind again.
  Strings Code() const override { return {"tools/greet*"}; }
  // Runs once for each source that must be made again, and notes its name in Made so that a test
  // can tell.
  void Make(Item& item) override {
    Made.push_back(item.Name());
    // greeting refers into this value, so it must live as long as greeting does.
    const JsonValue json = item.Json();
    const JsonDict& greeting = **json.As<JsonDictPtr>();
    // Names are defined before the style is read, so they are known even when that file is
    // missing. An alias comes beside the file's own name and doesn't replace it.
    item.Define("person", item.Name());
    if (greeting.ContainsKey("alias")) item.Define("person", greeting.GetString("alias"));
    while (greeting.ContainsKey("for ever")) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    // Ann needs Bob, who is made after her, so needs can't be judged here. The line goes along for
    // the mistake that may come of it.
    if (const JsonValue* to = greeting.Find("to")) item.Need("person", *to->As<std::string>(), to->Line());
    // Reading through the item also records the style file as something this greeting depends on.
    const std::string text =
        item.Read("styles/" + greeting.GetString("style") + ".txt") + " from " + item.Name();
    item.Write("greetings/" + item.Name() + ".txt", text);
    // The builder stores this text between builds, so Finish can list a greeting that wasn't made
    // this time.
    item.Keep(text);
  }
  // Runs after the greetings that had to be made, when one of them changed or went, or when the
  // list itself is missing. It gets the paths of all greetings, not just the new ones.
  void Finish(Item& all, const Strings& paths) override {
    Made.push_back("all");
    // _exit runs no destructors and returns to nobody, so the builder can't complete its records,
    // just as if it had been killed.
    if (IsKilled) _exit(0);
    std::string list;
    for (const std::string& path : paths) list += all.Kept(path) + "\n";
    all.Write("greetings.txt", list);
  }
  // A mistake found here doesn't stop the file from being made. The line is always 3, so a test
  // that looks at it must put the word there.
  void Check(Item& item) override {
    if (item.Text().find("rude") != std::string::npos) item.Mistake(3, "be polite");
  }

  // Static, because the builder works with the objects in Kind::All and the tests look from
  // outside. Build empties it first.
  static inline Strings Made;
  static inline bool IsKilled = false;  // once each greeting is made
};

// Letters that quote the list of greetings.
class LetterKind : public Kind {
 public:
  std::string Name() const override { return "letters"; }
  Strings Sources() const override { return {"letters/*.txt"}; }
  Strings Code() const override { return {"tools/greet*"}; }
  bool PacksBuiltFiles() const override { return true; }
  // ReadBuilt takes the list from the output, so a letter must be made after the list and again
  // whenever the list changes.
  void Make(Item& item) override { item.Write(item.Path(), item.Text() + item.ReadBuilt("greetings.txt")); }
  // No Make reads stamp.txt, so a change in it has to be noticed through Finish alone.
  void Finish(Item& all, const Strings& paths) override { all.Write("stamp", all.Read("stamp.txt")); }
};

class BuilderTest : public testing::Test {
 protected:
  BuilderTest() {
    std::filesystem::remove_all(mFolder);
    // The list of kinds is shared by the whole process. Only the kinds put in here may look at the
    // test's content.
    Kind::All().clear();
    Kind::All().push_back(std::make_unique<GreetingKind>());
    Source("styles/Loud.txt", "HELLO");
    Source("styles/Soft.txt", "hello");
    Source("greetings/Ann.json",
           R"({ "to": "Bob", "style": "Loud" } // comments are fine)");  // the longest comes first
    Source("greetings/Bob.json", R"({ "to": "Ann", "style": "Soft" })");
    // The text is no real code. It is there so that the pattern in Code finds a file.
    WriteFile(mFolder + "/tools/greet.cpp", "1");
  }
  ~BuilderTest() override { std::filesystem::remove_all(mFolder); }

  void Source(const std::string& path, std::string_view text) {
    WriteFile(mFolder + "/content/" + path, text);
  }
  std::string Built(const std::string& path) {
    return ReadFile(mFolder + "/out/" + path).value_or("missing");
  }
  Strings Build(Strings only = {}) {
    GreetingKind::Made.clear();
    Strings lines;
    for (const Mistake& mistake : Builder({mFolder + "/content", mFolder + "/out", std::move(only), 1}).Run())
      lines.push_back(mistake.File + ":" + std::to_string(mistake.Line) + ": " + mistake.Text);
    return lines;
  }

  // The process id keeps tests that run at the same time out of each other's folders.
  const std::string mFolder = testing::TempDir() + "builder_test_" + std::to_string(getpid());
};

TEST_F(BuilderTest, MakesAgainOnlyWhatHasChanged) {
  EXPECT_THAT(Build(), IsEmpty());
  EXPECT_THAT(GreetingKind::Made, ElementsAre("Ann", "Bob", "all"));
  EXPECT_EQ(Built("greetings.txt"), "HELLO from Ann\nhello from Bob\n");

  // The build's mark must stay the same when nothing was made and differ as soon as something was.
  const std::string build = Built(Content::kBuild);
  EXPECT_THAT(Build(), IsEmpty());
  EXPECT_THAT(GreetingKind::Made, IsEmpty());
  EXPECT_EQ(Built(Content::kBuild), build);

  Source("styles/Loud.txt", "HO");  // a file that only Ann's reads
  EXPECT_THAT(Build(), IsEmpty());
  EXPECT_NE(Built(Content::kBuild), build);
  EXPECT_THAT(GreetingKind::Made, ElementsAre("Ann", "all"));
  EXPECT_EQ(Built("greetings.txt"), "HO from Ann\nhello from Bob\n");

  // Its source is unchanged, so only a look at the output itself shows that Bob's must be made
  // again.
  std::filesystem::remove(mFolder + "/out/greetings/Bob.txt");
  Build();
  EXPECT_THAT(GreetingKind::Made, ElementsAre("Bob", "all"));

  WriteFile(mFolder + "/tools/greet.cpp", "2");  // the maker itself
  Build();
  EXPECT_THAT(GreetingKind::Made, ElementsAre("Ann", "Bob", "all"));

  // Now tools/greet* matches nothing. Without this mistake, changes to the code would go unnoticed
  // from here on.
  std::filesystem::rename(mFolder + "/tools/greet.cpp", mFolder + "/tools/hail.cpp");
  EXPECT_THAT(Build(), ElementsAre("greetings:0: its code is said to be tools/greet*, which is no file"));
}

// Follows includes from greet.cpp to tone.h and on to pitch.h, and also to low.cpp and pitch.cpp,
// whose first include is such a header. choir.cpp includes tone.h too, but after another header,
// so it doesn't count. Of what pitch.cpp includes, scale.h counts, while deep.h, which has a
// source of its own, doesn't.
TEST_F(BuilderTest, MakesAgainWhatItsCodeIncludesAndNoMore) {
  const auto isMadeAgain = [this](const std::string& file) {
    // The added comment changes the file but not its includes. The build then brings everything up
    // to date for the next file asked about.
    WriteFile(mFolder + "/" + file, ReadFile(mFolder + "/" + file).value_or("") + "// changed\n");
    Build();
    return !GreetingKind::Made.empty();
  };
  WriteFile(mFolder + "/tools/greet.cpp", "#include \"voice/tone.h\"\n");
  WriteFile(mFolder + "/tools/voice/tone.h", "#include \"sound/pitch.h\"\n#include \"engine/base/text.h\"\n");
  WriteFile(mFolder + "/tools/voice/low.cpp", "#include \"voice/tone.h\"\n");
  WriteFile(mFolder + "/tools/voice/choir.cpp",
            "#include <map>\n\n#include \"voice/tone.h\"\n");  // a kind, perhaps
  WriteFile(mFolder + "/src/sound/pitch.h", "#pragma once\n");
  WriteFile(mFolder + "/src/sound/pitch.cpp",
            "#include \"sound/pitch.h\"\n#include \"sound/deep.h\"\n#include \"sound/scale.h\"\n");
  WriteFile(mFolder + "/src/sound/deep.cpp", "#include \"sound/deep.h\"\n");
  for (const char* file : {"src/sound/deep.h", "src/sound/scale.h", "src/engine/base/text.h"})
    WriteFile(mFolder + "/" + file, "#pragma once\n");
  Build();
  for (const char* file :
       {"tools/voice/tone.h", "tools/voice/low.cpp", "src/sound/pitch.cpp", "src/sound/scale.h"})
    EXPECT_TRUE(isMadeAgain(file)) << file;
  for (const char* file : {"tools/voice/choir.cpp", "src/sound/deep.h", "src/engine/base/text.h"})
    EXPECT_FALSE(isMadeAgain(file)) << file;
}

TEST_F(BuilderTest, WhatIsPackedFollowsAllThatItWasReadFrom) {
  Kind::All().push_back(std::make_unique<LetterKind>());
  Source("letters/Post.txt", "News: ");
  Source("stamp.txt", "1");
  EXPECT_THAT(Build(), IsEmpty());

  // Post.txt itself stays the same. It must be made again because the list it quotes grows.
  Source("greetings/Cleo.json", R"({ "style": "Soft" })");  // which no letter has read before
  Source("stamp.txt", "2");                                 // and this one only Finish
  EXPECT_THAT(Build(), IsEmpty());
  EXPECT_EQ(Built("letters/Post.txt"), "News: HELLO from Ann\nhello from Bob\nhello from Cleo\n");
  EXPECT_EQ(Built("stamp"), "2");

  std::filesystem::remove(mFolder + "/out/greetings.txt");
  Build();
  EXPECT_THAT(GreetingKind::Made, ElementsAre("all"));
}

TEST_F(BuilderTest, WhatAKilledBuildHasMadeIsNotTakenForOlder) {
  Build();
  Source("styles/Loud.txt", "HO");
  Source("greetings/Cleo.json", R"({ "style": "Soft" })");
  // The child has its own copy of IsKilled and never comes back from Build, so the parent goes on
  // unkilled. It must wait, or it might look before Ann's greeting is written.
  const pid_t builder = fork();
  if (builder == 0) {
    GreetingKind::IsKilled = true;
    Build();
  }
  waitpid(builder, nullptr, 0);
  EXPECT_EQ(Built("greetings/Ann.txt"), "HO from Ann");

  // Ann's sources are now the same as at the last complete build, but her output says HO.
  // Comparing sources with that build's record alone would leave it so, and Cleo's greeting too.
  Source("styles/Loud.txt", "HELLO");  // as before
  std::filesystem::remove(mFolder + "/content/greetings/Cleo.json");
  Build();
  EXPECT_THAT(GreetingKind::Made, ElementsAre("Ann", "all"));
  EXPECT_EQ(Built("greetings/Ann.txt"), "HELLO from Ann");
  EXPECT_EQ(Built("greetings/Cleo.txt"), "missing");
}

TEST_F(BuilderTest, WhatCameFromADeletedFileGoes) {
  Source("greetings/Cleo.json", R"({ "style": "Soft" })");
  Build();
  EXPECT_EQ(Built("greetings/Cleo.txt"), "hello from Cleo");
  std::filesystem::remove(mFolder + "/content/greetings/Cleo.json");
  EXPECT_THAT(Build(), IsEmpty());
  EXPECT_EQ(Built("greetings/Cleo.txt"), "missing");
  EXPECT_EQ(Built("greetings.txt"), "HELLO from Ann\nhello from Bob\n");
}

TEST_F(BuilderTest, AFileThatTheGameNeedsIsMissed) {
  Build();
  const std::string file = mFolder + "/content/greetings/Bob.json";
  std::filesystem::remove(file);
  for (const char* mistake : {"the game needs this file", "this is a folder, where a file belongs"}) {
    EXPECT_THAT(Build(), ElementsAre(std::string("greetings/Bob.json:0: ") + mistake));
    // For the second round a folder takes the name of the missing file. The output of a needed
    // file stays in both cases, unlike that of Cleo's in the test before.
    std::filesystem::create_directory(file);
    EXPECT_EQ(Built("greetings/Bob.txt"), "hello from Bob") << "what was made before stays";
    EXPECT_EQ(Built("greetings.txt"), "HELLO from Ann\nhello from Bob\n");
  }
}

TEST_F(BuilderTest, WhatWasMadeBeforeAFileBrokeStaysUntilItIsMended) {
  Source("greetings/Cleo.json", R"({ "to": "Ann", "style": "Loud" })");
  Build();
  Source("greetings/Ann.json", R"({ "to" "Bob" })");
  Source("styles/Loud.txt", "HO");
  // The second build finds nothing new, yet must name the mistake again. It is the only one: Bob
  // and Cleo need Ann, and the name from her last good build still counts.
  for (int build = 0; build < 2; ++build) {
    EXPECT_THAT(Build(), ElementsAre(testing::StartsWith("greetings/Ann.json:1: ")));
    EXPECT_EQ(Built("greetings/Ann.txt"), "HELLO from Ann");
    EXPECT_EQ(Built("greetings.txt"), "HELLO from Ann\nhello from Bob\nHO from Cleo\n");
  }
  EXPECT_THAT(Build({"greetings/Cleo.json"}), IsEmpty());
  Source("greetings/Ann.json", R"({ "to": "Bob", "style": "Loud" })");
  EXPECT_THAT(Build(), IsEmpty());
  // Ann's greeting catches up with the style that changed while her file was broken.
  EXPECT_EQ(Built("greetings.txt"), "HO from Ann\nhello from Bob\nHO from Cleo\n");
}

TEST_F(BuilderTest, WhoGivesANameUpLeavesItToOthersWhateverElseIsWrong) {
  Source("greetings/Ann.json", R"({ "alias": "Duke", "style": "Loud" })");
  Build();
  Source("greetings/Bob.json", R"({ "alias": "Duke", "style": "Soft" })");
  EXPECT_THAT(Build(),
              ElementsAre("greetings/Bob.json:0: the person \"Duke\" exists already: greetings/Ann.json"));
  // Ann's new file fails for want of its style, but she has already given up Duke, so Bob's
  // mistake must go.
  Source("greetings/Ann.json", R"({ "alias": "Duchess", "style": "Grand" })");
  EXPECT_THAT(Build(), ElementsAre("greetings/Ann.json:0: there is no file styles/Grand.txt"));
}

TEST_F(BuilderTest, AFileThatWouldTakeForEverEndsItWithItsLine) {
  Source("greetings/Ann.json", R"({ "style": "Loud", "for ever": true })");
  const auto build = [&] {
    Builder({mFolder + "/content", mFolder + "/out", {}, 1, std::chrono::seconds(1)}).Run();
  };
  // The builder ends the whole process when its second is over, so this runs in a child process,
  // which may end without ending the test.
  EXPECT_EXIT(build(), testing::ExitedWithCode(1), "/content/greetings/Ann.json: it takes too long to make");
}

TEST_F(BuilderTest, WhatItHasNotMadeStays) {
  const Strings others{"elsewhere/old.txt", "mine.txt", "out/greetings/mine.txt", "out/mine.txt"};
  const auto areThere = [&] {
    return std::ranges::all_of(others,
                               [&](const auto& name) { return ReadFile(mFolder + "/" + name) == "mine"; });
  };
  WriteFile(mFolder + "/out/mine.txt", "mine");
  // A folder with files but no records of the builder might be anybody's, so it refuses before it
  // writes anything.
  EXPECT_THROW(Build(), std::runtime_error);
  EXPECT_THAT(ListFiles(mFolder + "/out", true), ElementsAre("mine.txt"));
  std::filesystem::remove(mFolder + "/out/mine.txt");

  Source("greetings/Eve.json", R"({ "style": "rude" })");  // a mistake, but it is made
  Source("styles/rude.txt", "Oi");
  Build();
  EXPECT_EQ(Built("greetings/Eve.txt"), "Oi from Eve");
  std::filesystem::remove(mFolder + "/content/greetings/Eve.json");
  for (const std::string& name : others) WriteFile(mFolder + "/" + name, "mine");
  std::filesystem::create_directory_symlink(mFolder + "/elsewhere", mFolder + "/out/link");
  std::filesystem::remove(mFolder + "/out/greetings/Bob.txt");
  // Writing through this link would overwrite mine.txt. The builder has to put a file of its own
  // in the link's place.
  std::filesystem::create_symlink(mFolder + "/mine.txt", mFolder + "/out/greetings/Bob.txt");
  Source("greetings/Bob.json", R"({ "style": "Loud" })");
  // The list now names files outside the output folder, one by a path upwards and one through a
  // link. Neither may be deleted on its word.
  WriteFile(mFolder + "/out/.kept/written", "../mine.txt\nlink/old.txt\n");
  Build();
  EXPECT_EQ(Built("greetings/Eve.txt"), "missing");
  EXPECT_EQ(Built("greetings/Bob.txt"), "HELLO from Bob");
  EXPECT_TRUE(areThere());

  // With this record unreadable the builder makes everything again.
  WriteFile(mFolder + "/out/.kept/made.json", "{");
  std::filesystem::remove(mFolder + "/content/greetings/Bob.json");
  Build();
  EXPECT_THAT(GreetingKind::Made, ElementsAre("Ann", "all"));
  EXPECT_EQ(Built("greetings/Bob.txt"), "HELLO from Bob") << "nobody knows any more whose it is";
  EXPECT_TRUE(areThere());
}

TEST_F(BuilderTest, AFullDiskEndsItWithOneReason) {
  // The records' folder marks the output as the builder's own. Without it the build would refuse
  // at once and Ann would never be tried.
  std::filesystem::create_directories(mFolder + "/out/.kept");
  // A folder that isn't empty can't be replaced by a file, so writing Ann's greeting fails. Bob's
  // isn't tried after that.
  std::filesystem::create_directories(mFolder + "/out/greetings/Ann.txt/in the way");
  EXPECT_THROW(Build(), std::runtime_error);
  EXPECT_THAT(GreetingKind::Made, ElementsAre("Ann"));
}

TEST_F(BuilderTest, ListsEveryMistakeAtEveryBuild) {
  Source("greetings/Ann.json", "{ \"style\": \"Loud\",\n  \"to\": \"Dan\" }");
  Source("greetings/Bob.json", "{ \"style\": \"Soft\",\n  \"to\" \"Ann\" }");
  Source("greetings/Cleo.json", "{ \"style\": \"Grand\" }");
  Source("greetings/Eve.json", "{ \"style\": \"Soft\",\n  \"to\":\n  \"Ann\" /* rude */ }");
  Source("greetings/Ann.jsn", "{}");
  for (int build = 0; build < 2; ++build) {
    const Strings mistakes = Build();
    // The lines below index the list, so a wrong number must end the test here. The mistakes come
    // in the order of their files.
    ASSERT_EQ(mistakes.size(), 5u) << testing::PrintToString(mistakes);
    EXPECT_EQ(mistakes[0], "greetings/Ann.jsn:0: no kind of content reads this file");
    EXPECT_EQ(mistakes[1], "greetings/Ann.json:2: there is no person \"Dan\"");
    EXPECT_THAT(mistakes[2], testing::StartsWith("greetings/Bob.json:2: "));
    EXPECT_EQ(mistakes[3], "greetings/Cleo.json:0: there is no file styles/Grand.txt");
    EXPECT_EQ(mistakes[4], "greetings/Eve.json:3: be polite");
  }
  Source("greetings/Bob.json", R"({ "style": "Soft" })");
  EXPECT_THAT(Build({"greetings/Bob.json"}), testing::Not(testing::Contains(testing::HasSubstr("Bob"))));
}

}  // namespace
