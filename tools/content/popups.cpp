// Popups. content/popups/Upgrades.json holds those that code calls "Upgrades/...", each a record with fields
// of PopUp (src/ui/popups/pop_up.h):
//
//   { "Buy": { "Title": "TEXT_BUY_TITLE", "BodyText": "TEXT_BUY_BODY", "ConfirmText": "TEXT_BUTTON_BUY" } }
#include "content/kind.h"
#include "ui/popups/pop_up.h"

namespace {

class PopUpKind : public Kind {
 public:
  std::string Name() const override { return "popups"; }
  Strings Sources() const override { return {"popups/*.json"}; }

  void Make(Item& item) override {
    // The file goes on unchanged; what is read below serves to check it and to define names such
    // as "Upgrades/Buy".
    item.Write(item.Path(), item.Text());
    const JsonValue json = item.Json();
    const auto* records = json.As<JsonDictPtr>();
    // Without an object there are no records to go through, so this ends the whole file, while a
    // bad record below is noted and the loop goes on.
    if (!records) throw Mistake{item.Path(), 1, "needs an object with a popup for each name"};
    for (const auto& [name, record] : (*records)->Keys()) {
      item.Define("popup", item.Name() + "/" + name, record.Line());
      if (record.As<JsonDictPtr>())
        Check(item, record);
      else
        item.Mistake(record.Line(), name + " needs an object");
    }
  }

 private:
  static void Check(Item& item, const JsonValue& record) {
    // A string that arrives here is taken for the name of a texture, which then has to exist.
    JsonRecordReader reader(item.Problems(), [&](const JsonValue& value, const FieldType&, void*) {
      if (const auto* picture = value.As<std::string>()) item.Need("texture", *picture, value.Line());
    });
    // Dropped after reading, which is done for the checks alone.
    PopUp popUp;
    reader.ReadValue(record, FieldTypeOf<PopUp>(), &popUp);
    item.NeedNamed(record, FieldTypeOf<PopUp>());
  }
};
const AddKind<PopUpKind> kPopUps;

}  // namespace
