/*
 * Sums up what a frame is made of in gFrameAtWork, with what is given, the sprites and the clocks
 * kept apart, and says which parts of the screen need drawing.
 */
#include "engine/draw/same_picture.h"

#include <algorithm>
#include <utility>

#include "engine/draw/frame_sum.h"

constinit FrameAtWork gFrameAtWork;

bool SamePicture::IsTimeForOnce() {
  // What is put off in a reckoned frame has to be done after all, so the frame is marked as wanted
  // whatever its sum.
  gFrameAtWork.IsWantedAnyway |= sIsReckoning;
  if (!sIsReckoning) AddToSum(gFrameAtWork.Past, 1);
  return !sIsReckoning;
}

uint64_t SamePicture::SumOf(const void* values, size_t size) {
  const auto* from = static_cast<const char*>(values);
  // Starting from the size tells values apart that differ only in zeros at the end. Of 12 bytes,
  // the second step takes the last 4 and fills up with zeros.
  uint64_t sum = size;
  for (size_t done = 0; done < size; done += sizeof sum) {
    uint64_t next = 0;
    std::memcpy(&next, from + done, std::min(size - done, sizeof next));
    AddToSum(sum, next);
  }
  return sum;
}

void SamePicture::Add(uint64_t sum) {
  AddToSum(gFrameAtWork.Now.Total.Given, sum);
}

void SamePicture::TakesSprites(uint64_t contents, const Rect& pixels) {
  AddToSum(gFrameAtWork.Now.Total.Sprites, contents);
  gFrameAtWork.Now.AllSprites.push_back({contents, pixels});
}

// Each puts back the sum it found, so they can be nested.
SamePicture::Apart::Apart() : mFormer(std::exchange(gFrameAtWork.Now.Total.Given, 0)) {}
SamePicture::Apart::~Apart() {
  gFrameAtWork.Now.Total.Given = mFormer;
}
uint64_t SamePicture::Apart::Sum() const {
  return gFrameAtWork.Now.Total.Given;
}

void SamePicture::TakesClock(const Vector4& times) {
  gFrameAtWork.Now.Total.Read += FrameSum::Clocks(times);
}

void SamePicture::TakesScreen() {
  FrameSum& now = gFrameAtWork.Now;
  if (sIsOn) now.AllTouched.push_back({gFrameAtWork.Within, now.Cameras.size()});
}

SamePicture::Within::Within(const Rect& pixels) {
  gFrameAtWork.Within = pixels;
}
SamePicture::Within::~Within() {
  gFrameAtWork.Within.reset();
}

std::vector<Rect> SamePicture::PartsToDraw(const Rect& pixels) {
  // No parts means no limit, so all is drawn. An empty result, though, means that none of the
  // parts touches these pixels.
  if (gFrameAtWork.Parts.empty()) return {pixels};
  std::vector<Rect> parts;
  for (const Rect& part : gFrameAtWork.Parts)
    if (const Rect common = Common(part, pixels); !IsEmpty(common)) parts.push_back(common);
  return parts;
}
