/*
 * Gathers the shown names out of the JSON of one car or of the rules, keyed by text id. IdsIn and
 * Read share IdOf, so the ids told from a car's path alone are the ones Read fills. A livery's id
 * keeps its name in one piece, while its text is split into words.
 */
#include "content/cars/car_names.h"

#include "engine/base/text.h"

namespace {

// "WarPaint" is shown as "War Paint".
std::string SplitWords(const std::string& name) {
  std::string words;
  for (const char letter : name) {
    // Each later capital gets a space, so a run of them comes apart: "GTLine" becomes "G T Line".
    if (!words.empty() && letter >= 'A' && letter <= 'Z') words += ' ';
    words += letter;
  }
  return words;
}

constexpr const char* kForms[] = {"Long", "Medium", "Short"};

// The key keeps its case: "cars/abc.json" and "Long" give "TEXT_CAR_abc_LONG".
std::string IdOf(const std::string& path, const char* form) {
  const std::string key = path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1);
  return "TEXT_CAR_" + key + "_" + ToUpper(form);
}

}  // namespace

bool CarNames::AreIn(const std::string& path) {
  return path == kRules || path.starts_with("cars/");
}

std::vector<std::string> CarNames::IdsIn(const std::string& path) {
  std::vector<std::string> ids;
  if (path.starts_with("cars/"))
    for (const char* form : kForms) ids.push_back(IdOf(path, form));
  return ids;
}

JsonDict CarNames::Read(const std::string& path, const JsonValue& json) {
  JsonDict names;
  const JsonDictPtr* fields = json.As<JsonDictPtr>();
  // JSON that is no object gives no names.
  if (!fields) return names;
  if (path == kRules) {
    for (const JsonDictPtr& manufacturer : (*fields)->FindObjects("Manufacturers")) {
      const std::string name = manufacturer->GetString("name");
      names.Set("TEXT_MANUFACTURERS_" + manufacturer->GetString("id"), name);
      names.Set("TEXT_MANUFACTURERS_id_" + ToLower(name), name);  // offers ask by name
    }
    return names;
  }
  if (const JsonDictPtr forms = (*fields)->FindDict("Name"))
    for (const char* form : kForms) names.Set(IdOf(path, form), forms->GetString(form));
  for (const JsonDictPtr& livery : (*fields)->FindObjects("Liveries")) {
    names.Set("TEXT_LIVERYNAME_" + ToUpper(livery->GetString("Name")), SplitWords(livery->GetString("Name")));
  }
  return names;
}
