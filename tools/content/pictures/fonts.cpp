// Fonts, with the files that hold their letters, taken from the system on which the content is built.
#include <filesystem>
#include <set>

#include "content/kind.h"
#include "engine/base/file.h"

namespace {

constexpr const char* kSystemFonts = "/usr/share/fonts/truetype";

// Make checks each font by itself and passes its JSON on. The letters wait for Finish, which sees
// the fonts together.
class FontKind : public Kind {
 public:
  std::string Name() const override { return "fonts"; }
  Strings Sources() const override { return {"fonts/*.json"}; }
  Strings Code() const override { return {"tools/content/pictures/fonts.cpp"}; }

  void Make(Item& item) override {
    const JsonValue json = item.Json();
    const JsonDictPtr* font = json.As<JsonDictPtr>();
    Strings faces;
    if (!font || !(*font)->TryGetValue("faces", faces) || faces.empty())
      throw JsonError("a font needs \"faces\"", 1);
    // Each missing face is reported, not just the first, because the loop goes on after a mistake.
    for (const std::string& face : faces)
      if (Find(face).empty()) item.Mistake(1, "no font \"" + face + "\" is installed");
    item.Define("font", item.Name());
    item.Write(item.Path(), json.ToString());
  }

  void Finish(Item& all, const Strings& paths) override {
    // A set, so that a face which several fonts name is written once.
    std::set<std::string> faces;
    for (const std::string& path : paths) {
      Strings own;
      (*all.Json(path).As<JsonDictPtr>())->TryGetValue("faces", own);
      faces.insert(own.begin(), own.end());
    }
    for (const std::string& face : faces)
      all.Write("fonts/" + face + ".ttf", ReadFile(Find(face)).value_or(""));
  }

 private:
  // Searches the folders below kSystemFonts too and returns the first file whose whole name fits:
  // "Sans" finds Sans.ttf but not Sans-Bold.ttf. An empty path means there is none, which Make
  // tests for.
  static std::string Find(const std::string& face) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(kSystemFonts))
      if (file.path().filename() == face + ".ttf") return file.path();
    return {};
  }
};

const AddKind<FontKind> kFonts;

}  // namespace
