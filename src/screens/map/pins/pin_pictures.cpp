#include "screens/map/pins/pin_pictures.h"

#include "engine/kit/sprite.h"
#include "race/race_event_top_level_category.h"

static bool Show(Sprite& sprite, const std::string& name, float scale) {
  const Asset<Texture> picture = name.empty() ? nullptr : Texture::Load("Career/HighResPins/" + name);
  sprite.SetShown(static_cast<bool>(picture));
  if (picture) sprite.Show(picture, scale);
  return sprite.IsShown();
}

// These are stored half as wide as they look.
void PinPictures::ShowBackground(Sprite& sprite, const RaceEventData& event, float scale) {
  if (Show(sprite, event.Parent()->GetBackgroundTextureName(event), scale))
    sprite.SetWidth(2 * sprite.Width());
}

// A feature car stands on its narrow shield until its own icon has come.
void PinPictures::ShowEmblem(Sprite& sprite, const RaceEventData& event, float scale) {
  Show(sprite, event.Parent()->GetOverlayTextureName(event),
       event.IsFeatureCarEvent() ? 0.75f * scale : scale);
}

void PinPictures::ShowBoss(Sprite& sprite, const RaceEventData& event, float scale) {
  Show(sprite, event.Parent()->GetBossTextureName(event), scale);
}
