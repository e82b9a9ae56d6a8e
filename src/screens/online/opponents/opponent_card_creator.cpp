/*
 * Builds the cards of opponents and paints their pictures by posing one shared set of texts and
 * sprites before one camera. Create fills in a card and queues its drawing steps; the background,
 * the profile picture and the car snapshot come separately, and UpdateCard queues the step that
 * joins them into a front. Since the cards share the same scene objects, each step sets up what it
 * shows before it calls DoRender. A front that has its car is written to a file named by the
 * card's hash, and Create tries that file before it draws anything.
 */
#include "screens/online/opponents/opponent_card_creator.h"

#include "assets/async_switching.h"
#include "cars/car_database.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "online/replays/player_replay.h"
#include "platform/file_utils.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/online/racers_name.h"
#include "texts/localisation_manager.h"
#include "widgets/panels/car_stats_elem.h"
#include "widgets/panels/ui_colours.h"
#include "widgets/pictures/car_image_request.h"

COMPONENT(OpponentCardCreator)

namespace {

using Slot = AsyncBundleSlotDescription;

constexpr CarSnapshotConfig kCarPicture{CarSnapshotType::VSScreenLeft, 300};

}  // namespace

Ref<OpponentCard> OpponentCardCreator::Create(int number, OpponentCardType type, OpponentInfo& opponent,
                                              Callback<> showProfile, Callback<> startRace) {
  const Ref card = BuildTemplate("OpponentCard")->Get<OpponentCard>();
  card->Creator = this;
  card->PlayerInfo = opponent.PlayerReplay->playerInfo;
  card->Type = type;
  card->Hash = opponent.GetHash();
  card->SetNumber(number);
  card->OnProfileTapped.Add(std::move(showProfile));
  card->OnCardTapped.Add(std::move(startRace));
  if (type != OpponentCardType::Normal)
    AfterDrawing(card, "Mystery Racer", &OpponentCardCreator::RenderMysteryRacer);
  // A racer who stays hidden gets no front at all. One who will be revealed gets both pictures,
  // the mystery one above and his own here. Hash must be set by now, because the cache path is
  // made from it.
  if (type != OpponentCardType::MysteryRacer && !LoadFromCache(*card)) StartRenders(card);
  return card;
}

void OpponentCardCreator::UpdateCard(OpponentCard* card) {
  AfterDrawing(card, "card", &OpponentCardCreator::RenderFront);
}

// The step runs later, when the card may be gone, so the work holds a Ref and tests it again
// before the call.
void OpponentCardCreator::AfterDrawing(OpponentCard* card, std::string_view what, Step step) {
  Draw::AddWork(Format("OpponentCardCreator: {0} render for {1}", what, card->Owner()->Name()),
                {this, [this, card = Ref(card), step] {
                   if (card) (this->*step)(*card);
                 }});
}

void OpponentCardCreator::StartRenders(OpponentCard* card) {
  AfterDrawing(card, "background", &OpponentCardCreator::RenderBackground);
  card->FetchProfilePicture();
  mCarSnapshotQueue.emplace_back(card);
  // A card stays at the head of the queue until its car is done, so a size of one means that no
  // routine is running. With more, the running one reaches this card by itself, and two cars are
  // never loaded at once.
  if (mCarSnapshotQueue.size() == 1) StartRoutine(TakeCarPictures());
}

// One car is loaded at a time. A picture that was taken before is there at once.
Routine OpponentCardCreator::TakeCarPictures() {
  for (; !mCarSnapshotQueue.empty(); mCarSnapshotQueue.pop_front()) {
    const Ref<OpponentCard> card = mCarSnapshotQueue.front();
    if (!card) continue;
    Asset<Texture> picture;
    co_await CarImageRequest::OfOpponent(*card->PlayerInfo, kCarPicture).Await(picture);
    // The card may have been destroyed during the wait, so it is tested again. The slots are
    // emptied in either case, before the next car is loaded.
    if (card) card->SetCarSnapshot(std::move(picture));
    for (const Slot slot : {Slot::AICar, Slot::AICarLivery}) AsyncSwitching::Instance()->ClearSlot(slot);
  }
}

// ---- Drawing

void OpponentCardCreator::RenderMysteryRacer(OpponentCard& card) {
  ShowInfo(LocalisationManager::Translate("TEXT_MYSTERY_RACER"),
           LocalisationManager::Translate("TEXT_NOT_APPLICABLE_ABBREVIATION"),
           LocalisationManager::Translate("TEXT_MYSTERY_CAR"));
  CarStats->Show(false);
  card.SetMysteryRacerTexture(DoRender(MysteryRacerMaterial->MainTexture(), MysteryRacerMaterial.Get()));
}

void OpponentCardCreator::RenderBackground(OpponentCard& card) {
  const PlayerInfo& racer = *card.PlayerInfo;
  const CarInfo& car = *CarDatabase::Instance().GetCar(racer.CarDBKey);
  ShowInfo(racer.DisplayName, NumberFormat::Thousands(racer.RankPoints),
           LocalisationManager::Translate(car.MediumName()));
  CarStats->Show(true);
  CarStats->Set(car.BaseCarTier, racer.PPIndex);
  // The tint goes on a copy, or it would stay on the shared material and colour the next card too.
  const Asset<Material> frame = BackgroundMaterial->Copy();
  frame->SetColour("_Tint", UIColours::GetProfileTierColour(car.BaseCarTier));
  card.SetBackground(DoRender(frame->MainTexture(), frame.Get()));
}

// One without its car isn't kept: the next try may go better.
void OpponentCardCreator::RenderFront(OpponentCard& card) {
  // Cleanup drops the background, so a further request for a finished card ends here and leaves
  // its front and its file alone.
  if (!card.Background) return;
  Info->SetActive(false);
  Pictures->SetActive(true);
  ProfilePicture->Picture = card.ProfilePicture;
  CarSnapshot->SetShown(card.CarSnapshot != nullptr);
  CarSnapshot->Picture = card.CarSnapshot;
  // No material this time: the tint is already in the background and would be applied twice.
  card.SetFrontTexture(DoRender(card.Background, nullptr));
  if (!card.CarSnapshot) return;
  card.Cleanup();
  SaveToCache(card);
  CleanDownManager::Instance()->OnOpponentCardCreated();
}

void OpponentCardCreator::ShowInfo(const std::string& name, const std::string& points,
                                   const std::string& car) {
  constexpr float kCarNameSize = 0.115f;
  Pictures->SetActive(false);
  Info->SetActive(true);
  ShowName(*ProfileName, name, DefaultProfileNameCharacterSize);
  RespectPoints->Text = points;
  ShowName(*CarName, car, kCarNameSize);
}

Asset<Texture> OpponentCardCreator::DoRender(const Asset<Texture>& below, Material* through) {
  const Asset<Texture> frame = BackgroundMaterial->MainTexture();
  // Where nothing can be drawn the caller still gets a texture, one white pixel, rather than null.
  if (!Draw::IsRunning()) return std::make_shared<Texture>(Image(1, 1, Colours::White));
  const Asset<RenderTarget> target = RenderTarget::Borrow(frame->PixelWidth(), frame->PixelHeight());
  Draw::Blit(below, target.Get(), through);
  RenderCamera->Target = target;
  RenderCamera->Draw();
  // The target is only borrowed, so the camera must let go of it. The answer is a new texture made
  // from what was read back.
  RenderCamera->Target = nullptr;
  return std::make_shared<Texture>(target->Read());
}

// ---- The cache

std::string OpponentCardCreator::CacheDir() {
  return FileUtils::TemporaryCachePath() + "/OpponentCards";
}

std::string OpponentCardCreator::CachePath(const OpponentCard& card) {
  return Format("{0}/{1}.png", CacheDir(), card.Hash);
}

void OpponentCardCreator::ClearCache() {
  DeleteFiles(CacheDir(), {std::string(40, '?') + ".png"});  // as long as a hash
}

bool OpponentCardCreator::LoadFromCache(OpponentCard& card) {
  if (const std::optional<std::string> file = ReadFile(CachePath(card)))
    card.SetFrontTexture(Texture::Decode(*file));
  // The texture decides, not the file: one that was read but gave no picture counts as missing,
  // and the front is drawn again.
  return card.FrontTexture != nullptr;
}

void OpponentCardCreator::SaveToCache(const OpponentCard& card) {
  WriteFile(CachePath(card), card.FrontTexture->Read().ToPng());
}
