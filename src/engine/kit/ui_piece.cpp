/*
 * Collects the quads of a piece in parts, each for one texture page, and passes them to the draw
 * list. Refresh() reads the material first, then lets the derived class's Update() call
 * StartQuads() and add quads if something changed, and last picks a material for each part;
 * Submit() sends the result. With a plain material, its colours and effects are written into the
 * corners, so pieces that differ only in these can share one material per page.
 */
#include "engine/kit/ui_piece.h"

#include <map>

#include "engine/draw/draw_list.h"

COMPONENT(UiPiece)

namespace {

const ShaderName kTint("_Tint"), kColour("_Color"), kOpacity("_Opacity"), kAlpha("_Alpha"), kFade("_Fade"),
    kGreyness("_Greyness"), kSaturation("_Saturation"), kOverbright("_Overbright");

// One material for each texture, shared by all plain pieces. They go with the last piece that is drawn with
// them.
Asset<Material> PlainMaterialOn(const Asset<Texture>& page, const Material& look) {
  using Key = std::tuple<const Texture*, const Shader*, int>;
  // Never deleted, so it is still there while other statics are destroyed at exit. The weak
  // pointers keep no material alive.
  static auto* materials = new std::map<Key, std::weak_ptr<Resource>>;
  std::weak_ptr<Resource>& known = (*materials)[{page.Get(), look.GetShader().Get(), look.Queue()}];
  Asset<Material> material;
  material.SetShared(known.lock());
  if (material) return material;
  material = std::make_shared<Material>(look.GetShader(), look.GetShader()->Name());
  material->SetMainTexture(page);
  material->SetQueue(look.Queue());
  // Must precede the sweep, which would otherwise take the new entry for an expired one and erase
  // it.
  known = material.Shared();
  std::erase_if(*materials, [](const auto& entry) { return entry.second.expired(); });
  return material;
}

}  // namespace

const Asset<Material>& UiPiece::PlainMaterial() {
  static const Asset<Material> material = Material::Make("UI");
  return material;
}

UiPiece::UiPiece() {
  Materials.push_back(PlainMaterial());
}

Rect UiPiece::Area() const {
  // The corner may be on either side when the size is negative. With FromMiddle at 0, a width of
  // -2 puts it at x = 1; the smaller of 1 and -1 and the absolute width then give -1 to 1.
  const Vector2 size = GetSize(), corner = -size * (FromMiddle(Anchor) + 0.5f);
  return {std::min(corner.x, corner.x + size.x), std::min(corner.y, corner.y + size.y), std::abs(size.x),
          std::abs(size.y)};
}

Bounds UiPiece::LocalBounds() const {
  const Rect area = Area();
  return {{area.X, area.Y, 0}, {area.X + area.Width, area.Y + area.Height, 0}};
}

// ---- The material

const Material& UiPiece::Look() const {
  return Materials.empty() || !Materials[0] ? *PlainMaterial() : *Materials[0];
}

void UiPiece::ReadLook() {
  const Material& look = Look();
  if (look.Version() == mLookVersion) return;
  mLookVersion = look.Version();
  // Neutral values, which stay for materials that aren't plain: their effects would otherwise be
  // applied here and again in the shader.
  mShade = Colours::White;
  mGrey = mGlare = 0;
  mIsPlain = look.GetShader() == PlainMaterial()->GetShader() && !look.HasFeatures();
  if (!mIsPlain) return;  // the shader sees to all of it
  mShade = look.GetColour(kTint) * look.GetColour(kColour);
  mShade.A *= look.GetFloat(kOpacity) * look.GetFloat(kAlpha);
  const float fade = look.GetFloat(kFade);
  mShade = mShade * Colour(fade, fade, fade);
  // The stronger of the two wins: greyness 0.2 with saturation 0.7 gives 0.3.
  mGrey = std::max(look.GetFloat(kGreyness), 1 - look.GetFloat(kSaturation));
  mGlare = look.GetFloat(kOverbright);
}

Asset<Material> UiPiece::DrawnWith(const Asset<Texture>& page) const {
  const Material& look = Look();
  if (mIsPlain) return PlainMaterialOn(page, look);
  if (look.MainTexture() == page) return Materials[0];
  // A copy, because the material may be in use elsewhere with its own texture.
  Asset<Material> material = look.Copy();
  material->SetMainTexture(page);
  return material;
}

// ---- Drawing

void UiPiece::StartQuads() {
  static uint64_t sVersions = 0;
  // Bit 63 is set, the counter follows from bit 32, and the lower half stays zero for the place
  // version that Submit() adds. The counter is shared by all pieces, so two of them don't get the
  // same number.
  mVersion = (1ull << 31 | ++sVersions) << 32;  // apart from those of other quads
  ShapeChanged();
  for (Part& part : mParts) {
    part.Corners.clear();
    part.Users.clear();
  }
}

UiPiece::Part& UiPiece::PartOn(const Asset<Texture>& page) {
  // Never one before the last in use: a letter would come to lie under its shadow from another page.
  size_t first = mParts.size();
  // Stops at the last part that has corners, or at 0. With parts A and B both in use, a further
  // quad on A gets a third part.
  while (first > 0 && mParts[--first].Corners.empty()) {
  }
  for (size_t i = first; i < mParts.size(); ++i)
    if (mParts[i].Page == page) return mParts[i];
  // May move the parts in memory, so a reference from an earlier call is no longer valid.
  return mParts.emplace_back(Part{page, {}, nullptr, {}});
}

void UiPiece::AddQuad(const AtlasPlace& place, const Rect& area, const Rect& picture, Colour colour,
                      const Rect& across) {
  Part& part = PartOn(place.Page);
  // The part shares ownership of each user until StartQuads() clears it, and lists it once however
  // many quads use the place.
  if (std::ranges::find(part.Users, place.User) == part.Users.end()) part.Users.push_back(place.User);
  // From the picture's 0 to 1 into the page's: a place at 0.5 with width 0.25 puts 0.5 at 0.625.
  const Rect inPage{place.Area.X + picture.X * place.Area.Width, place.Area.Y + picture.Y * place.Area.Height,
                    picture.Width * place.Area.Width, picture.Height * place.Area.Height};
  constexpr Vector2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  for (const Vector2 corner : corners) {
    const auto in = [corner](const Rect& rect) {
      return Vector2(rect.X + rect.Width * corner.x, rect.Y + rect.Height * corner.y);
    };
    part.Corners.push_back(
        {Vector3(in(area), 0), colour * mShade, in(inPage), in(across), Vector4(mGrey, mGlare, 0, 0)});
  }
}

void UiPiece::AddCorners(const Asset<Texture>& page, const std::vector<QuadVertex>& corners, Colour tint) {
  Part& part = PartOn(page);
  for (QuadVertex corner : corners) {
    corner.Tint = corner.Tint * tint * mShade;
    // Corners that bring their own greyness or glare keep it where it is stronger than the
    // material's.
    corner.Data.x = std::max(corner.Data.x, mGrey);
    corner.Data.y = std::max(corner.Data.y, mGlare);
    part.Corners.push_back(corner);
  }
}

void UiPiece::Refresh() {
  // Goes first, since AddQuad() and AddCorners() multiply by the shade it sets.
  ReadLook();
  const uint64_t version = mVersion;
  Update();
  // Only StartQuads() changes the version, so an equal one means that the old parts still hold. An
  // Update() must therefore also react to LookVersion(), or a changed material has no effect.
  if (mVersion == version) return;
  std::erase_if(mParts, [](const Part& part) { return part.Corners.empty(); });
  for (Part& part : mParts) part.Drawn = DrawnWith(part.Page);
}

void UiPiece::Submit(DrawList& list) {
  // Moving the object changes only the lower half of the version; the corners are in its own space
  // and stay.
  for (const Part& part : mParts)
    list.AddQuads(part.Corners, *part.Drawn, Owner()->WorldMatrix(), WorldBounds(),
                  mVersion | Owner()->PlaceVersion());
}
