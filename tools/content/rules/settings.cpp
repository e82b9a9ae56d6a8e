#include "content/kind.h"

namespace {

// Small settings that builder and game share. They are copied as they are.
class SettingsKind : public Kind {
 public:
  std::string Name() const override { return "settings"; }
  Strings Sources() const override { return {"settings/*.json"}; }
  Strings Needed() const override {
    return {"settings/accounts.json", "settings/links.json", "settings/servers.json", "settings/signing.json",
            "settings/social.json"};
  }
  void Make(Item& item) override {
    item.Json();  // only to see whether it can be read
    item.Write(item.Path(), item.Text());
  }
};
const AddKind<SettingsKind> kSettings;

}  // namespace
