/*
 * Loads one crew's pictures and texts, lays its cards in a row with the leader at the end, and
 * lets go of them again. Initialise and Uninitialise are a pair guarded by one flag, so a second
 * call of either does nothing, and a crew can be loaded again later. The positions come from the
 * widths of the loaded frames, which is why the frames are loaded before the members.
 */
#include "screens/story/crews/crew_container.h"

#include "core/scene/scene_object_helper.h"
#include "core/scene/ui_helpers.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "race_scene/states/crew_chatter.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crew_progression_screen.h"
#include "texts/localisation_manager.h"

COMPONENT(CrewContainer)

void CrewContainer::Initialise(CrewProgressionScreen& screen) {
  // The flag is set before the loading and not after it, because SetLogoAlpha, called from
  // LoadTitles, does nothing while it is false.
  if (std::exchange(mIsInitialised, true)) return;
  LoadFrames(screen);
  for (int member = 0; member < MemberCount(); ++member) LoadMember(member);
  Leader->SetName(CrewChatter::GetLeaderName(Number()));
  Leader->Owner()->SetLocalPosition(GetMemberOffset(LeaderIndex()), 0, -0.1f);
  LoadTitles(screen);
}

void CrewContainer::LoadFrames(CrewProgressionScreen& screen) {
  Leader->LoadPortrait(Texture::Load(Format("CharacterCards/crew_class_{0}_card", Number())), &screen);
  if (!mCrewBorder) mCrewBorder = Texture::Load("CharacterCards/Crew/crew_frame");
}

void CrewContainer::LoadMember(int member) {
  const auto load = [member](int tier) {
    return Texture::Load(Format("CharacterCards/Crew/{0}/{1}", tier, member + 1));
  };
  // A member without a picture in his own tier borrows the one with the same number from tier 1.
  const Asset<Texture> own = load(Number());
  GetPicture(member)->Picture = own ? own : load(1);
  const Ref card = GetBorder(member);
  card->Picture = mCrewBorder;
  card->Owner()->SetLocalPosition(GetMemberOffset(member), 0, 0);
  NameOf(member)->Text = CrewChatter::GetMemberName(Number(), member + 1);
  LocalisationManager::AdjustText(*NameOf(member), GetPicture(member)->Width() - 0.06f);
  // Crosses are added in the order of the members, so a member's index is also that of his cross.
  // They stay hidden until SetNumDefeated.
  mCrosses.push_back(BuildTemplate("CharacterCards/Crew/CrewCross", card->Owner()));
  mCrosses.back()->SetActive(false);
  SetActive(member, true);
}

// They stay where they are while the strip moves: the badge at the upper left, the line at the bottom.
void CrewContainer::LoadTitles(CrewProgressionScreen& screen) {
  constexpr float kDepth = -1;
  Logo->Show(Texture::Load(Format("CharacterCards/Crew/Logos/Crew_{0}_Badge", Number())), 0.5f);
  Logo->Owner()->SetParent(screen.Owner());
  SceneObjectHelper::SetLocalZ(Logo->Owner(), kDepth);
  Logo->Owner()->SetActive(true);
  Title->Text = CrewChatter::GetCrewName(Number());
  SubTitle->Text = CrewChatter::GetTierName(Number());
  SetLogoAlpha(0);

  IntroText->Owner()->SetParent(screen.Owner());
  // The line sits 0.33 units above the lower edge of the screen, whatever its height.
  IntroText->Owner()->SetLocalPosition(0, 0.33f - ScreenSizeInUnits().y / 2, kDepth);
  HideIntroText();
}

void CrewContainer::Uninitialise() {
  if (!std::exchange(mIsInitialised, false)) return;
  Logo->Owner()->SetActive(false);
  Logo->Picture = {};
  Leader->UnloadPortrait();
  Leader->SetAlpha(0);
  for (int member = 0; member < MemberCount(); ++member) {
    GetPicture(member)->Picture = GetBorder(member)->Picture = {};
    SetActive(member, false);
  }
  // The list is emptied as its crosses are destroyed, so the next Initialise starts again with
  // index 0 for member 0.
  for (SceneObject* cross : std::exchange(mCrosses, {})) Destroy(cross);
  mCrewBorder = {};
}

Ref<Sprite> CrewContainer::GetBorder(int member) const {
  return GetPicture(member)->Owner()->Parent()->Get<Sprite>();
}

Ref<TextSprite> CrewContainer::NameOf(int member) const {
  return GetBorder(member)->Owner()->Child("Name")->Get<TextSprite>();
}

float CrewContainer::GetMemberWidth(int element) const {
  if (element >= LeaderIndex()) return Leader->GetWidth();
  // Before the frame is loaded a card counts as 1 unit wide, so offsets asked for too early are
  // only rough.
  return mCrewBorder ? static_cast<float>(mCrewBorder->Width()) / kPixelsPerUnit : 1;
}

// Half of the element's own room plus the full room of the cards before it. With cards 1 wide, a
// spacing of 0.2 and a leader 2 wide, member 2 is at 0.6 + 2 * 1.2 = 3, and the leader after four
// members at 1.1 + 4 * 1.2 = 5.9.
float CrewContainer::GetMemberOffset(int element) const {
  return (GetMemberWidth(element) + spacing) / 2 +
         static_cast<float>(element) * (GetMemberWidth(0) + spacing);
}

// Loads the frames itself, so the width is right even for a crew that isn't initialised. In the
// example above it is 5.9 + 1.1 = 7.
float CrewContainer::GetTotalWidth(CrewProgressionScreen& screen) {
  LoadFrames(screen);
  return GetMemberOffset(LeaderIndex()) + (Leader->GetWidth() + spacing) / 2;
}

// Needs an initialised crew and at most MemberCount members, or at() throws.
void CrewContainer::SetNumDefeated(int members) {
  for (int member = 0; member < members; ++member) {
    GetPicture(member)->OwnMaterial()->SetFloat("_Greyness", 1);
    mCrosses.at(static_cast<size_t>(member))->SetActive(true);
  }
}

void CrewContainer::SetAlpha(float alpha) {
  for (int element = 0; element <= LeaderIndex(); ++element) SetAlpha(element, alpha);
}

void CrewContainer::SetAlpha(int element, float alpha) {
  if (!mIsInitialised) return;
  if (element >= LeaderIndex()) return Leader->SetAlpha(alpha);
  UIHelpers::SetAlphaOfPieces(*GetBorder(element)->Owner(), alpha);
}

void CrewContainer::SetActive(int element, bool active) {
  (element >= LeaderIndex() ? Leader->Owner() : GetBorder(element)->Owner())->SetActive(active);
}

void CrewContainer::SetLogoAlpha(float alpha) {
  if (mIsInitialised) Logo->Tint.A = Title->Tint.A = SubTitle->Tint.A = alpha;
}

void CrewContainer::SetIntroText(const std::string& text) {
  constexpr float kRoomToGrow = 0.78f;
  IntroText->Owner()->SetActive(true);
  IntroText->Text = text;
  // The text is fitted to 78% of the screen's width, so SetIntroScale can enlarge it to about 1.28
  // before it reaches the edges.
  LocalisationManager::AdjustText(*IntroText, ScreenSizeInUnits().x * kRoomToGrow);
}

void CrewContainer::HideIntroText() {
  IntroText->Owner()->SetActive(false);
}

void CrewContainer::SetIntroTextAlpha(float alpha) {
  IntroText->Tint.A = alpha;
}

void CrewContainer::SetIntroScale(float scale) {
  IntroText->Owner()->SetLocalScale(scale);
}
