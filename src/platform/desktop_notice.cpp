#include "platform/desktop_notice.h"

#include <SDL.h>

#include <cstdlib>

#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace {

// Looked up while the game runs, so that it also runs without.
class NotifyLibrary {
 public:
  NotifyLibrary()
      : mNotify(SDL_LoadObject("libnotify.so.4")), mObjects(SDL_LoadObject("libgobject-2.0.so.0")) {
    if (!mNotify || !mObjects) {
      LogInfo("Reminders aren't shown: {0}", SDL_GetError());
      return;
    }
    Find(mNotify, "notify_notification_new", mNew);
    Find(mNotify, "notify_notification_show", mShow);
    Find(mObjects, "g_object_unref", mRelease);
    int (*init)(const char*) = nullptr;
    Find(mNotify, "notify_init", init);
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
    Find(mNotify, "notify_get_server_caps", ask);
    Find(mObjects, "g_free", freeText);
    Find(mObjects, "g_list_free_full", freeList);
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
  static void Find(void* library, const char* name, Function& function) {
    function = reinterpret_cast<Function>(SDL_LoadFunction(library, name));
  }

  void *mNotify, *mObjects;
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
