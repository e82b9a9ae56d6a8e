// What the code names by itself. Text ids, popups, sounds and their buses are found in the source. Paths that it puts
// together are listed beside it, in files that end in .uses, one on each line:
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
    if (!item.Path().ends_with(".uses")) {
      FindTextIds(item, text);
      FindPopUps(item, text);
      FindSounds(item, text);
      FindBuses(item, text);
      return;
    }
    int number = 0;
    for (const std::string& line : Split(text, "\n")) ReadUse(item, ++number, Trim(line));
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
  static void FindTextIds(Item& item, std::string_view text) {
    FindInCode(text, "\"TEXT_", [&](size_t at, std::string_view before) {
      const size_t end = text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ_0123456789", at + 1);
      if (end == text.npos || text[end] != '"' || text[end - 1] == '_') return;
      const int values = before.ends_with("Format(") ? CountArguments(text.substr(end + 1)) : -1;
      item.Need({"text", std::string(text.substr(at + 1, end - at - 1)), LineAt(text, at), values});
    });
  }

  // PopUp::Named(isNew ? "Home/Welcome" : "Home/WelcomeBack")
  static void FindPopUps(Item& item, std::string_view text) {
    constexpr std::string_view kStart = "PopUp::Named(";
    FindInCode(text, kStart, [&](size_t at, std::string_view) {
      const size_t start = at + kStart.size();
      size_t end = start;
      for (int depth = 1; end < text.size(); ++end) {
        depth += (text[end] == '(') - (text[end] == ')');
        if (depth == 0) break;
      }
      const Strings parts = Split(text.substr(start, end - start), "\"");
      for (size_t i = 1; i < parts.size(); i += 2) item.Need("popup", parts[i], LineAt(text, at));
    });
  }

  // namespace AudioEvent { constexpr const char* HUD_Go = "HUD/Go";
  static void FindSounds(Item& item, std::string_view text) {
    constexpr std::string_view kStart = "constexpr const char* ";
    if (text.find("namespace AudioEvent {") == text.npos) return;
    FindInCode(text, kStart, [&](size_t at, std::string_view) {
      const Strings parts = Split(text.substr(at, text.find(';', at) - at), "\"");
      if (parts.size() == 3) item.Need("sound", parts[1], LineAt(text, at));
    });
  }

  static void FindBuses(Item& item, std::string_view text) {
    FindInCode(text, "\"Audio_", [&](size_t at, std::string_view) {
      item.Need("bus", std::string(text.substr(at + 1, text.find('"', at + 1) - at - 1)), LineAt(text, at));
    });
  }

  // Calls found(place, what stands before it on the line) wherever the text isn't in a comment.
  template <class Found>
  static void FindInCode(std::string_view text, std::string_view wanted, Found found) {
    for (size_t at = text.find(wanted); at != text.npos; at = text.find(wanted, at + 1)) {
      const size_t start = text.rfind('\n', at) + 1;
      const std::string_view before = Trim(text.substr(start, at - start));
      if (!before.starts_with("//")) found(at, before);
    }
  }

  // Those that follow up to the end of the call.
  static int CountArguments(std::string_view rest) {
    int count = 0, depth = 0;
    bool isQuoted = false;
    for (size_t i = 0; i < rest.size() && depth >= 0; ++i) {
      if (rest[i] == '\\')
        ++i;
      else if (rest[i] == '"')
        isQuoted = !isQuoted;
      else if (isQuoted)
        continue;
      else if (rest[i] == ',' && depth == 0)
        ++count;
      else
        depth += (rest[i] == '(' || rest[i] == '{' || rest[i] == '[') -
                 (rest[i] == ')' || rest[i] == '}' || rest[i] == ']');
    }
    return count;
  }
};
const AddKind<CodeUsesKind> kCodeUses;

}  // namespace
