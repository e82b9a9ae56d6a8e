// What the code names by itself. Text ids are found in the source. Paths that it puts together are listed
// beside it, in files that end in .uses, one on each line:
//
//   # The badges of the tiers, by their number
//   texture  Tiers/Badge{1..5}
//   template RuntimeButtons/{BackButton,FancySmall{Black,Orange}}
#include <algorithm>

#include "content/kind.h"
#include "engine/base/text.h"

namespace {

// The choices between the braces: "1..5", or what commas separate outside further braces.
Strings Choices(const std::string& inside) {
  const size_t dots = inside.find("..");
  const std::optional<int> first = ParseInt(inside.substr(0, dots));
  const std::optional<int> last = dots == inside.npos ? std::nullopt : ParseInt(inside.substr(dots + 2));
  Strings choices;
  if (first && last) {
    for (int number = *first; number <= *last; ++number) choices.push_back(std::to_string(number));
    return choices;
  }
  choices.emplace_back();
  int depth = 0;
  for (const char letter : inside) {
    depth += (letter == '{') - (letter == '}');
    if (letter == ',' && depth == 0)
      choices.emplace_back();
    else
      choices.back() += letter;
  }
  return choices;
}

Strings Expand(const std::string& pattern) {
  const size_t open = pattern.find('{');
  if (open == pattern.npos) return {pattern};
  size_t close = open;
  for (int depth = 0; close < pattern.size(); ++close) {
    depth += (pattern[close] == '{') - (pattern[close] == '}');
    if (depth == 0) break;
  }
  if (close == pattern.size()) throw std::runtime_error("a brace of " + pattern + " isn't closed");
  Strings all;
  for (const std::string& choice : Choices(pattern.substr(open + 1, close - open - 1)))
    std::ranges::move(Expand(pattern.substr(0, open) + choice + pattern.substr(close + 1)),
                      std::back_inserter(all));
  return all;
}

class CodeUsesKind : public Kind {
 public:
  std::string Name() const override { return "code"; }
  Strings Sources() const override { return {"../src/*.uses", "../src/*.cpp", "../src/*.h"}; }

  void Make(Item& item) override {
    const std::string text = item.Text();
    int number = 0;
    for (const std::string& line : Split(text, "\n")) {
      ++number;
      if (item.Path().ends_with(".uses"))
        ReadUse(item, number, Trim(line));
      else
        FindTextIds(item, number, line);
    }
  }

 private:
  static void ReadUse(Item& item, int number, std::string_view line) {
    if (line.empty() || line.starts_with('#')) return;
    const size_t space = line.find(' ');
    if (space == line.npos) return item.Mistake(number, "needs a sort and a name: texture Icons/Play");
    for (const std::string& name : Expand(std::string(Trim(line.substr(space)))))
      item.Need(std::string(line.substr(0, space)), name, number);
  }

  // Those that stand there whole: "TEXT_BUTTON_OK". One that ends in _ is a part of something longer.
  static void FindTextIds(Item& item, int number, std::string_view line) {
    constexpr std::string_view kStart = "\"TEXT_";
    if (Trim(line).starts_with("//")) return;
    for (size_t at = line.find(kStart); at != line.npos; at = line.find(kStart, at + 1)) {
      const size_t end = line.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ_0123456789", at + 1);
      if (end != line.npos && line[end] == '"' && line[end - 1] != '_')
        item.Need("text", std::string(line.substr(at + 1, end - at - 1)), number);
    }
  }
};
const AddKind<CodeUsesKind> kCodeUses;

}  // namespace
