// A picture of a race, framed like a print. The window grows with a wide one.
#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/popups/pop_up_dialogue.h"

class FeatureRaceScreenshotPopup : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;

 private:
  Ref<Sprite> Polaroid;
  Vector2 PolaroidBorder{0};
  float ScaleImageMinWidth = 1.8f;
  float LargestImage = 0;  // its width, whatever the game's window is
  float Zoom = 1;          // towards the car, which crosses the line in the middle

  FIELDS(PopUpDialogue, Polaroid, PolaroidBorder, ScaleImageMinWidth, LargestImage, Zoom)
};
COMPONENT(FeatureRaceScreenshotPopup)

void FeatureRaceScreenshotPopup::Setup(std::shared_ptr<const PopUp> popUp) {
  const float width = std::min(popUp->ImageWidth, LargestImage);
  WindowPane->Width += std::max(width - ScaleImageMinWidth, 0.0f);
  SceneObjectHelper::SetLocalX(WindowPane->Owner(), -WindowPane->Width / 2);
  PopUpDialogue::Setup(std::move(popUp));
  const Vector2 size = Image->GetSize() * std::min(LargestImage / Image->Width(), 1.0f);
  Image->SetSize(size.x, size.y);
  if (const Texture* picture = Image->Shown()) {
    const Vector2 whole(picture->Width(), picture->Height()), seen = whole / Zoom;
    Image->Window = {(whole.x - seen.x) / 2, (whole.y + seen.y) / 2, seen.x, seen.y};
  }
  Polaroid->SetSize(size.x + PolaroidBorder.x, size.y + PolaroidBorder.y);
}
