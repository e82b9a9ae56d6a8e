/*
 * Fills the base class's scrolling text with the credits, and hangs the studios' logos on the same
 * scroll. The table of studios becomes a flat list of lines, in which an empty string is a gap and
 * text ids give way to their translations. SetupVariables sets the range of the scroll and places
 * the logos, and SetupTextItems writes the lines, with room for the logos after the first two.
 */
#include "screens/home/credits_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(CreditsController)

namespace {

// Text ids are translated, and everything else is a name.
struct Role {
  const char* Heading;
  std::vector<const char*> Names;
};
struct Studio {
  const char* Name;
  std::vector<Role> Roles;
};

const Studio kStudios[] = {
    {"TWO LANES STUDIO",
     {{"TEXT_CREDITS_CONTROLLER_DESIGN", {"TEXT_CREDITS_CONTROLLER_DESIGN_TEAM"}},
      {"TEXT_CREDITS_CONTROLLER_PROGRAMMING", {"TEXT_CREDITS_CONTROLLER_PROGRAMMING_TEAM"}},
      {"TEXT_CREDITS_CONTROLLER_PICTURES", {"TEXT_CREDITS_CONTROLLER_PICTURES_TEAM"}},
      {"TEXT_CREDITS_CONTROLLER_TESTING", {"TEXT_CREDITS_CONTROLLER_TESTING_TEAM"}}}},
    {"GREEN LIGHT SOUND", {{"TEXT_CREDITS_CONTROLLER_SOUND", {"TEXT_CREDITS_CONTROLLER_SOUND_TEAM"}}}},
    {"OPEN SOURCE",
     {{"TEXT_CREDITS_CONTROLLER_FONTS",
       {"Roboto Condensed · Google · Apache License 2.0", "Symbola · George Douros"}},
      {"TEXT_CREDITS_CONTROLLER_LIBRARIES",
       {"SDL, SDL_image · Sam Lantinga · zlib License", "OpenAL Soft · GNU Library General Public License",
        "FreeType · The FreeType Project · FreeType License", "HarfBuzz · Behdad Esfahbod · Old MIT License",
        "libepoxy · Intel · MIT License", "GLM · G-Truc Creation · MIT License",
        "JSON for Modern C++ · Niels Lohmann · MIT License", "libcurl · Daniel Stenberg · curl License",
        "OpenSSL · The OpenSSL Project · Apache License 2.0", "Dear ImGui · Omar Cornut · MIT License",
        "zlib · Jean-loup Gailly, Mark Adler · zlib License"}},
      {"TEXT_CREDITS_CONTROLLER_THANKS", {"TEXT_CREDITS_CONTROLLER_THANKS_TO"}}}},
};

std::string Shown(std::string_view text) {
  return text.starts_with("TEXT_") ? LocalisationManager::Translate(text) : std::string(text);
}

// In a narrow window the pictures on both sides are smaller, and closer to its edges.
void KeepBesideTheNames(SceneObject& picture) {
  constexpr float kUsualWidth = 6.4f;
  // Wider windows count as 6.4, which makes the scale 1 and leaves a picture where it was.
  const float width = std::min(GUICamera::ScreenWorldWidth(), kUsualWidth);
  const float scale = std::pow(width / kUsualWidth, 1.5f);
  Vector3 place = picture.LocalPosition();
  if (place.x == 0) return;
  // The distance to the edge shrinks with the picture. At a width of 3.6 the scale is about 0.42,
  // so a picture at 2.2, which is 1.0 from the usual edge at 3.2, goes to 1.8 - 0.42 = 1.38. The
  // sign keeps it on its own side.
  place.x = std::copysign(width / 2 - (kUsualWidth / 2 - std::abs(place.x)) * scale, place.x);
  picture.SetLocalPosition(place);
  // This multiplies the scale that is there, so a second call for the same picture would shrink it
  // again.
  picture.SetLocalScale(picture.LocalScale() * scale);
}

}  // namespace

void CreditsController::SetupVariables() {
  textItemGap = 0.3f;
  topVisible = 0.55f * GUICamera::ScreenWorldHeight();
  bottomVisible = startOffset = -topVisible;
  for (const Ref<Sprite>& logo : StudioLogos) {
    logo->Owner()->SetParent(textScrollParent, false);
    KeepBesideTheNames(*logo->Owner());
  }
}

void CreditsController::SetupTextItems() {
  const auto add = [this](std::string text, size_t gapsAfter = 0) {
    textItems.push_back(std::move(text));
    // The gaps come on top of the text itself, so add("", 1) leaves two empty lines.
    textItems.resize(textItems.size() + gapsAfter);
  };
  // The studios' logos stand in the gaps.
  add(Shown("TEXT_CREDITS_CONTROLLER_GAME_BY"), 4);
  add(Shown("TEXT_CREDITS_CONTROLLER_SOUND_BY"), 5);
  for (const Studio& studio : kStudios) {
    add(std::string("@") + studio.Name);
    for (const Role& role : studio.Roles) {
      add("");
      add(ToUpper(Shown(role.Heading)));
      for (const char* name : role.Names) add(Shown(name));
    }
    add("", 1);
  }
  add(Shown("TEXT_CREDITS_CONTROLLER_CLOSING"));
  add(Shown("TEXT_CREDITS_CONTROLLER_ALL_RIGHTS_RESERVED"), 1);
  add(Shown("TEXT_LEGAL_FICTITIOUS_CHARACTERS"));
}
