/*
 * Draws a plate in three layers into a borrowed target, reads that back into a texture, and hands
 * it out. RenderImmediate does this at once and also answers the Ask for plate pictures. The
 * player's and the opponent's plates go through Render instead, which leaves the drawing to the
 * plate's own RenderDeferred and has Keep store a copy. The text sprite and its camera are shared
 * by all plates, so DrawText sets them up anew each time.
 */
#include "visuals/snapshots/number_plate_manager.h"

#include "engine/base/at_start.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/kit/text_sprite.h"
#include "handover/plates.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"

COMPONENT(NumberPlateManager)

namespace {
constexpr int kFineness = 4;
constexpr const char* kWithoutText = "V-E-X-A";
}  // namespace

AT_START {
  // A scene that is shown by itself has no manager, and blank plates.
  Ask::PictureOfPlate.AnswerWith([](const NumberPlateLook& plate) -> Asset<Texture> {
    if (NumberPlateManager::IfThere()) return NumberPlateManager::Instance().RenderImmediate(plate);
    return std::make_shared<Texture>(Image(1, 1, plate.BackgroundColor));
  });
}

void NumberPlateManager::OnCreate() {
  mBackground = std::make_shared<Material>(BackgroundShader);
  mBorder = std::make_shared<Material>(BorderShader);
  // The scale as it was laid out has to be kept, because DrawText overwrites the object's own with
  // each plate.
  mTextScale = PlateText->Owner()->LocalScale();
}

Asset<Texture> NumberPlateManager::RenderImmediate(const NumberPlateLook& plate) {
  // At a fineness of 4 this is 512 by 256 pixels, while the finished picture gives its size as 128
  // by 64.
  const Asset<RenderTarget> target =
      RenderTarget::Borrow(kWidth * kFineness, kHeight * kFineness, {PixelFormat::Rgb8});
  BasePlatform::ActivePlatform().PrepareRenderTexture(*target);

  mBackground->SetColour("_Color", plate.BackgroundColor);
  // The order of the layers matters: the background fills the target, the border goes over it, and
  // the text comes last.
  Draw::Blit(nullptr, target.Get(), mBackground.Get());
  mBorder->SetColour("_Tint", plate.BorderColor);
  Draw::Blit(BorderTexture, target.Get(), mBorder.Get());
  DrawText(plate, target);

  const auto picture =
      std::make_shared<Texture>(target->Read(), "NumberPlateManager.RenderImmediate()", PixelFormat::Rgb8);
  picture->SetSize(kWidth, kHeight);
  picture->SetFilter(TextureFilter::Mipmaps);
  return picture;
}

void NumberPlateManager::DrawText(const NumberPlateLook& plate, const Asset<RenderTarget>& target) {
  PlateText->Text = plate.Text.empty() ? kWithoutText : plate.Text;
  PlateText->Tint = plate.TextColor;
  // A text of width 1.25 where TextWidth is 1 gets 0.8 of its x scale and keeps its height.
  // Shorter texts get a factor of 1 and aren't stretched.
  const float width = PlateText->WidthOf(PlateText->Text) * mTextScale.x;
  PlateText->Owner()->SetLocalScale(mTextScale * Vector3(width > TextWidth ? TextWidth / width : 1, 1, 1));

  // Shown just for this one drawing, so that the sprite doesn't turn up in other cameras.
  PlateText->SetShown(true);
  PlateCamera->Target = target;
  PlateCamera->Draw();
  // The camera lets go of the target, which is only borrowed.
  PlateCamera->Target = nullptr;
  PlateText->SetShown(false);
}

void NumberPlateManager::RenderPlayerNumberPlate(NumberPlateRendered callback) {
  const PlayerProfile* player = PlayerProfile::Active();
  const CarGaragePtr car = player ? player->GetCurrentCar() : nullptr;
  NumberPlate plain;
  RenderPlayerNumberPlate(car ? car->NumberPlate : plain, std::move(callback));
}

void NumberPlateManager::RenderPlayerNumberPlate(NumberPlate& plate, NumberPlateRendered callback) {
  Render(&NumberPlateManager::PlayerNumPlate, plate, callback);
}

void NumberPlateManager::RenderOpponentNumberPlate(NumberPlate& plate, NumberPlateRendered callback) {
  Render(&NumberPlateManager::OpponentNumPlate, plate, callback);
}

void NumberPlateManager::Render(Kept kept, NumberPlate& plate, const NumberPlateRendered& callback) {
  plate.Destroy();
  // Keep is handed over ahead of the caller's callback; kept says which of the two members it
  // fills.
  plate.RenderDeferred({this, &NumberPlateManager::Keep, kept});
  plate.RenderDeferred(callback);
}

void NumberPlateManager::Keep(Kept kept, NumberPlate& plate) {
  this->*kept = plate;
}
