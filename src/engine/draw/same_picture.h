// Spares the graphics card what it has drawn already.
//
// All that it is given is summed up. Once two frames came to the same, the next one is only reckoned: cameras, hooks
// and handlers run as ever, but nothing is drawn. If it comes to something else, it is drawn at once, in that same
// frame. So what nobody thought of costs time, and never leaves an old picture standing.
//
// Drawn in software, every pixel counts, and more is spared there:
// - What the first cameras drew is kept, and copied while only later ones have something new.
// - While only some sprites and texts have changed, only their places are drawn.
// - Water, lamps and whatever else a shader's clock moves are drawn less often; and so are small sprites that glow and
//   pulse while the player does nothing.
#pragma once

#include <cstdint>
#include <cstring>
#include <type_traits>
#include <vector>

#include "engine/base/maths.h"

class Camera;

class SamePicture {
 public:
  // Off at first: whoever looks at the screen by other means than the window wants each frame drawn.
  static void SetSpared(bool spared, bool inSoftware = false);
  static inline double ShimmerTime = 0.15;  // in software, seconds between two steps of a shader's clock
  static void SetLeftAlone(bool leftAlone) { sIsLeftAlone = leftAlone; }  // by the player
  static bool Holds();  // the last frame left the screen as it was

  // For what is done only once while a camera draws. False while a frame is only reckoned: it will be drawn then, and
  // that is the time to do it.
  static bool IsTimeForOnce();
  static bool IsDrawnAfterAll() { return sIsDrawnAfterAll; }  // this frame was reckoned before

  // ---- For the drawing layer
  // Adds to the frame's sum what the graphics card is about to be given. True when that is all: it isn't to be drawn.
  template <class... T>
  static bool Takes(const T&... values) {
    static_assert((std::is_trivially_copyable_v<T> && ...));
    if (sIsOn) (Add(SumOf(&values, sizeof values)), ...);
    return sIsReckoning;
  }
  static uint64_t SumOf(const void* values, size_t size);
  static void TakesSprites(uint64_t contents, const Rect& pixels);  // all that they cover of the screen
  // What is taken while it lives has a sum of its own, and isn't in the frame's.
  class Apart {
   public:
    Apart();
    ~Apart();
    Apart(const Apart&) = delete;
    Apart& operator=(const Apart&) = delete;
    uint64_t Sum() const;

   private:
    uint64_t mFormer;
  };
  static void TakesClock(const Vector4& times);
  // What is drawn at once may read the screen, all of it if nobody says where.
  static void TakesScreen();
  class Within {
   public:
    explicit Within(const Rect& pixels);
    ~Within();
    Within(const Within&) = delete;
    Within& operator=(const Within&) = delete;
  };
  static bool IsOn() { return sIsOn; }
  static bool IsReckoning() { return sIsReckoning; }

  static void DrawFrame(void (*draw)());                     // unless that would come to the same
  static void BeginCamera(const Camera& next);               // in the course of it
  static std::vector<Rect> PartsToDraw(const Rect& pixels);  // of these, in the present target

 private:
  static void Add(uint64_t sum);
  static void ChooseWhatToDraw();

  static inline bool sIsOn = false, sIsReckoning = false, sIsDrawnAfterAll = false, sIsLeftAlone = false;
};
