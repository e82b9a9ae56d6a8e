// The game's texts in the player's language. What is shown is stored as a text id and translated when it is
// shown.
//
//   Title.SetText(LocalisationManager::Translate("TEXT_BUTTON_OK"));
//
// The texts stand in content/texts/<language>/<subsystem>.json.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/text.h"
#include "texts/fix_strings.h"
#include "texts/language.h"
#include "texts/number_format.h"

class TextSprite;

class LocalisationManager {
 public:
  // How texts are shown, for whoever checks screens: as they are, not at all, as ids, or scrambled.
  CLASS_ENUM(Mode, Translations, None, TEXT_, Gibberish)

  // The text for this platform (the id with "_ANDROID") when there is one, else the plain one. Empty while no
  // language is loaded; "X: " and the id when there is no such text.
  static std::string Translate(std::string_view textID);
  // For what is either a text id or a finished text. No text stays none.
  static std::string TranslateUnless(bool isTranslated, const std::string& text) {
    return isTranslated || text.empty() ? text : Translate(text);
  }
  // With values for {0}, {1}... A text that can't be filled is shown as it is, and logged.
  template <class... Values>
  static std::string Format(std::string_view textID, const Values&... values) {
    const std::initializer_list<FormatValue> list{FormatValue(values)...};
    return Fill(textID, {list.begin(), list.size()});
  }
  static bool DoesTranslationExist(std::string_view textID);
  static std::string ToPlatformID(std::string_view textID) { return std::string(textID) + "_ANDROID"; }
  static std::string ToStoreID(std::string_view textID) {
    return std::string(textID) + "_ANDROID_GOOGLEPLAY";
  }

  // The first of the player's languages that has texts here, or else English.
  static ISO6391 GetSystemLanguage();
  // From "de_AT" and "de"; NONE when it has no texts here.
  static ISO6391 LanguageCodeToISO6391(std::string_view langcode, std::string_view macrocode);
  static std::string ISO6391ToString(ISO6391 language);           // "PT-BR"
  static std::string GetLocalisationAssetName(ISO6391 language);  // "localisation_pt-br"

  // Begins to load the player's language, or English when that fails; without either, ids are shown.
  static void OnAssetSystemLoad();
  static void OnAssetSystemUnload();
  static bool IsReady();
  // Takes the texts of one language: { "Translations": { "TEXT_BUTTON_OK": "OK", ... } }. False when it isn't
  // one.
  static bool LoadTable(std::string_view json);

  // Makes the letters smaller when the text is wider than this.
  static void AdjustText(TextSprite& spriteText, float maxWidth);

  static void SetMode(Mode mode);
  static Mode GetCurrentMode();

 private:
  static std::string Fill(std::string_view textID, std::span<const FormatValue> values);
};
