#include "content/cars/car_names.h"

#include "engine/base/text.h"

namespace {

// "WarPaint" is shown as "War Paint".
std::string SplitWords(const std::string& name) {
  std::string words;
  for (const char letter : name) {
    if (!words.empty() && letter >= 'A' && letter <= 'Z') words += ' ';
    words += letter;
  }
  return words;
}

}  // namespace

bool CarNames::AreIn(const std::string& path) {
  return path == kRules || path.starts_with("cars/");
}

JsonDict CarNames::Read(const std::string& path, const JsonValue& json) {
  JsonDict names;
  const JsonDictPtr* fields = json.As<JsonDictPtr>();
  if (!fields) return names;
  if (path == kRules) {
    for (const JsonDictPtr& manufacturer : (*fields)->FindObjects("Manufacturers")) {
      const std::string name = manufacturer->GetString("name");
      names.Set("TEXT_MANUFACTURERS_" + manufacturer->GetString("id"), name);
      names.Set("TEXT_MANUFACTURERS_id_" + ToLower(name), name);  // offers ask by name
    }
    return names;
  }
  const std::string key = path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1);
  if (const JsonDictPtr forms = (*fields)->FindDict("Name"))
    for (const char* form : {"Long", "Medium", "Short"})
      names.Set("TEXT_CAR_" + key + "_" + ToUpper(form), forms->GetString(form));
  for (const JsonDictPtr& livery : (*fields)->FindObjects("Liveries")) {
    names.Set("TEXT_LIVERYNAME_" + ToUpper(livery->GetString("Name")), SplitWords(livery->GetString("Name")));
  }
  return names;
}
