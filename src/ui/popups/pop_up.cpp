/*
 * Looks up popups by name in the content files and turns their records into PopUp values, to which
 * the caller then adds the actions. A name that leads nowhere still gives a popup that can be
 * closed.
 */
#include "ui/popups/pop_up.h"

#include "engine/base/json_record.h"
#include "engine/base/log.h"
#include "engine/object/content.h"

namespace {

JsonDictPtr FindRecord(const std::string& name) {
  // The last slash divides file from record: "Home/QuitApp" is QuitApp in popups/Home.json. A name
  // without a slash finds nothing.
  const size_t slash = name.rfind('/');
  const auto file =
      slash == name.npos ? nullptr : Content::ReadObject("popups/" + name.substr(0, slash) + ".json");
  return file ? file->FindDict(name.substr(slash + 1)) : nullptr;
}

}  // namespace

bool PopUp::Exists(const std::string& name) {
  return FindRecord(name) != nullptr;
}

PopUp PopUp::Named(const std::string& name) {
  PopUp popUp;
  const JsonDictPtr record = FindRecord(name);
  if (!record) {
    LogError("There is no popup {0}", name);
    popUp.ConfirmText = "TEXT_BUTTON_OK";  // so that the player gets rid of it
    return popUp;
  }
  // Asset fields are written in the file as paths, and this loads each as the field's own type. A
  // value that isn't a string leaves the field as it was.
  JsonRecordReader reader({}, [](const JsonValue& value, const FieldType& type, void* field) {
    const auto* path = value.As<std::string>();
    if (path) static_cast<AssetBase*>(field)->SetShared(Assets::Load(type.Target, *path));
  });
  reader.ReadFields(*record, RecordFields<PopUp>(), &popUp);
  return popUp;
}

std::string PopUp::ToString() const {
  const auto describe = [](const PopUpButtonAction& action) { return action ? "some" : "none"; };
  return "POPUP: > title: " + Title + "\n> body: " + BodyText +
         "\n> CancelAction: " + describe(CancelAction) + "\n> ConfirmAction: " + describe(ConfirmAction) +
         "\n> SocialAction: " + describe(SocialAction) + "\n";
}
