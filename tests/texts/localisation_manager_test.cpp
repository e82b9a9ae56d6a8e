/*
 * Checks how a language is chosen, how its table of texts is loaded, and what comes out for an id.
 * Speak puts in a platform that reports the given languages, OnAssetSystemLoad picks one of them
 * and loads its table, and Translate and Format read from that table. The manager, the active
 * platform and the language of NumberFormat are static state, so a change of language takes Speak,
 * an unload and a load, in this order.
 */
#include "texts/localisation_manager.h"

#include <gmock/gmock.h>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "platform/android_platform.h"
#include "support/test_assets.h"

namespace {

using Manager = LocalisationManager;

// An Android platform in all but its languages, so the manager still prefers ids that end in
// _ANDROID.
struct Speaker : AndroidPlatform {
  explicit Speaker(std::string code) : Code(std::move(code)) {}
  std::string GetLanguages(int) override { return Code; }
  std::string Code;
};

// This alone changes no text that is already loaded.
void Speak(const char* code) {
  BasePlatform::SetActivePlatform(std::make_unique<Speaker>(code));
}

// The first playable entry of the list wins, and English stands in when there is none: "ca,es"
// gives Spanish. Codes are compared whole, so "frr" isn't taken for French and the German after it
// is chosen.
TEST(LocalisationManager, ChoosesAPlayableLanguage) {
  const std::pair<const char*, ISO6391> cases[] = {{"fr", ISO6391::FR},          {"fr_CA", ISO6391::FR},
                                                   {"fr-CA", ISO6391::FR},       {"de_AT", ISO6391::DE},
                                                   {"pt_BR", ISO6391::EN},       {"ja", ISO6391::EN},
                                                   {"xx", ISO6391::EN},          {"", ISO6391::EN},
                                                   {"e", ISO6391::EN},           {"ca,es", ISO6391::ES},
                                                   {"pt_BR,en,fr", ISO6391::EN}, {"frr,de_DE", ISO6391::DE}};
  for (const auto& [code, language] : cases) {
    Speak(code);
    EXPECT_EQ(Manager::GetSystemLanguage(), language) << code;
  }
  EXPECT_EQ(Manager::GetLocalisationAssetName(ISO6391::PT_BR), "localisation_pt-br");
}

TEST(LocalisationManager, TranslatesWithThePlatformsOwnTextsFirst) {
  // Before a table is loaded a text is empty. The "X: " before an unknown id only comes once there
  // is a table.
  EXPECT_EQ(Manager::Translate("TEXT_A"), "");
  EXPECT_FALSE(Manager::DoesTranslationExist("TEXT_A"));
  ASSERT_TRUE(Manager::LoadTable(
      R"({"Translations":{"TEXT_A":"plain","TEXT_A_ANDROID":"{0:0.0} s,  {1}","TEXT_B":"{2}","TEXT_C":"N2O"}})"));
  // TEXT_A_ANDROID wins over TEXT_A, and the loaded text has been through the repair of
  // FixStrings, which leaves one of the two spaces.
  EXPECT_EQ(Manager::Translate("TEXT_A"), "{0:0.0} s, {1}");
  EXPECT_EQ(Manager::Translate("TEXT_C"), "N₂O");
  EXPECT_EQ(Manager::Translate("TEXT_"), "");
  EXPECT_EQ(Manager::Translate("TEXT_MISSING"), "X: TEXT_MISSING");
  EXPECT_TRUE(Manager::DoesTranslationExist("TEXT_EMPTY_STRING"));
  EXPECT_FALSE(Manager::DoesTranslationExist(""));

  NumberFormat::SetLanguage(ISO6391::DE);
  EXPECT_EQ(Manager::Format("TEXT_A", 9.85f, "Ann"), "9,9 s, Ann");
  LogCapture log;
  // TEXT_B asks for a third argument and gets one. The text then comes back unfilled, and the log
  // names its id.
  EXPECT_EQ(Manager::Format("TEXT_B", 1), "{2}");
  EXPECT_TRUE(log.Contains("TEXT_B"));

  Manager::SetMode(Manager::Mode::TEXT_);
  EXPECT_EQ(Manager::Translate("TEXT_C"), "TEXT_C");
  Manager::SetMode(Manager::Mode::Gibberish);
  // Letters become signs one for one, while the small ₂ stays.
  EXPECT_THAT(Manager::Translate("TEXT_C"), testing::MatchesRegex("[%@$!*]₂[%@$!*]"));
  // None means no text at all, not the plain translation.
  Manager::SetMode(Manager::Mode::None);
  EXPECT_EQ(Manager::Translate("TEXT_C"), "");
}

TEST(LocalisationManager, LoadsTheBuiltTextsInTheirLanguage) {
  Speak("de_DE");
  Manager::OnAssetSystemLoad();
  EXPECT_EQ(Manager::Translate("TEXT_BUTTON_NO_THANKS"), "NEIN, DANKE");
  // Loading a language also sets the one that numbers are written in.
  EXPECT_EQ(NumberFormat::Thousands(1500), "1.500");
  Speak("fr");
  Manager::OnAssetSystemLoad();  // only once it was unloaded
  EXPECT_EQ(Manager::Translate("TEXT_BUTTON_NO_THANKS"), "NEIN, DANKE");
  Manager::OnAssetSystemUnload();
  EXPECT_FALSE(Manager::IsReady());
  Manager::OnAssetSystemLoad();
  EXPECT_EQ(Manager::Translate("TEXT_BUTTON_NO_THANKS"), "NON MERCI");
}

// The article or possessive depends on the first letter of the name: French has La Stallard but
// L'Outrider. HasSubstr keeps the rest of each sentence free to change.
TEST(LocalisationManager, FitsTheWordBeforeANameToIt) {
  const struct {
    const char *Language, *Text, *Name, *Says;
  } cases[] = {{"fr", "TEXT_FCAR_START_NOTIF", "Outrider", "L'Outrider est"},
               {"fr", "TEXT_FCAR_START_NOTIF", "Stallard", "La Stallard est"},
               {"fr", "TEXT_NOTIFICATIONS_CARARRIVED", "Eclipse", "Ton Eclipse est"},
               {"fr", "TEXT_FCAR_TIMEOUT_HOUR", "Outrider", "courses de l'Outrider finissent"},
               {"it", "TEXT_FCAR_TIMEOUT_HOUR", "Outrider", "gare dell'Outrider finiscono"},
               {"es", "TEXT_FMCAR_END7_NOTIF", "Adelheim", "con Adelheim"}};
  for (const auto& [language, text, name, says] : cases) {
    Speak(language);
    // Without this the load would keep the table of the case before.
    Manager::OnAssetSystemUnload();
    Manager::OnAssetSystemLoad();
    EXPECT_THAT(Manager::Format(text, name), testing::HasSubstr(says));
  }
}

TEST(LocalisationManager, FallsBackToEnglishAndThenToIds) {
  TestAssets assets;
  // The Italian table breaks off in the middle, so the English one is used in its place.
  assets.AddText("Localisation_IT", VexaAssetTypes::localisation_file, "{\"Translations\":");
  assets.AddText("Localisation_EN", VexaAssetTypes::localisation_file, R"({"Translations":{"TEXT_A":"a"}})")
      .Write();
  LogCapture log;
  Speak("it");
  Manager::OnAssetSystemLoad();
  EXPECT_EQ(Manager::Translate("TEXT_A"), "a");
  EXPECT_EQ(NumberFormat::Thousands(1500), "1.500");  // numbers stay Italian

  Manager::OnAssetSystemUnload();
  // This is valid JSON, but with a list where the translations should be a dictionary. The manager
  // still becomes ready, with no texts.
  assets.AddText("Localisation_EN", VexaAssetTypes::localisation_file, R"({"Translations":[]})");
  Manager::OnAssetSystemLoad();
  EXPECT_TRUE(Manager::IsReady());
  EXPECT_EQ(Manager::Translate("TEXT_A"), "X: TEXT_A");
}

}  // namespace
