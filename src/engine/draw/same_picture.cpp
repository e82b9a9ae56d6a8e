#include "engine/draw/same_picture.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/clock.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"

namespace {

constexpr size_t kNowhere = ~size_t{0};
constexpr double kPulseTime = 0.05;  // seconds between two pictures of what is small and moves by itself
constexpr float kSmall = 0.25f;      // of the screen

using Clocks = glm::dvec4;  // exact, however many are added

struct Sprites {
  uint64_t Contents;
  Rect Pixels;
};

// What a frame has come to so far.
struct Sum {
  uint64_t Given = 0, Sprites = 0;  // these apart from all else
  Clocks Read{0};
  bool CanBegin = false;  // the camera that comes next needs nothing of those before it but their picture

  bool IsSame(const Sum& other) const { return Given == other.Given && Sprites == other.Sprites; }
};

// Pixels that something reads and changes.
struct Touched {
  Rect Pixels;
  size_t Cameras;  // how many had begun by then
};

struct Given {
  Sum Total;
  std::vector<Sum> Cameras;  // what it had come to before each one
  std::vector<Sprites> AllSprites;
  std::vector<Touched> AllTouched;
};

// A picture that is there.
struct Drawn {
  Sum Of;
  double At = 0;

  bool Suits(const Sum& sum, bool inSoftware) const {
    return sum.IsSame(Of) &&
           (sum.Read == Of.Read || (inSoftware && SecondsSinceStart() < At + SamePicture::ShimmerTime));
  }
};

struct SortState {
  Given Now, Last;
  // What was drawn between frames, or once in one of them, may be a picture that cameras show from then on. So all
  // sums begin with it.
  uint64_t Past = 0, Between = 0;
  Drawn Screen, Kept;
  Asset<RenderTarget> KeptPicture;
  size_t BeginAt = kNowhere, KeepAt = kNowhere;  // numbers of cameras
  std::vector<Rect> Parts;  // of the screen; drawing is limited to them, if there are any
  std::optional<Rect> Within;
  bool InSoftware = false, IsWorthReckoning = false, IsWantedAnyway = false, Holds = false;
} gState;

void AddTo(uint64_t& sum, uint64_t value) {
  sum = (sum ^ value) * 0x9e3779b97f4a7c15u;
  sum ^= sum >> 29;
}

// The last camera that can begin when all before it is as it was in the frame drawn last; else the first one.
size_t FindSameStart() {
  const std::vector<Sum>&now = gState.Now.Cameras, &last = gState.Last.Cameras;
  for (size_t i = std::min(now.size(), last.size()); i-- > 1;)
    if (now[i].CanBegin && now[i].IsSame(last[i])) return i;
  return 0;
}

Rect Around(const Rect& a, const Rect& b) {
  const float x = std::min(a.X, b.X), y = std::min(a.Y, b.Y);
  return {x, y, std::max(a.X + a.Width, b.X + b.Width) - x, std::max(a.Y + a.Height, b.Y + b.Height) - y};
}

Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.X, b.X), y = std::max(a.Y, b.Y);
  return {x, y, std::max(0.0f, std::min(a.X + a.Width, b.X + b.Width) - x),
          std::max(0.0f, std::min(a.Y + a.Height, b.Y + b.Height) - y)};
}

float SizeOf(const Rect& rect) {
  return rect.Width * rect.Height;
}

bool IsEmpty(const Rect& rect) {
  return rect.Width <= 0 || rect.Height <= 0;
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
  const Given &now = gState.Now, &last = gState.Last;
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
    for (const Touched& touched : now.AllTouched) {
      const auto touches = [&](const Rect& part) { return !IsEmpty(Common(part, touched.Pixels)); };
      const auto contains = [&](const Rect& part) {
        return SizeOf(Around(part, touched.Pixels)) == SizeOf(part);  // exactly: parts are whole pixels
      };
      if (touched.Cameras <= start || std::ranges::none_of(parts, touches) ||
          std::ranges::any_of(parts, contains))
        continue;
      AddPart(parts, touched.Pixels);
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

void SamePicture::SetSpared(bool spared, bool inSoftware) {
  sIsOn = spared;
  gState = {};
  gState.InSoftware = inSoftware;
}

bool SamePicture::Holds() {
  return gState.Holds;
}

bool SamePicture::IsTimeForOnce() {
  gState.IsWantedAnyway |= sIsReckoning;
  if (!sIsReckoning) AddTo(gState.Past, 1);
  return !sIsReckoning;
}

// ---- What the card is given

uint64_t SamePicture::SumOf(const void* values, size_t size) {
  const auto* from = static_cast<const char*>(values);
  uint64_t sum = size;
  for (size_t done = 0; done < size; done += sizeof sum) {
    uint64_t next = 0;
    std::memcpy(&next, from + done, std::min(size - done, sizeof next));
    AddTo(sum, next);
  }
  return sum;
}

void SamePicture::Add(uint64_t sum) {
  AddTo(gState.Now.Total.Given, sum);
}

void SamePicture::TakesSprites(uint64_t contents, const Rect& pixels) {
  if (Draw::Target()) return Add(contents);
  AddTo(gState.Now.Total.Sprites, contents);
  gState.Now.AllSprites.push_back({contents, pixels});
}

SamePicture::Apart::Apart() : mFormer(std::exchange(gState.Now.Total.Given, 0)) {}
SamePicture::Apart::~Apart() {
  gState.Now.Total.Given = mFormer;
}
uint64_t SamePicture::Apart::Sum() const {
  return gState.Now.Total.Given;
}

void SamePicture::TakesClock(const Vector4& times) {
  gState.Now.Total.Read += Clocks(times);
}

void SamePicture::TakesScreen() {
  if (sIsOn)
    gState.Now.AllTouched.push_back({gState.Within.value_or(WholeScreen()), gState.Now.Cameras.size()});
}

SamePicture::Within::Within(const Rect& pixels) {
  gState.Within = pixels;
}
SamePicture::Within::~Within() {
  gState.Within.reset();
}

// ---- A frame

void SamePicture::DrawFrame(void (*draw)()) {
  if (!sIsOn) return draw();
  const uint64_t between = gState.Now.Total.Given;
  if (between != 0 && std::exchange(gState.Between, between) != between) AddTo(gState.Past, between);
  const uint64_t past = gState.Past;
  // Answers whether anything was drawn.
  const auto run = [&](bool reckoning) {
    gState.Now = {};
    gState.Now.Total.Given = past;
    gState.IsWantedAnyway = false;
    sIsReckoning = reckoning;
    draw();
    return !std::exchange(sIsReckoning, false);
  };
  gState.Holds = false;
  if (gState.IsWorthReckoning) {
    run(true);
    gState.Holds = !gState.IsWantedAnyway && gState.Screen.Suits(gState.Now.Total, gState.InSoftware);
    if (!gState.Holds && !gState.IsWantedAnyway && gState.InSoftware) ChooseWhatToDraw();
  }
  sIsDrawnAfterAll = gState.IsWorthReckoning;
  if (!gState.Holds) {
    if (!run(gState.BeginAt != kNowhere) || gState.IsWantedAnyway) {
      gState.Parts.clear();
      gState.BeginAt = kNowhere;
      run(false);
    }
    gState.Parts.clear();
    gState.BeginAt = gState.KeepAt = kNowhere;
    gState.IsWorthReckoning = gState.Now.Total.IsSame(gState.Last.Total) ||
                              (gState.InSoftware && (FindSameStart() > 0 || !FindChangedParts(0).empty()));
    gState.Screen = {gState.Now.Total, SecondsSinceStart()};
    std::swap(gState.Now, gState.Last);
  }
  sIsDrawnAfterAll = false;
  gState.Now = {};
}

void SamePicture::ChooseWhatToDraw() {
  const size_t start = Draw::Samples() > 1 ? 0 : FindSameStart();
  if (start > 0 && !(FitsScreen(gState.KeptPicture) && gState.Kept.Suits(gState.Now.Cameras[start], true))) {
    gState.KeepAt = start;
    return;
  }
  gState.Parts = FindChangedParts(start);
  if (sIsLeftAlone && !gState.Parts.empty() && SecondsSinceStart() < gState.Screen.At + kPulseTime) {
    float changed = 0;
    for (const Rect& part : gState.Parts) changed += SizeOf(part);
    gState.Holds = changed < kSmall * SizeOf(WholeScreen());
  }
  if (gState.Holds)
    gState.Parts.clear();
  else if (start > 0)
    gState.BeginAt = start;
}

void SamePicture::BeginCamera(const Camera& next) {
  if (!sIsOn) return;
  const size_t number = gState.Now.Cameras.size();
  gState.Now.Cameras.push_back(gState.Now.Total);
  gState.Now.Cameras.back().CanBegin = !next.Target && next.Clear != ClearMode::Nothing;
  if (number != gState.BeginAt && number != gState.KeepAt) return;
  sIsOn = sIsReckoning = false;  // a copy leaves no trace in the sum
  const Asset<RenderTarget>& screen = Draw::ScreenTarget();
  if (number == gState.BeginAt) {
    Draw::Blit(gState.KeptPicture, screen.Get());
  } else {
    if (!FitsScreen(gState.KeptPicture))
      gState.KeptPicture = RenderTarget::Borrow(screen->PixelWidth(), screen->PixelHeight());
    Draw::Blit(screen, gState.KeptPicture.Get());
    gState.Kept = {gState.Now.Total, SecondsSinceStart()};
  }
  sIsOn = true;
}

std::vector<Rect> SamePicture::PartsToDraw(const Rect& pixels) {
  if (gState.Parts.empty() || (Draw::Target() && Draw::Target() != Draw::ScreenTarget().Get()))
    return {pixels};
  std::vector<Rect> parts;
  for (const Rect& part : gState.Parts)
    if (const Rect common = Common(part, pixels); !IsEmpty(common)) parts.push_back(common);
  return parts;
}
