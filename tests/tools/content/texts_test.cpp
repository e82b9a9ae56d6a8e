/*
 * Builds a small content folder of nothing but texts and checks that the translations are held
 * against the English files. First one language and a misplaced file are wrong on purpose, then
 * both are put right, and the same folder has to build without a mistake and give the expected
 * file.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "content/builder.h"
#include "engine/base/file.h"

namespace {

using testing::ElementsAre;

std::vector<std::string> Build(const std::string& folder) {
  std::vector<std::string> mistakes;
  for (const Mistake& mistake :
       Builder({.Source = folder + "/content", .Out = folder + "/out", .Only = {}}).Run())
    mistakes.push_back(mistake.File + ":" + std::to_string(mistake.Line) + " " + mistake.Text);
  return mistakes;
}

TEST(Texts, EveryLanguageHasWhatEnglishHas) {
  char name[] = "/tmp/vexa-texts-XXXXXX";
  // mkdtemp writes the final name into the array, so it can't be a literal.
  const std::string folder = mkdtemp(name);
  const auto write = [&](const std::string& path, const char* text) {
    WriteFile(folder + "/content/texts/" + path, text);
  };
  // The doubled brace in TEXT_B stands for a brace and isn't a placeholder, so a translation may
  // do without it.
  write("en/race.json", "{\n\"TEXT_A\": \"{0} beats {1}\",\n\"TEXT_B\": \"{{b}\" }");
  write("en/home.json", "{ \"TEXT_C\": \"c\" }");
  for (const char* language : {"de", "fr", "es"}) {
    // Placeholders may change their order, as long as the same ones are there.
    write(std::string(language) + "/race.json", "{ \"TEXT_A\": \"{1} < {0}\", \"TEXT_B\": \"é\" }");
    write(std::string(language) + "/home.json", "{ \"TEXT_C\": \"c\" }");
  }
  write("it/race.json", "{\n\"TEXT_A\": \"{0}\",\n\"TEXT_D\": \"d\" }");
  write("home.json", "{ \"TEXT_C\": \"c\" }");
  EXPECT_THAT(
      Build(folder),
      ElementsAre("texts/en/home.json:0 has no translation texts/it/home.json",
                  "texts/home.json:0 texts stand in the folder of their language: texts/en, de, fr, es or it",
                  "texts/it/race.json:0 lacks TEXT_B of texts/en/race.json",
                  "texts/it/race.json:2 TEXT_A has other placeholders than in texts/en/race.json",
                  "texts/it/race.json:3 TEXT_D is not in texts/en/race.json"));

  std::filesystem::remove(folder + "/content/texts/home.json");
  write("it/race.json", "{ \"TEXT_A\": \"{1} < {0}\", \"TEXT_B\": \"é\" }");
  write("it/home.json", "{ \"TEXT_C\": \"c\" }");
  EXPECT_THAT(Build(folder), ElementsAre());
  // The files are joined in the order of their names, home before race, and é is written as an
  // escape.
  EXPECT_EQ(ReadFile(folder + "/out/texts/localisation_it.json"),
            R"({"Translations":{"TEXT_C":"c","TEXT_A":"{1} < {0}","TEXT_B":"\u00E9"}})");
  std::filesystem::remove_all(folder);
}

}  // namespace
