/*
 * Turns a name and a list of texts into a typed call within the game. EntrypointCallback looks the
 * name up in the table, and the target found there converts each text by the argument types of its
 * event or function. If all of them fit, RunInFrame gets the call.
 */
#include "platform/spare/native_to_cs_callback.h"

#include <map>
#include <optional>
#include <tuple>

#include "engine/base/text.h"
#include "engine/object/frame.h"
#include "platform/ios_events.h"

namespace {

using Target = std::function<void(const std::vector<std::string>& arguments)>;

// The second parameter only picks the overload by its type. Any text but "1" is false, so a bool
// always fits.
std::optional<bool> Read(const std::string& text, bool) {
  return text == "1";
}
std::optional<int> Read(const std::string& text, int) {
  return ParseInt(text);
}
std::optional<std::string> Read(const std::string& text, const std::string&) {
  return text;
}

// In the next frame, with the values that the texts stand for.
template <class... Values, size_t... Places>
Target Make(std::function<void(Values...)> call, std::index_sequence<Places...>) {
  return [call = std::move(call)](const std::vector<std::string>& texts) {
    const auto callWith = [&](const auto&... read) {
      // One value that can't be read drops the whole call. The values are copied into the queued
      // call, since the caller's texts may be gone by the next frame.
      if ((read.has_value() && ...)) RunInFrame([call, ... value = *read] { call(value...); });
    };
    // The count is checked first, because texts[Places] reads without a bounds check.
    if (texts.size() == sizeof...(Values)) callWith(Read(texts[Places], std::remove_cvref_t<Values>())...);
  };
}
template <class... Values>
Target Raises(Event<Values...>& event) {
  // Holds the event by reference: it has to live as long as the static table.
  return Make(std::function<void(Values...)>([&event](Values... values) { event(values...); }),
              std::index_sequence_for<Values...>());
}
// The function takes nothing, so a call that brings a text is dropped.
Target Calls(void (*function)()) {
  return Make(std::function<void()>(function), {});
}

const std::map<std::string_view, Target>& Targets() {
  using Events = iOSEvents;
  // Built once, on the first call. The keys are views of literals, which last as long as the
  // program.
  static const std::map<std::string_view, Target> targets{
      {"AndroidApplicationManager:OnLowMemoryWarningCallback",
       Raises(Events::ApplicationDidRecieveMemoryWarningEvent)},
      {"AndroidApplicationManager:OnLowBatteryWarningCallback",
       Raises(Events::ApplicationDidReceiveLowBatteryWarningEvent)},
      {"AndroidSpecific:KickBackOnLocaleChanged", Raises(Events::LocaleChangedEvent)},
      {"AndroidSpecific:fbDidLoginProxy", Calls(&Events::fbDidLogin)},
      {"AndroidSpecific:fbDidLogoutProxy", Raises(Events::fbDidLogoutEvent)},
      {"AndroidSpecific:fbGotUserInfoProxy", Raises(Events::fbGotUserInfoEvent)},
      {"AndroidSpecific:fbGotTokenForBusinessProxy", Raises(Events::fbGotTokenForBusinessEvent)},
      {"AndroidSpecific:fbGotUserPermissionsProxy", Raises(Events::fbGotUserPermissionsEvent)},
      {"AndroidSpecific:fbRequestPermissionProxy", Raises(Events::fbRequestPermissionEvent)},
      {"AndroidSpecific:fbRequestFriendsPermissionProxy", Raises(Events::fbRequestFriendsPermissionEvent)},
      {"AndroidSpecific:fbGetFriendProfilePicProxy", Raises(Events::fbGotFriendProfilePicEvent)},
      {"AndroidSpecific:fbGetFriendProfilePicFailedProxy", Raises(Events::fbGotFriendProfilePicFailedEvent)},
      {"AndroidSpecific:fbGotFriendsListProxy", Raises(Events::fbGotFriendsEvent)},
      {"AndroidSpecific:fbInviteFriendsSucceededProxy", Raises(Events::fbInviteFriendsSucceededEvent)},
  };
  return targets;
}

}  // namespace

void NativeToCSCallback::EntrypointCallback(std::string_view classAndMethod,
                                            const std::vector<std::string>& arguments) {
  if (const auto target = Targets().find(classAndMethod); target != Targets().end())
    target->second(arguments);
}
