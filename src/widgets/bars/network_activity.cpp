/*
 * Watches for downloads and runs a four-state slide from the answer. Each frame Slide first moves
 * the strip and settles a finished slide, then the arrow scrolls, and then a settled strip is sent
 * in or out if it no longer matches the download. FireConnection and HideDownloading both start a
 * slide by setting its state and putting its clock back to zero.
 */
#include "widgets/bars/network_activity.h"

#include "assets/asset_loader_pool.h"
#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "net/polled_network_state.h"
#include "online/asset_background_downloader.h"
#include "social/screenshot_capture.h"
#include "texts/localisation_manager.h"
#include "widgets/bars/nav_bar_animation_manager.h"

COMPONENT(NetworkActivity)

using Reachability = BasePlatform::eReachability;

bool NetworkActivityMonitor::IsDataConnectionBeingUsedToDownload() {
  // The background downloader is asked only if it already exists, so this check doesn't bring one
  // into being.
  const bool isBusy =
      AssetLoaderPool::Instance().IsLoadingOffNet() ||
      (AssetBackgroundDownloader::IfThere() && AssetBackgroundDownloader::Instance().IsBusy());
  return isBusy && PolledNetworkState::IsNetworkConnected();
}

void NetworkActivity::OnCreate() {
  NavBarAnimationManager::Instance()->Subscribe(Master);
}

void NetworkActivity::Show(bool show) {
  Owner()->SetActive(show);
  // The strip starts out of sight; Slide turns it on again when its state calls for it.
  Master->SetActive(false);
}

void NetworkActivity::OnFrame() {
  const bool isDownloading = NetworkActivityMonitor::IsDataConnectionBeingUsedToDownload();
  Slide();
  if (mState != AnimState::OUT) {
    mArrowOffset = Repeat(mArrowOffset + Time::Delta(), 1);
    const auto side = static_cast<float>(DownloadArrow->Shown()->Height());
    // The window slides by one arrow's height each second and wraps round. With a side of 64 and
    // an offset of 0.25 it starts at 48.
    DownloadArrow->Window = {0, side * (1 - mArrowOffset), side, side};
  }
  if (isDownloading && mState == AnimState::OUT) FireConnection();
  // Only settled states are tested, so a download that ends during the slide in lets it finish
  // first.
  if (!isDownloading && mState == AnimState::IN) HideDownloading();
}

void NetworkActivity::Slide() {
  constexpr float kSlideTime = 0.3f, kHiddenHeight = 0.15f;
  const bool comes = mState == AnimState::TRANS_IN || mState == AnimState::IN;
  const bool slides = mState == AnimState::TRANS_IN || mState == AnimState::TRANS_OUT;
  mTime += Time::Delta();
  // Outside a slide the share is 1, which keeps IN and OUT as they are. A third of the way in,
  // hidden is 0.67 and the strip stands 0.1 above its place.
  const float share = slides ? Clamp01(mTime / kSlideTime) : 1;
  if (share == 1) mState = comes ? AnimState::IN : AnimState::OUT;
  const float hidden = comes ? 1 - share : share;
  Master->SetActive(hidden < 1 && !ScreenshotCapture::IsCapturing());
  if (hidden < 1) SceneObjectHelper::SetLocalY(AnimOffset, hidden * kHiddenHeight);
}

void NetworkActivity::FireConnection() {
  mState = AnimState::TRANS_IN;
  mArrowOffset = 0.9f;
  mTime = 0;
  SetText(PolledNetworkState::CachedValue());
}

void NetworkActivity::HideDownloading() {
  mState = AnimState::TRANS_OUT;
  mTime = 0;
}

void NetworkActivity::SetText(Reachability reachability) {
  // Anything but WIFI picks the mobile text, but OFFLINE never uses it, as the text is then left
  // empty.
  const char* kind = reachability == Reachability::WIFI ? "TEXT_CONNECTION_WIFI" : "TEXT_CONNECTION_3G";
  Text->Text =
      reachability == Reachability::OFFLINE
          ? ""
          : LocalisationManager::Format("TEXT_CONNECTION_DOWNLOADING", LocalisationManager::Translate(kind));
  SetBoxLengthForText();
}

void NetworkActivity::SetBoxLengthForText() {
  // Rounded up to the next hundredth, so the text always fits: 0.503 becomes 0.51.
  const float width = std::ceil((Text->Width() + DownloadArrow->Width() + 0.06f) * 100) / 100;
  BackCenter->SetWidth(width);
  SceneObjectHelper::SetLocalX(BackRight->Owner(), width);
  SceneObjectHelper::SetLocalX(DownloadArrow->Owner(), width);
}
