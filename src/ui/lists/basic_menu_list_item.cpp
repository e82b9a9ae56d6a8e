/*
 * Fills a tile with its name and picture and decides which overlays lie on it. Both forms of
 * Create go through CreateCommon, which clears what the last use left behind, and then BaseCreate,
 * which shows the tile. The flags in mShown are the record of what should be seen, and
 * UpdateOverlays carries them over to the sprites. A picture that comes from a provider arrives
 * later through PictureArrived, and Shutdown cancels the fetch.
 */
#include "ui/lists/basic_menu_list_item.h"

#include "core/scene/scene_object_helper.h"
#include "engine/draw/shading/material.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/lists/i_texture_provider.h"
#include "ui/lists/new_icon_bounce.h"

COMPONENT(BasicMenuListItem)

namespace {

constexpr Colour kTextColour = Colours::White, kDimTextColour{1, 1, 1, 0.25f};

// Of all tiles; the menu background makes them.
Asset<Material> gLights, gDividers;

}  // namespace

BasicMenuListItem::~BasicMenuListItem() = default;

// A tile takes these up in the Create that is handed its picture, so they must be set before it.
// Because the materials are shared, SetMaterialTints then recolours every tile that has them in
// one call.
void BasicMenuListItem::OverrideMaterialsForTinting(Asset<Material> lights, Asset<Material> dividers) {
  gLights = std::move(lights);
  gDividers = std::move(dividers);
}

void BasicMenuListItem::SetMaterialTints(Colour tint) {
  if (gLights) gLights->SetColour("_Tint", tint);
  if (gDividers) gDividers->SetColour("_Tint", tint);
}

// ---- Making one

void BasicMenuListItem::CreateCommon(int index, const std::string& label, Options options,
                                     bool alreadyTranslated) {
  // Read on the first use only. Later the text may still be moved down by a press and the picture
  // replaced, and reading them again would make that the new resting state.
  if (!std::exchange(mKnowsTemplate, true)) {
    mTextPosition = text->Owner()->LocalPosition();
    mOwnPicture = Overlay->Picture;
  }
  mIndex = index;
  EndFade();
  // No badge of the previous use may survive, so callers set padlocks and the like after Create.
  mShown = {};
  const std::string translated = LocalisationManager::TranslateUnless(alreadyTranslated, label);
  Owner()->SetName("Item: <" + translated + ">");
  text->Text = options & ShouldToUpper ? ToUpper(translated) : translated;
}

void BasicMenuListItem::Create(int index, const std::string& label, const Asset<Texture>& picture,
                               float width, Options options, bool alreadyTranslated) {
  CreateCommon(index, label, options, alreadyTranslated);
  ShowPicture(picture);
  // Set before BaseCreate, because that calls Show, which switches the overlays on from these
  // flags.
  mShown[Picture] = true;
  BaseCreate(width, options);
  if (gLights)
    for (Sprite* light :
         std::initializer_list<Sprite*>{LeftEdge, LeftSpacerHit, CentralSpriteHit, RightSpacerHit, RightEdge})
      light->SetSharedMaterial(gLights);
  if (gDividers)
    for (Sprite* divider : std::initializer_list<Sprite*>{LeftSpacer, RightSpacer})
      divider->SetSharedMaterial(gDividers);
}

void BasicMenuListItem::Create(int index, const std::string& label,
                               std::unique_ptr<ITextureProvider> provider, float width, Options options) {
  CreateCommon(index, label, options, false);
  BaseCreate(width, options);
  mProvider = std::move(provider);
  mProvider->StartFetch({this, &BasicMenuListItem::PictureArrived});
  // StartFetch may already have delivered the picture, in which case there is nothing to wait for.
  if (!Loaded()) StartRoutine(ShowLoadingAfterAWhile(), "Loading");
}

Routine BasicMenuListItem::ShowLoadingAfterAWhile() {
  // A picture that arrives within 0.2 seconds never lets the loading overlay flash up.
  co_await Seconds{0.2f};
  if (Loaded()) co_return;
  mShown[Loading] = true;
  UpdateOverlays(true);
}

void BasicMenuListItem::PictureArrived(Asset<Texture> picture) {
  mShown[Loading] = false;
  // Also set when the picture is null: the tile then counts as loaded and shows its template's
  // own.
  mShown[Picture] = true;
  ShowPicture(picture);
  UpdateOverlays(true);
}

void BasicMenuListItem::ShowPicture(const Asset<Texture>& picture) {
  Overlay->Show(picture ? picture : mOwnPicture);
}

void BasicMenuListItem::Shutdown() {
  if (mProvider) mProvider->CancelFetch();
  mProvider.reset();
  Overlay->Picture = mOwnPicture;
}

// ---- What lies over it

std::array<Sprite*, BasicMenuListItem::KindCount> BasicMenuListItem::Overlays() const {
  // UpdateOverlays pairs these with mShown by position, so the order must be that of Kind.
  return {Overlay,           LoadingOverlay,          LockedOverlay,      NewOverlay,
          FeatureCarOverlay, FutureFeatureCarOverlay, SpecialOfferOverlay};
}

void BasicMenuListItem::UpdateOverlays(bool fade) {
  if (fade) StartFade();
  const std::array<Sprite*, KindCount> overlays = Overlays();
  for (size_t i = 0; i < overlays.size(); ++i) overlays[i]->Owner()->SetActive(mShown[i]);
}

void BasicMenuListItem::ShowOverlay(Kind kind, bool show) {
  mShown[kind] = show;
  UpdateOverlays();
}

void BasicMenuListItem::SetText(const std::string& finishedText) {
  text->Text = finishedText;
}

void BasicMenuListItem::ShowNew(bool show) {
  ShowOverlay(New, show);
  if (show) NewOverlay->Get<NewIconBounce>()->Reset();
}

void BasicMenuListItem::ShowSpecialOfferOverlay(bool show, float depth) {
  ShowOverlay(SpecialOffer, show);
  SpecialOfferOverlay->Get<NewIconBounce>()->SetDepth(depth);
}

void BasicMenuListItem::Show() {
  UpdateOverlays();
  text->Owner()->SetActive(true);
  GenericListItem::Show();
}

void BasicMenuListItem::Hide() {
  // mShown is left alone, so that Show brings back the same overlays.
  for (Sprite* overlay : Overlays()) overlay->Owner()->SetActive(false);
  text->Owner()->SetActive(false);
  GenericListItem::Hide();
}

// ---- Its state

void BasicMenuListItem::GreyOutThisItem(bool greyedOut) {
  // The old flag is needed for the comparison, so the base call comes after it. Without a change,
  // the tint stays as it is.
  if (greyedOut != _thisIsGreyedOut) text->Tint = greyedOut ? kDimTextColour : kTextColour;
  GenericListItem::GreyOutThisItem(greyedOut);
}

void BasicMenuListItem::AdjustToBe(BaseRuntimeControl::State state) {
  using State = BaseRuntimeControl::State;
  GenericListItem::AdjustToBe(state);
  if (state == State::Active) {
    // A press that was under way is dropped, and the pressed look has to be undone with it.
    Pressed = false;
    AdjustForNewPressedState();
  }
  if (state == State::Pressed) text->Tint = kTextColour;
  if (state == State::Disabled) text->Tint = kDimTextColour;
}

void BasicMenuListItem::AdjustForNewPressedState() {
  GenericListItem::AdjustForNewPressedState();
  const bool isDown = Pressed && !_thisIsGreyedOut;
  if (!_thisIsGreyedOut) text->Tint = isDown ? Colours::Grey : kTextColour;
  // Worked out from the template's position, not the present one, so repeated calls don't add up:
  // a pressed text is always 0.01 lower, and a released one is back exactly. A greyed out tile
  // never looks pressed, and its text keeps the dim tint.
  text->Owner()->SetLocalPosition(mTextPosition - Vector3(0, isDown ? 0.01f : 0, 0));
  text->Owner()->SetLocalScale(isDown ? 0.95f : 1);
  Overlay->Owner()->SetLocalScale(isDown ? Vector3(0.9f, 0.9f, 1) : Vector3(1));
  for (const Sprite* overlay : std::initializer_list<Sprite*>{Overlay, LoadingOverlay, LockedOverlay})
    SceneObjectHelper::SetLocalY(overlay->Owner(), isDown ? 0.05f : 0.07f);
  ShowOpacity();
}

void BasicMenuListItem::OnFrame() {
  GenericListItem::OnFrame();
  // Repeated in each frame, since the opacity changes while a fade runs.
  ShowOpacity();
}

void BasicMenuListItem::ShowOpacity() {
  // A press halves the colour of the picture but not its alpha, which belongs to the fade.
  const float light = Pressed && !_thisIsGreyedOut ? 0.5f : 1;
  Overlay->Tint = {light, light, light, Opacity()};
  // Badges stay bright on a tile that is greyed out, but not in a list that hears nothing.
  for (Sprite* badge : std::initializer_list<Sprite*>{NewOverlay, FeatureCarOverlay, FutureFeatureCarOverlay,
                                                      SpecialOfferOverlay})
    badge->Tint.A = _thisIsDisabled ? Opacity() : 1;
}
