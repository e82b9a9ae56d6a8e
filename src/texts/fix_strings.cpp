#include "texts/fix_strings.h"

#include "engine/base/text.h"

namespace {

enum class Where { Anywhere, Start, End };

// A problem and its repair, which is repeated until the problem is gone.
struct Handler {
  std::string_view Problem, Repair;
  Where Place = Where::Anywhere;

  bool Finds(std::string_view text) const {
    switch (Place) {
      case Where::Start:
        return text.starts_with(Problem);
      case Where::End:
        return text.ends_with(Problem);
      default:
        return text.find(Problem) != std::string_view::npos;
    }
  }
  std::string Mend(std::string_view text) const {
    if (Place == Where::Anywhere) return Replace(text, Problem, Repair);
    return std::string(text.substr(Place == Where::Start ? 1 : 0, text.size() - 1));
  }
};

constexpr Handler kHandlers[] = {
    {"  ", " "},
    {" \n", "\n"},
    {"\n ", "\n"},
    {"\u2013", "-"},
    {"\u201C", "\""},
    {"\u201D", "\""},
    {"\u2026", "..."},
    {"N2O", "N\u2082O"},
    {" ", "", Where::Start},
    {" ", "", Where::End},
    {"\n", "", Where::End},
    // French puts a space before these, which must not end up at the start of a line.
    {" :", "\u00A0:"},
    {" ;", "\u00A0;"},
    {" !", "\u00A0!"},
    {" ?", "\u00A0?"},
};

}  // namespace

// Only what was wrong with the text as it was loaded is mended, not what a repair brings to light: a text
// that ends in a line feed and a space keeps the line feed.
std::string FixStrings::Fix(std::string text) {
  const std::string loaded = text;
  for (const Handler& handler : kHandlers)
    if (handler.Finds(loaded))
      while (handler.Finds(text)) text = handler.Mend(text);
  return text;
}

void FixStrings::Run(TextTable& strings) {
  for (auto& [id, text] : strings) text = Fix(std::move(text));
}
