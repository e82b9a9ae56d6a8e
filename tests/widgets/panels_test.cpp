// The price box, the bars of a car's figures, tier emblems, counters and bubbles.
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "ui/popups/bubble_manager.h"
#include "ui/widget_fixture.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/offer_sticker.h"
#include "widgets/panels/cost_container.h"
#include "widgets/panels/stat_bar.h"
#include "widgets/panels/tier_icon_large.h"

// Records which price was paid. The price box is given the names of the methods as text and not as
// pointers, so both have to be listed in METHODS.
class Till : public Component {
 public:
  std::string Paid;
  void Cash() { Paid = "cash"; }
  void Gold() { Paid = "gold"; }

  METHODS(Component, Cash, Gold)
};
COMPONENT(Till)

class Panels : public Widgets {
 protected:
  std::string TextOf(std::string_view name) const { return mRoot->FindBelow(name)->Get<TextSprite>()->Text; }
  float WidthOf(std::string_view name) const { return mRoot->FindBelow(name)->Get<Sprite>()->Width(); }
};

TEST_F(Panels, ThePriceBoxHasAButtonForEachPriceAndPrefersCash) {
  using State = CostContainer::State;
  auto* box = Build<CostContainer>("CommonUI/CostContainer");
  auto* till = mRoot->Add<Till>();
  box->ShowDiscountLabel(true);
  const struct {
    int Cash, Gold;
    const char* Pays;
  } cases[] = {{20000, 15, "cash"}, {0, 15, "gold"}, {500, 0, "cash"}, {0, 0, "cash"}};
  // With both prices the default button pays cash; it pays gold in the one case with a gold price
  // and no cash price. With 0 and 0 it still goes through Cash, and the lower button says FREE.
  for (const auto& [cash, gold, pays] : cases) {
    box->SetForCost(cash, gold, "Buy", till, "Cash", "Gold", false);
    box->SetCostButtonState(State::Disabled);
    // The till remembers the case before, so it is emptied first; a press on a disabled button
    // must leave it empty even after 30 frames.
    till->Paid = "";
    box->PressDefaultButton();
    mGame.Step(30);
    EXPECT_EQ(till->Paid, "");
    box->SetCostButtonState(State::Active);
    box->PressDefaultButton();
    mGame.Step(30);
    EXPECT_EQ(till->Paid, pays);
    EXPECT_EQ(box->uiTxtCash->IsActive(), cash > 0);
    EXPECT_EQ(box->uiTxtGold->IsActive(), gold > 0);
    EXPECT_EQ(box->BlackButtonTop->Runtime()->CurrentState(), cash && gold ? State::Active : State::Hidden);
    EXPECT_EQ(IsShown(mRoot, "discountLabelTop"), cash && gold);
  }
  EXPECT_EQ(box->BlackButtonBot->GetTextSprite()->Text, "FREE");
}

TEST_F(Panels, ABarGrowsShowsEveryChangeAndStaysInItsTrack) {
  auto* bar = Build<StatBar>("CommonUI/StatBar");
  bar->Calibrate(1.22f, 300, 600, -60, false);
  mGame.Step(3);
  const float early = WidthOf("mainCenter");
  mGame.Step(90);
  const float track = WidthOf("background");
  EXPECT_LT(early, WidthOf("mainCenter"));
  // 300 of 600 is half the track. The 240 that remain and the change of 60 share that half, so a
  // fall does not lengthen the bar.
  EXPECT_NEAR(WidthOf("mainCenter") + WidthOf("mainDelta"), track / 2, 0.01f);
  EXPECT_EQ(TextOf("currentText"), "240");
  EXPECT_TRUE(IsShown(mRoot, "arrowDown"));
  const Colour quicker = mRoot->FindBelow("mainDelta")->Get<Sprite>()->Tint;
  // This fall counts as a gain: it is tinted more green than red although the arrow points down.
  EXPECT_GT(quicker.G, quicker.R);

  // 9000 is far beyond the 600 of the range, so the bar is cut to its track, yet the change of 1
  // must still get some width.
  bar->Calibrate(1.22f, 9000, 600, 1, true);
  mGame.Step(90);
  EXPECT_GT(WidthOf("mainDelta"), 0);
  EXPECT_LE(WidthOf("mainCenter") + WidthOf("mainDelta"), track + 0.001f);
}

TEST_F(Panels, RequestsForTheSameEmblemShareOnePicture) {
  auto* emblem = Build<TierIconLarge>("CommonUI/TierIconLarge");
  mGame.ExpectError("Not in texturiser mode");
  // Asked before SetupForTexturising, the emblem gives null and reports an error, so the setup has
  // to come first.
  EXPECT_EQ(emblem->ProvideTexture(eCarTier::TIER_2, 32), nullptr);
  emblem->SetupForTexturising();
  std::vector<Asset<Texture>> pictures;
  const Callback<Asset<Texture>> keep(nullptr, [&](Asset<Texture> picture) { pictures.push_back(picture); });
  emblem->ProvideTexture(eCarTier::TIER_2, 32)->StartFetch(keep);
  const auto cancelled = emblem->ProvideTexture(eCarTier::TIER_2, 32);
  cancelled->StartFetch(keep);
  cancelled->CancelFetch();
  mGame.Step(4);
  ASSERT_EQ(pictures.size(), 1u);
  if (!pictures[0]) return;  // nothing is drawn in this run
  // The picture is there by now, so this request is answered inside StartFetch, with no frame in
  // between.
  cancelled->StartFetch(keep);
  ASSERT_EQ(pictures.size(), 2u);
  EXPECT_EQ(pictures[0], pictures[1]);
}

TEST_F(Panels, ACounterTakesLongerForMoreDigitsAndTurnsWhereItIs) {
  Counter counter;
  // There is no earlier value to count from, so the difference is 0 and the number is shown at
  // once.
  EXPECT_EQ(counter.CountTo(1000), 0);
  counter.Advance(0);
  EXPECT_EQ(counter.Shown(), 1000);
  EXPECT_EQ(counter.CountTo(900), -100);
  counter.Advance(0.45f);
  EXPECT_NEAR(counter.Shown(), 950, 1);
  // Counting to the number already on show ends the count where it is.
  counter.CountTo(counter.Shown());
  counter.Advance(0.01f);
  EXPECT_FALSE(counter.IsCounting());
  // A float has 24 bits of precision and would round this to 2000000000, so the last digit shows
  // that the number is kept exactly.
  counter.CountTo(2'000'000'001);
  counter.Advance(4);
  EXPECT_EQ(counter.Shown(), 2'000'000'001);
}

TEST_F(Panels, TheStickerCountsDaysThenSeconds) {
  EXPECT_EQ(OfferSticker::CountdownText(172800), "2 days");
  // A day has 86400 seconds, so 172799 is cut down to one whole day. Below a day the rest is split
  // up: 86399 = 23 * 3600 + 59 * 60 + 59.
  EXPECT_EQ(OfferSticker::CountdownText(172799), "1 day");
  EXPECT_EQ(OfferSticker::CountdownText(86399), "23:59:59");
}

TEST_F(Panels, TheStickerComesAgainAfterAScreenHasTakenItAlong) {
  const Ref ui = CommonUI::Instance();
  auto* list = new SceneObject("List");
  // The sticker now hangs below the list and is destroyed with it, so showing it later has to
  // bring a new one.
  ui->SetSpecialOfferStickerParent(list);
  DestroyNow(list);
  ui->ShowSpecialOfferSticker(Vector3(0), "SALE");
  EXPECT_TRUE(ui->Owner()->GetBelow<OfferSticker>());
}

TEST_F(Panels, TheBannerSwapsOutOfSightAndTakesUpWhatCameMeanwhile) {
  using AnimState = CarNameStats::AnimState;
  auto* banner = Build<CarNameStats>("CommonUI/CarName");
  const auto show = [&](const char* name, eCarTier tier, int index) {
    banner->Reset(name, tier, index);
    banner->Show(true);
  };
  show("TEXT_BUTTON_OK", eCarTier::TIER_1, 100);
  banner->RevealCarName();
  banner->Show(true);
  mGame.Step(60);
  // The name is the same as before, so the number is changed in place, without an animation.
  show("TEXT_BUTTON_OK", eCarTier::TIER_1, 120);
  EXPECT_EQ(banner->CurrentAnimState(), AnimState::STILL);
  EXPECT_EQ(TextOf("txtPI"), "120");

  show("TEXT_BUTTON_BUY", eCarTier::TIER_1, 120);
  EXPECT_EQ(banner->CurrentAnimState(), AnimState::NAMEIN);
  // The old name stays until the banner is out of sight, so for now the text lags behind what
  // Reset was given.
  EXPECT_EQ(TextOf("TxtCarName"), "OK");
  mGame.Step(20);
  // Comes while the banner is still busy with the last name, so it has to wait; once the banner is
  // still, name and class are both the latest, BACK and T2.
  show("TEXT_BUTTON_BACK", eCarTier::TIER_2, 300);
  EXPECT_EQ(TextOf("TxtCarName"), "BUY");
  mGame.Step(120);
  EXPECT_EQ(TextOf("TxtCarName") + TextOf("txtClass"), "BACKT2");
  EXPECT_EQ(banner->CurrentAnimState(), AnimState::STILL);
}

TEST_F(Panels, ABubbleIsWholeAtTheRightEdgeAndMovesNowhereElse) {
  // Gives the bubble's window, measured from the point it points to: for a point 0.6 before the
  // screen's edge, a right end of 0.6 is exactly the edge.
  const auto window = [](float pointsTo, float nipplePos) {
    return BubbleManager::Instance()
        ->ShowMessage("A hint with some words", true, Vector3(pointsTo, 0, 0), true, nipplePos)
        ->Window();
  };
  const float edge = GUICamera::ScreenWorldWidth() / 2;
  const Rect free = window(0, 0.1f), atEdge = window(edge - 0.6f, 0.1f);
  // If the bubble were narrower it would fit without being moved, and the next check would prove
  // nothing.
  ASSERT_GT(free.X + free.Width, 0.6f);
  EXPECT_NEAR(atEdge.X + atEdge.Width, 0.6f, 0.01f);
  EXPECT_EQ(window(edge - free.X - free.Width - 0.01f, 0.1f).X, free.X);
  // The bubble can move back just until its pointer sits at its right end, which is where a
  // position of 1 puts it from the start.
  EXPECT_EQ(window(edge - 0.01f, 0.1f).X, window(0, 1).X) << "its pointer stays on it";
}

TEST_F(Panels, BubblesTakeClicksInsideAndGoEvenWhileTheGameIsPaused) {
  const Ref bubbles = BubbleManager::Instance();
  const Ref bubble = bubbles->ShowMessage("A hint with some words", true, Vector3(0), true, 0);
  EXPECT_GT(bubble->Window().Centre().x, 0.3f);
  int clicks = 0;
  bubble->AddTapCallback({nullptr, [&] { ++clicks; }});
  mGame.Step(20);
  EXPECT_NEAR(bubble->Owner()->Position().y, -0.07f, 0.001f);
  // At 200 pixels to a unit, 740 is 0.5 right of the middle and inside the bubble, while 500 is
  // 0.7 left of it and outside.
  for (const char* press : {"press 740,385", "press 500,385"}) {
    mGame.Play(press);
    mGame.Play("release");
    mGame.Step(2);
  }
  EXPECT_EQ(clicks, 1);

  // Game time stands still from here on, so a bubble that waited for it to pass would not go away.
  Time::SetScale(0);
  bubble->Dismiss();
  mGame.Step(14);
  EXPECT_FALSE(bubble);

  const Ref empty = bubbles->ShowEmptyBubble(Vector3(0), 1, 0.5f, false, 0.5f, true);
  empty->MoveNipple(0.3f);
  const Ref another = bubbles->ShowMessageWithoutNipple("Another", true, Vector3(0, -0.3f, 0));
  EXPECT_TRUE(bubbles->IsInTheWay(*empty));
  another->GetParentTransform()->SetPosition({1, 0, 0});
  EXPECT_FALSE(bubbles->IsInTheWay(*empty));
  bubbles->FadeAllOut();
  // Fading leaves the bubbles in the list. Dismissing or killing takes them off, and after a kill
  // they are still listed until the next frame.
  EXPECT_EQ(bubbles->Messages().size(), 2u);
  bubbles->Messages().front()->Dismiss();
  mGame.Step();
  EXPECT_EQ(bubbles->Messages().size(), 1u);
  bubbles->ShowMessageWithoutNipple("A third", true, Vector3(0));
  bubbles->KillAllMessages();
  EXPECT_EQ(bubbles->Messages().size(), 2u);
  mGame.Step();
  EXPECT_TRUE(bubbles->Messages().empty());
}
