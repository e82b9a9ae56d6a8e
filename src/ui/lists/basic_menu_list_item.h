// A tile with a picture and a name, and badges over the picture: a padlock, NEW, an offer.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "ui/lists/generic_list_item.h"

class ITextureProvider;
class Material;
class TextSprite;

class BasicMenuListItem : public GenericListItem {
 public:
  ~BasicMenuListItem() override;

  // One of these, each time the tile is taken from the cache. Without a picture it shows its template's.
  void Create(int index, const std::string& text, const Asset<Texture>& picture, float width, Options options,
              bool alreadyTranslated = false);
  // One whose picture is still to come.
  void Create(int index, const std::string& text, std::unique_ptr<ITextureProvider> provider, float width,
              Options options);

  void SetText(const std::string& finishedText);
  int Index() const { return mIndex; }
  bool Loaded() const { return mShown[Picture]; }
  bool Ready() const override { return Loaded(); }

  void Lock(bool show) { ShowOverlay(Padlock, show); }
  void ShowNew(bool show);
  void ShowFeatureCarOverlay(bool show) { ShowOverlay(FeatureCar, show); }
  void ShowFutureFeatureCarOverlay(bool show) { ShowOverlay(FutureFeatureCar, show); }
  void ShowSpecialOfferOverlay(bool show, float depth);

  void GreyOutThisItem(bool greyedOut) override;
  void AdjustToBe(BaseRuntimeControl::State state) override;
  void Show() override;
  void Hide() override;
  void Shutdown() override;

  // What all tiles of the menus share, so that they can be tinted together: the lights behind pressed tiles,
  // and the dividers.
  static void OverrideMaterialsForTinting(Asset<Material> lights, Asset<Material> dividers);
  static void SetMaterialTints(Colour tint);

 private:
  // What lies over the tile, in the order of Overlays().
  enum Kind { Picture, Loading, Padlock, New, FeatureCar, FutureFeatureCar, SpecialOffer, KindCount };
  std::array<Sprite*, KindCount> Overlays() const;

  void CreateCommon(int index, const std::string& text, Options options, bool alreadyTranslated);
  void ShowOverlay(Kind kind, bool show);
  void UpdateOverlays(bool fade = false);
  void ShowPicture(const Asset<Texture>& picture);
  void PictureArrived(Asset<Texture> picture);
  Routine ShowLoadingAfterAWhile();
  void ShowOpacity();
  void AdjustForNewPressedState() override;
  void OnFrame() override;

  Ref<Sprite> Overlay, LoadingOverlay, LockedOverlay, NewOverlay, FeatureCarOverlay, FutureFeatureCarOverlay,
      SpecialOfferOverlay;
  Ref<TextSprite> text;

  int mIndex = -1;
  std::array<bool, KindCount> mShown{};
  std::unique_ptr<ITextureProvider> mProvider;
  // As the template has them: a tile that comes from the cache may have been left pressed.
  bool mKnowsTemplate = false;
  Vector3 mTextPosition{0};
  Asset<Texture> mOwnPicture;

  FIELDS(GenericListItem, Overlay, LoadingOverlay, LockedOverlay, NewOverlay, FeatureCarOverlay,
         FutureFeatureCarOverlay, SpecialOfferOverlay, text)
};
