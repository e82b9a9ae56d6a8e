/*
 * Loads one language's table of texts, looks ids up in it and fills in values. OnAssetSystemLoad
 * picks the language, sets the number style and requests the asset; when the answer comes,
 * LoadTable reads it into gTexts, and IsReady turns true. Translate reads that table, and Fill
 * adds values and elisions to what it returns. In the usual mode Translate gives empty text until
 * then, so whoever translates once and keeps the result must wait for IsReady.
 */
#include "texts/localisation_manager.h"

#include "assets/asset_texts.h"
#include "assets/corrupted_data.h"
#include "engine/app/showcase.h"
#include "engine/base/at_start.h"
#include "engine/base/json.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/kit/text_sprite.h"
#include "platform/base_platform.h"

namespace {

// Other languages of the enum count as not available when the device's list is searched.
constexpr ISO6391 kPlayable[] = {ISO6391::EN, ISO6391::FR, ISO6391::DE, ISO6391::ES, ISO6391::IT};

std::optional<TextTable> gTexts;
ISO6391 gLanguage = ISO6391::NONE;
LocalisationManager::Mode gMode = LocalisationManager::Mode::Translations;

// Needs gTexts to be set. The pointer is good only until the table is replaced or unloaded.
const std::string* Find(const std::string& textID) {
  // These ids are empty on purpose; without them Translate would show "X: " and the id.
  static const TextTable common{{"TEXT_", ""}, {"TEXT_EMPTY_STRING", ""}};
  for (const TextTable* table : {static_cast<const TextTable*>(&*gTexts), &common})
    if (const auto found = table->find(textID); found != table->end()) return &found->second;
  return nullptr;
}

// Touches only plain letters, so placeholders such as {0} survive and Fill still works on the
// result.
std::string Scramble(std::string text) {
  Random random(std::hash<std::string>()(text));  // the same each time, so that it doesn't flicker
  for (char& c : text)
    if ((c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z')) c = "%@$!*"[random.Range(0, 5)];
  return text;
}

// Some words change before a vowel, and only the name that is filled in tells: "la {0}" and Outrider make
// "l'Outrider".
struct Elision {
  ISO6391 Language;
  // Both begin with the same letter, because Elide leaves the first one in the text and replaces
  // the rest.
  std::string_view Word, BeforeVowel;
};
constexpr Elision kElisions[] = {
    {ISO6391::FR, "la ", "l'"},       {ISO6391::FR, "de ", "d'"},       {ISO6391::FR, "que ", "qu'"},
    {ISO6391::FR, "ma ", "mon "},     {ISO6391::FR, "ta ", "ton "},     {ISO6391::IT, "la ", "l'"},
    {ISO6391::IT, "una ", "un'"},     {ISO6391::IT, "della ", "dell'"}, {ISO6391::IT, "alla ", "all'"},
    {ISO6391::IT, "sulla ", "sull'"},
};

std::string Elide(std::string text) {
  // The shortest word, "la ", takes three characters, so no earlier vowel can have one before it.
  for (size_t name = text.find_first_of("AEIOU", 3); name != std::string::npos;
       name = text.find_first_of("AEIOU", name + 1)) {
    // Starting at name - 2 steps over the space right before the name. When no other is found,
    // npos + 1 wraps to 0, the start of the text.
    const size_t start = text.find_last_of(" \n", name - 2) + 1;
    const std::string word = text.substr(start, name - start);
    for (const Elision& elision : kElisions)
      if (elision.Language == gLanguage && EqualsIgnoringCase(word, elision.Word)) {
        text.replace(start + 1, word.size() - 1,
                     elision.BeforeVowel.substr(1));  // its first letter may be large
        // The text may have changed its length, so the search goes on from the vowel's new place:
        // in "la Outrider" that is 2, no longer 3.
        name = start + elision.BeforeVowel.size();
      }
  }
  return text;
}

void Load(ISO6391 language) {
  const std::string asset = LocalisationManager::GetLocalisationAssetName(language);
  AssetTexts::Request(VexaAssetTypes::localisation_file, asset, [=](const std::optional<std::string>& json) {
    if (json && LocalisationManager::LoadTable(*json)) return;
    LogError("The texts in {0} can't be read", asset);
    if (language != ISO6391::EN) return Load(ISO6391::EN);
    // An empty table ends the wait: IsReady becomes true and Translate shows ids.
    gTexts.emplace();
    CorruptedData::Found(asset, CorruptedData::GameGoesOn);
  });
}

}  // namespace

std::string LocalisationManager::Translate(std::string_view textID) {
  if (gMode == Mode::TEXT_) return std::string(textID);
  if (!gTexts || gMode == Mode::None) return {};
  const std::string* text = Find(ToPlatformID(textID));
  if (!text) text = Find(std::string(textID));
  std::string shown = text ? *text : "X: " + std::string(textID);
  return gMode == Mode::Gibberish ? Scramble(std::move(shown)) : shown;
}

std::string LocalisationManager::Fill(std::string_view textID, std::span<const FormatValue> values) {
  std::string text = Translate(textID);
  try {
    // Elisions come after the values, since the vowel that decides is in the value.
    return Elide(FormatWith(NumberFormat::Current(), text, values));
  } catch (const FormatError& error) {
    LogErrorOnce("{0}: {1}", textID, error.what());
    return text;
  }
}

bool LocalisationManager::DoesTranslationExist(std::string_view textID) {
  return gTexts && !textID.empty() && Find(std::string(textID));
}

ISO6391 LocalisationManager::GetSystemLanguage() {
  constexpr int kAsked = 20;  // whoever lists more has one of ours among them
  // With "de_AT" the whole code matches nothing and "de" gives DE. A code without a separator is
  // tried whole both times.
  for (const std::string& code : Split(BasePlatform::ActivePlatform().GetLanguages(kAsked), ",")) {
    const ISO6391 language = LanguageCodeToISO6391(code, code.substr(0, code.find_first_of("_-")));
    if (language != ISO6391::NONE) return language;
  }
  return ISO6391::EN;
}

ISO6391 LocalisationManager::LanguageCodeToISO6391(std::string_view langcode, std::string_view macrocode) {
  for (const std::string_view code : {langcode, macrocode})
    if (const auto language = EnumFromName<ISO6391>(ToUpper(code)); language && IsAmong(*language, kPlayable))
      return *language;
  return ISO6391::NONE;
}

std::string LocalisationManager::ISO6391ToString(ISO6391 language) {
  return Replace(EnumName(language), "_", "-");
}

std::string LocalisationManager::GetLocalisationAssetName(ISO6391 language) {
  return ToLower("Localisation_" + ISO6391ToString(language));
}

AT_START {
  Showcase::ContentChanged.Add(+[] {
    if (!LocalisationManager::IsReady()) return;
    // OnAssetSystemLoad does nothing while a table is there, so the old one has to go first.
    LocalisationManager::OnAssetSystemUnload();
    LocalisationManager::OnAssetSystemLoad();
  });
}

void LocalisationManager::OnAssetSystemLoad() {
  if (IsReady()) return;
  gMode = Mode::Translations;
  const ISO6391 language = GetSystemLanguage();
  gLanguage = language;
  NumberFormat::SetLanguage(language);
  Load(language);
}

void LocalisationManager::OnAssetSystemUnload() {
  gTexts.reset();
}
bool LocalisationManager::IsReady() {
  return gTexts.has_value();
}

bool LocalisationManager::LoadTable(std::string_view json) {
  try {
    JsonDict table;
    if (!table.Read(json)) return false;
    const JsonDictPtr translations = table.GetJsonDict("Translations");
    if (!translations) return false;
    TextTable texts;
    texts.reserve(translations->Count());
    for (const auto& [id, text] : translations->Keys())
      if (const std::string* words = text.As<std::string>()) texts.emplace(id, *words);
    FixStrings::Run(texts);
    // The old table is replaced only here, so a text that can't be read leaves it untouched.
    gTexts = std::move(texts);
    return true;
  } catch (const JsonError&) {
    return false;
  }
}

void LocalisationManager::AdjustText(TextSprite& spriteText, float maxWidth) {
  const float width = spriteText.Width();
  // Scales by the ratio: 300 wide with 200 allowed gives two thirds of the size. Text that fits is
  // never enlarged.
  if (width > maxWidth) spriteText.CharacterSize *= maxWidth / width;
}

void LocalisationManager::SetMode(Mode mode) {
  gMode = mode;
}
LocalisationManager::Mode LocalisationManager::GetCurrentMode() {
  return gMode;
}
