// How a frame is drawn: all of it, only what is new, or nothing.
#include "engine/draw/same_picture.h"

#include <algorithm>
#include <utility>

#include "engine/base/at_start.h"
#include "engine/base/clock.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/frame_sum.h"

namespace {

constexpr size_t kNowhere = ~size_t{0};
constexpr double kPulseTime = 0.05;  // seconds between two pictures of what is small and moves by itself
constexpr float kSmall = 0.25f;      // of the screen

using Sum = FrameSum::Sum;

// A picture that is there.
struct Drawn {
  Sum Of;
  double At = 0;

  bool Suits(const Sum& sum, bool inSoftware) const {
    return sum.IsSame(Of) &&
           (sum.Read == Of.Read || (inSoftware && SecondsSinceStart() < At + SamePicture::ShimmerTime));
  }
};

// What frames before have left.
struct Former {
  FrameSum Last;
  uint64_t Between = 0;  // what was drawn since then
  Drawn Screen, Kept;
  Asset<RenderTarget> KeptPicture;
  size_t BeginAt = kNowhere, KeepAt = kNowhere;  // numbers of cameras
  bool InSoftware = false, IsWorthReckoning = false, Holds = false;
} gFormer;

// The last camera that can begin when all before it is as it was in the frame drawn last; else the first one.
size_t FindSameStart() {
  const std::vector<Sum>&now = gFrameAtWork.Now.Cameras, &last = gFormer.Last.Cameras;
  for (size_t i = std::min(now.size(), last.size()); i-- > 1;)
    if (now[i].CanBegin && now[i].IsSame(last[i])) return i;
  return 0;
}

Rect Around(const Rect& a, const Rect& b) {
  const float x = std::min(a.X, b.X), y = std::min(a.Y, b.Y);
  return {x, y, std::max(a.X + a.Width, b.X + b.Width) - x, std::max(a.Y + a.Height, b.Y + b.Height) - y};
}

float SizeOf(const Rect& rect) {
  return rect.Width * rect.Height;
}

// Whole pixels, with those that are touched at the edge. No two overlap, or what shines through would be drawn twice
// there; and there are only a few, since all is drawn for each.
void AddPart(std::vector<Rect>& parts, const Rect& pixels) {
  constexpr size_t kMost = 4;
  if (IsEmpty(pixels)) return;
  const float x = std::floor(pixels.X) - 1, y = std::floor(pixels.Y) - 1;
  Rect added{x, y, std::ceil(pixels.X + pixels.Width) + 1 - x, std::ceil(pixels.Y + pixels.Height) + 1 - y};
  for (bool joined = true; joined;) {
    joined = false;
    // With the one that it touches, or the one that grows least when there is no room for another.
    auto nearest = parts.end();
    float least = 0;
    for (auto part = parts.begin(); part != parts.end(); ++part) {
      const float grown = SizeOf(Around(*part, added)) - SizeOf(*part) - SizeOf(added);
      const bool touches = !IsEmpty(Common(*part, added));
      if (!touches && parts.size() < kMost) continue;
      if (nearest != parts.end() && !touches && grown >= least) continue;
      nearest = part;
      least = touches ? -SizeOf(added) : grown;
    }
    if (nearest == parts.end()) break;
    added = Around(*nearest, added);
    parts.erase(nearest);
    joined = true;
  }
  parts.push_back(added);
}

Rect WholeScreen() {
  const RenderTarget& screen = *Draw::ScreenTarget();
  return {0, 0, static_cast<float>(screen.PixelWidth()), static_cast<float>(screen.PixelHeight())};
}

// Where sprites have changed since the frame drawn last, with all that reads these pixels. Nothing when something else
// has changed, too, or when that is the whole screen.
std::vector<Rect> FindChangedParts(size_t start) {
  const FrameSum &now = gFrameAtWork.Now, &last = gFormer.Last;
  std::vector<Rect> parts;
  if (now.Total.Given != last.Total.Given || now.AllSprites.size() != last.AllSprites.size() ||
      start >= std::min(now.Cameras.size(), last.Cameras.size()) ||
      now.Total.Read - now.Cameras[start].Read != last.Total.Read - last.Cameras[start].Read)
    return parts;
  for (size_t i = 0; i < now.AllSprites.size(); ++i) {
    if (now.AllSprites[i].Contents == last.AllSprites[i].Contents) continue;
    AddPart(parts, last.AllSprites[i].Pixels);
    AddPart(parts, now.AllSprites[i].Pixels);
  }
  for (bool grown = true; std::exchange(grown, false);)
    for (const FrameSum::Touched& touched : now.AllTouched) {
      const Rect pixels = touched.Pixels.value_or(WholeScreen());
      const auto touches = [&](const Rect& part) { return !IsEmpty(Common(part, pixels)); };
      const auto contains = [&](const Rect& part) {
        return SizeOf(Around(part, pixels)) == SizeOf(part);  // exactly: parts are whole pixels
      };
      if (touched.Cameras <= start || std::ranges::none_of(parts, touches) ||
          std::ranges::any_of(parts, contains))
        continue;
      AddPart(parts, pixels);
      grown = true;
    }
  if (parts.size() == 1 && SizeOf(parts[0]) >= SizeOf(WholeScreen())) parts.clear();
  return parts;
}

bool FitsScreen(const Asset<RenderTarget>& picture) {
  const RenderTarget& screen = *Draw::ScreenTarget();
  return picture && picture->PixelWidth() == screen.PixelWidth() &&
         picture->PixelHeight() == screen.PixelHeight();
}

}  // namespace

AT_START {
  Draw::TargetsLost.Add(+[] { SamePicture::SetSpared(SamePicture::IsOn(), gFormer.InSoftware); });
}

void SamePicture::SetSpared(bool spared, bool inSoftware) {
  sIsOn = spared;
  gFrameAtWork = {};
  gFormer = {};
  gFormer.InSoftware = inSoftware;
}

bool SamePicture::Holds() {
  return gFormer.Holds;
}

void SamePicture::DrawFrame(void (*draw)()) {
  if (!sIsOn) return draw();
  const uint64_t between = gFrameAtWork.Now.Total.Given;
  if (between != 0 && std::exchange(gFormer.Between, between) != between)
    AddToSum(gFrameAtWork.Past, between);
  const uint64_t past = gFrameAtWork.Past;
  // Answers whether anything was drawn.
  const auto run = [&](bool reckoning) {
    gFrameAtWork.Now = {};
    gFrameAtWork.Now.Total.Given = past;
    gFrameAtWork.IsWantedAnyway = false;
    sIsReckoning = reckoning;
    draw();
    return !std::exchange(sIsReckoning, false);
  };
  gFormer.Holds = false;
  if (gFormer.IsWorthReckoning) {
    run(true);
    gFormer.Holds =
        !gFrameAtWork.IsWantedAnyway && gFormer.Screen.Suits(gFrameAtWork.Now.Total, gFormer.InSoftware);
    if (!gFormer.Holds && !gFrameAtWork.IsWantedAnyway && gFormer.InSoftware) ChooseWhatToDraw();
  }
  sIsDrawnAfterAll = gFormer.IsWorthReckoning;
  if (!gFormer.Holds) {
    if (!run(gFormer.BeginAt != kNowhere) || gFrameAtWork.IsWantedAnyway) {
      gFrameAtWork.Parts.clear();
      gFormer.BeginAt = kNowhere;
      run(false);
    }
    gFrameAtWork.Parts.clear();
    gFormer.BeginAt = gFormer.KeepAt = kNowhere;
    gFormer.IsWorthReckoning = gFrameAtWork.Now.Total.IsSame(gFormer.Last.Total) ||
                               (gFormer.InSoftware && (FindSameStart() > 0 || !FindChangedParts(0).empty()));
    gFormer.Screen = {gFrameAtWork.Now.Total, SecondsSinceStart()};
    std::swap(gFrameAtWork.Now, gFormer.Last);
  }
  sIsDrawnAfterAll = false;
  gFrameAtWork.Now = {};
}

void SamePicture::ChooseWhatToDraw() {
  const size_t start = Draw::Samples() > 1 ? 0 : FindSameStart();
  if (start > 0 &&
      !(FitsScreen(gFormer.KeptPicture) && gFormer.Kept.Suits(gFrameAtWork.Now.Cameras[start], true))) {
    gFormer.KeepAt = start;
    return;
  }
  gFrameAtWork.Parts = FindChangedParts(start);
  if (sIsLeftAlone && !gFrameAtWork.Parts.empty() && SecondsSinceStart() < gFormer.Screen.At + kPulseTime) {
    float changed = 0;
    for (const Rect& part : gFrameAtWork.Parts) changed += SizeOf(part);
    gFormer.Holds = changed < kSmall * SizeOf(WholeScreen());
  }
  if (gFormer.Holds)
    gFrameAtWork.Parts.clear();
  else if (start > 0)
    gFormer.BeginAt = start;
}

void SamePicture::BeginCamera(const Camera& next) {
  if (!sIsOn) return;
  const size_t number = gFrameAtWork.Now.Cameras.size();
  gFrameAtWork.Now.Cameras.push_back(gFrameAtWork.Now.Total);
  gFrameAtWork.Now.Cameras.back().CanBegin = !next.Target && next.Clear != ClearMode::Nothing;
  if (number != gFormer.BeginAt && number != gFormer.KeepAt) return;
  sIsOn = sIsReckoning = false;  // a copy leaves no trace in the sum
  const Asset<RenderTarget>& screen = Draw::ScreenTarget();
  if (number == gFormer.BeginAt) {
    Draw::Blit(gFormer.KeptPicture, screen.Get());
  } else {
    if (!FitsScreen(gFormer.KeptPicture))
      gFormer.KeptPicture = RenderTarget::Borrow(screen->PixelWidth(), screen->PixelHeight());
    Draw::Blit(screen, gFormer.KeptPicture.Get());
    gFormer.Kept = {gFrameAtWork.Now.Total, SecondsSinceStart()};
  }
  sIsOn = true;
}
