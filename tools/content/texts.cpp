// The game's texts: content/texts/<language>/<subsystem>.json holds { "TEXT_BUTTON_OK": "OK", ... }. English
// says which texts there are; every other language has the same files with the same texts and the same {0}.
#include <map>
#include <optional>
#include <set>

#include "content/cars/car_names.h"
#include "content/engine_files.h"
#include "content/kind.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/kit/font.h"

namespace {

constexpr const char* kLanguages[] = {"en", "de", "fr", "es", "it"};

// "{0}" and "{1:0.00}" of a text, whatever their order. Nothing when a { begins neither of them, nor {{.
std::optional<std::set<std::string>> Placeholders(std::string_view text) {
  std::set<std::string> found;
  for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at)) {
    text.remove_prefix(at);
    const size_t end = text.starts_with("{{") ? 2 : text.find('}') + 1;
    if (end == 0 || (end != 2 && !ParseInt(text.substr(1, text.find_first_of(":}") - 1))))
      return std::nullopt;
    if (end != 2) found.emplace(text.substr(0, end));
    at = end;
  }
  return found;
}

// How many values a text needs: one more than its highest {number}.
int CountValues(const std::set<std::string>& placeholders) {
  int count = 0;
  for (const std::string& placeholder : placeholders)
    count = std::max(count, std::atoi(placeholder.c_str() + 1) + 1);
  return count;
}

class TextKind : public Kind {
 public:
  std::string Name() const override { return "texts"; }
  Strings Sources() const override { return {"texts/*.json", CarNames::kCars, CarNames::kRules}; }

  void Make(Item& item) override {
    // Who names a car that has mistakes has none of his own.
    for (const std::string& id : CarNames::IdsIn(item.Path())) item.Define("text", id);
    const JsonValue json = item.Json();
    if (CarNames::AreIn(item.Path())) return item.Keep(CarNames::Read(item.Path(), json).ToString());
    const std::string language = Split(item.Path(), "/").at(1);
    if (!IsAmong(language, kLanguages))
      throw Mistake{item.Path(), 0,
                    "texts stand in the folder of their language: texts/en, de, fr, es or it"};
    const std::string file = item.Path().substr(item.Path().rfind('/') + 1);
    for (const auto& [id, text] : Texts(json).Keys()) {
      const auto placeholders = Placeholders(text.ToString());
      if (!text.As<std::string>())
        item.Mistake(text.Line(), id + " needs a text");
      else if (!placeholders)
        item.Mistake(text.Line(), id + " has a { that begins no value such as {0}");
      if (language == "en")
        item.Define({"text", id, text.Line(), placeholders ? CountValues(*placeholders) : -1});
    }
    if (language == "en") {
      for (const char* other : kLanguages)
        if (!item.Exists(PathOf(other, file))) item.Mistake(0, "has no translation " + PathOf(other, file));
    } else {
      Compare(item, Texts(json), file);
    }
    item.Keep(json.ToString());
  }

  // The player would see a box in the place of a letter that no typeface has.
  void Check(Item& item) override {
    const JsonValue json = item.Json();
    const JsonDict texts = CarNames::AreIn(item.Path()) ? CarNames::Read(item.Path(), json) : Texts(json);
    AskEngine([&] {
      if (!Font::Default()->CanDraw('A')) return;  // it has mistakes of its own
      for (const auto& [id, text] : texts.Keys()) {
        const std::string shown = texts.GetString(id);
        for (size_t at = 0; at < shown.size();) {
          const size_t start = at;
          if (const char32_t letter = NextCharacter(shown, at);
              letter >= ' ' && !Font::Default()->CanDraw(letter))
            item.Mistake(text.Line(),
                         id + " has a letter that the game can't show: " + shown.substr(start, at - start));
        }
      }
    });
  }

  void Finish(Item& all, const Strings& paths) override {
    // The game itself knows these two, as no text.
    for (const char* empty : {"TEXT_", "TEXT_EMPTY_STRING"}) all.Define("text", empty);
    std::map<std::string, JsonDict> tables;
    JsonDict names;
    for (const std::string& path : paths) {
      const JsonValue json = ReadJson(all.Kept(path));
      JsonDict& table = CarNames::AreIn(path) ? names : tables[Split(path, "/").at(1)];
      for (const auto& [id, text] : Texts(json).Keys()) table.Set(id, text);
    }
    for (const auto& [id, text] : names.Keys()) {
      if (!id.starts_with("TEXT_CAR_")) all.Define("text", id);  // the cars' own are known
      for (auto& [language, texts] : tables) texts.Set(id, text);
    }
    for (const auto& [language, texts] : tables) {
      JsonDict table;
      table.Set("Translations", texts);
      all.Write("texts/localisation_" + language + ".json", table.ToString());
    }
  }

 private:
  static std::string PathOf(const std::string& language, const std::string& file) {
    return "texts/" + language + "/" + file;
  }

  static const JsonDict& Texts(const JsonValue& json) {
    const JsonDictPtr* texts = json.As<JsonDictPtr>();
    if (!texts) throw std::runtime_error("needs to be { \"TEXT_...\": \"...\" }");
    return **texts;
  }

  // A translation against the English file of the same name.
  static void Compare(Item& item, const JsonDict& texts, const std::string& file) {
    const std::string path = PathOf("en", file);
    const JsonValue json = item.Json(path);
    const JsonDict& english = Texts(json);
    for (const auto& [id, text] : english.Keys())
      if (!texts.Exists(id)) item.Mistake(0, "lacks " + id + " of " + path);
    for (const auto& [id, text] : texts.Keys()) {
      const auto own = Placeholders(texts.GetString(id)), wanted = Placeholders(english.GetString(id));
      if (!english.Exists(id))
        item.Mistake(text.Line(), id + " is not in " + path);
      else if (texts.GetString(id).empty() && !english.GetString(id).empty())
        item.Mistake(text.Line(), id + " is empty");
      else if (own && wanted && own != wanted)
        item.Mistake(text.Line(), id + " has other placeholders than in " + path);
    }
  }
};
const AddKind<TextKind> kTextKind;

}  // namespace
