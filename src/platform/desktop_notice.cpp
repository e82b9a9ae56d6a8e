#include "platform/desktop_notice.h"

#include <SDL.h>

#include <cstdlib>

#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {

// Looked up while the game runs, so that it also runs without. The libraries that it is built on are found through it: had
// the program begun to end, one that is opened again would start anew, and crash.
class NotifyLibrary {
 public:
  NotifyLibrary() : mLibrary(SDL_LoadObject("libnotify.so.4")) {
    if (!mLibrary) {
      LogInfo("Reminders aren't shown: {0}", SDL_GetError());
      return;
    }
    Find("notify_notification_new", mNew);
    Find("notify_notification_show", mShow);
    Find("g_object_unref", mRelease);
    int (*init)(const char*) = nullptr;
    Find("notify_init", init);
    mWorks = init && mNew && mShow && mRelease && init("Vexa");
  }

  void Show(const std::string& text) const {
    if (!mWorks) return;
    void* notice = mNew("Vexa", (Has("body-markup") ? AsMarkup(text) : text).c_str(), nullptr);
    if (!mShow(notice, nullptr)) LogInfo("Nobody on this desktop shows reminders");
    mRelease(notice);
  }

 private:
  struct List {  // the library's own
    const char* Text;
    List *Next, *Previous;
  };

  // Whether those who show notices on this desktop can do that.
  bool Has(std::string_view ability) const {
    List* (*ask)() = nullptr;
    void (*freeText)(void*) = nullptr;
    void (*freeList)(List*, void (*)(void*)) = nullptr;
    Find("notify_get_server_caps", ask);
    Find("g_free", freeText);
    Find("g_list_free_full", freeList);
    if (!ask || !freeText || !freeList) return false;
    List* const all = ask();
    const List* each = all;
    while (each && each->Text != ability) each = each->Next;
    const bool hasIt = each != nullptr;
    freeList(all, freeText);
    return hasIt;
  }

  static std::string AsMarkup(const std::string& text) {
    return Replace(Replace(Replace(text, "&", "&amp;"), "<", "&lt;"), ">", "&gt;");
  }

  template <class Function>
  void Find(const char* name, Function& function) const {
    function = reinterpret_cast<Function>(SDL_LoadFunction(mLibrary, name));
  }

  void* mLibrary;
  void* (*mNew)(const char* title, const char* text, const char* icon) = nullptr;
  int (*mShow)(void* notice, void** error) = nullptr;
  void (*mRelease)(void* object) = nullptr;
  bool mWorks = false;
};

// Asked without one, the library would start one of its own.
bool HasMessageBus() {
  const char* folder = std::getenv("XDG_RUNTIME_DIR");
  return std::getenv("DBUS_SESSION_BUS_ADDRESS") || (folder && FileExists(std::string(folder) + "/bus"));
}

}  // namespace

void ShowDesktopNotice(const std::string& text) {
  if (!HasMessageBus()) return;
  // It stays: GNOME takes a notice back when its sender leaves the bus.
  static const auto* library = new NotifyLibrary;
  library->Show(text);
}
