#include "engine/app/message_box.h"

#include <SDL.h>
#include <langinfo.h>
#include <locale.h>

#include <csignal>
#include <cstdlib>
#include <optional>

#include "engine/app/app.h"
#include "engine/base/text.h"

// Some boxes make a line of each paragraph, however far that leads off the screen.
static std::string InLines(const std::string& text) {
  constexpr size_t kMostCharacters = 64;
  std::string lines;
  size_t length = 0;
  for (const std::string& word : Split(text, " ")) {
    const size_t more = CountCharacters(word) + 1;
    const bool isFull = length > 0 && length + more > kMostCharacters;
    if (length > 0) lines += isFull ? "\n" : " ";
    lines += word;
    length = isFull ? more : length + more;
  }
  return lines;
}

// The box hears of no signal, so that one which asks the game to quit must end it.
class DeadlySignals {
 public:
  DeadlySignals() {
    for (size_t i = 0; i < std::size(kSignals); ++i) {
      mBefore[i] = std::signal(kSignals[i], SIG_DFL);
      if (mBefore[i] == SIG_IGN) std::signal(kSignals[i], SIG_IGN);  // chosen by nohup
    }
  }
  ~DeadlySignals() {
    for (size_t i = 0; i < std::size(kSignals); ++i) std::signal(kSignals[i], mBefore[i]);
  }

 private:
  static constexpr int kSignals[] = {SIGHUP, SIGINT, SIGTERM};
  void (*mBefore[std::size(kSignals)])(int);
};

// The box is drawn in the system's locale. Without UTF-8, as in C or in one that was never generated, each line would end
// at its first letter beyond ASCII.
class ReadableLocale {
 public:
  ReadableLocale() : mIsNeeded(!KnowsAllLetters()) {
    if (!mIsNeeded) return;
    if (const char* before = std::getenv(kName)) mBefore = before;
    setenv(kName, "C.UTF-8", 1);
  }
  ~ReadableLocale() {
    if (mBefore)
      setenv(kName, mBefore->c_str(), 1);
    else if (mIsNeeded)
      unsetenv(kName);
  }

 private:
  static constexpr const char* kName = "LC_ALL";

  static bool KnowsAllLetters() {
    const locale_t locale = newlocale(LC_ALL_MASK, "", nullptr);
    if (!locale) return false;
    const bool isUtf8 = std::string_view(nl_langinfo_l(CODESET, locale)) == "UTF-8";
    freelocale(locale);
    return isUtf8;
  }

  const bool mIsNeeded;
  std::optional<std::string> mBefore;
};

void MessageBox::Tell(const std::string& text) {
  Ask(text, {"OK"});
}

int MessageBox::Ask(const std::string& text, const std::vector<std::string>& answers) {
  if (App::IsHeadless()) return -1;
  const std::string lines = InLines(text);
  std::vector<SDL_MessageBoxButtonData> buttons;
  for (const std::string& answer : answers)
    buttons.push_back({.flags = 0, .buttonid = static_cast<int>(buttons.size()), .text = answer.c_str()});
  buttons.front().flags = SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT | SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
  const SDL_MessageBoxData box{.flags = SDL_MESSAGEBOX_WARNING,
                               .window = SDL_GL_GetCurrentWindow(),  // or it might lie behind the game
                               .title = "Vexa",
                               .message = lines.c_str(),
                               .numbuttons = static_cast<int>(buttons.size()),
                               .buttons = buttons.data(),
                               .colorScheme = nullptr};
  int answer = -1;
  const DeadlySignals signals;
  const ReadableLocale locale;
  SDL_ShowMessageBox(&box, &answer);
  return answer;
}
