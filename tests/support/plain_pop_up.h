// For tests of the rules, which have no studio and no makers: while the answer is kept, that look of a popup is a
// plain one.
#pragma once

#include "engine/object/content.h"

[[nodiscard]] inline auto MakePopUpPlain(const std::string& look) {
  const auto files = std::make_shared<const Content::Files>(Content::Files{
      {"templates/PopUpTemplates/" + look + ".json", R"({ "from": "PopUpTemplates/Image" })"}});
  Content::LayOver(files);
  return files;
}
