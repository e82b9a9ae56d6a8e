/*
 * Sets a benchmark's own frames against a fixed piece of drawing that is done in the same run. The
 * sheet, its look and its target are made once and drawn again for each bare frame. The comparison
 * takes one bare frame and one of the caller's by turns and keeps a list of clock times and one of
 * work for either side. The medians of those lists become the counters and the label.
 */
#include "bare_frame.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "engine/base/text.h"
#include "window.h"
#include "work_clock.h"

namespace {

constexpr uint32_t kSquares = 200;  // along each side

constexpr const char* kPlainlyLit = R"(
passed vec3 Normal;
@pass Main
@cull off
@vertex
void main() { Normal = TurnToWorld(VertexNormal); gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() {
  float light = 0.2 + 0.8 * max(dot(normalize(Normal), vec3(0.36, 0.48, -0.8)), 0.0);
  Output = vec4(vec3(0.8, 0.4, 0.2) * light, 1.0);
})";

// 200 squares a side need 201 x 201 = 40,401 corners and give 80,000 triangles. Places run from -1
// to 1 both ways: column 200 is 200 * 0.01 - 1 = 1.
MeshData WavySheet() {
  MeshData sheet;
  for (uint32_t row = 0; row <= kSquares; ++row)
    for (uint32_t column = 0; column <= kSquares; ++column) {
      const Vector2 place = Vector2(column, row) * (2.0f / kSquares) - 1.0f;
      sheet.Positions.emplace_back(place, 0.05f * std::sin(place.x * 20) * std::cos(place.y * 20));
      const uint32_t corner = row * (kSquares + 1) + column;
      // The last row and column only close the squares before them; a square of their own would
      // point at corners that don't exist. Corner 0 makes the square 0, 201, 202, 1.
      if (row < kSquares && column < kSquares)
        sheet.AddQuad(corner, corner + kSquares + 1, corner + kSquares + 2, corner + 1);
    }
  sheet.MakeNormals();
  return sheet;
}

// How long something took, time and again.
struct Timings {
  void Take(const std::function<void()>& run) {
    const double work = Worked();
    const auto start = std::chrono::steady_clock::now();
    run();
    // The clock is read before the second Worked(), so neither call of it counts towards the clock
    // time.
    Clock.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    Work.push_back(Worked() - work);
  }

  std::vector<double> Clock, Work;  // seconds; milliseconds
};

// Takes a copy, because sorting must not disturb the order of the caller's list. The list must not
// be empty. Of 120 values it picks index 60, the 61st smallest.
double Median(std::vector<double> values) {
  std::ranges::sort(values);
  return values[values.size() / 2];
}

}  // namespace

BareFrame::BareFrame()
    : mSheet(WavySheet()),
      mLook(Shader::Compile("PlainlyLit", kPlainlyLit)),
      mTarget(std::make_shared<RenderTarget>(Draw::ScreenTarget()->PixelWidth(),
                                             Draw::ScreenTarget()->PixelHeight(),
                                             TargetFormat{.Depth = true})) {}

void BareFrame::Draw() const {
  const TargetScope scope(mTarget.Get());
  Draw::Clear(Colours::Black);
  Draw::ClearDepth();
  Draw::NowUnprojected(mSheet, Matrix4(1), mLook);
  mTarget->Read(0, 0, 1, 1);
}

void CompareWithBareFrame(benchmark::State& state, double bound, const std::function<void()>& runFrame) {
  const BareFrame bare;
  Timings frames, bareFrames;
  for (auto _ : state) {
    bareFrames.Take([&] { bare.Draw(); });
    frames.Take([&] {
      runFrame();
      if (Draw::IsWatched()) Finish();
    });
    // Only the caller's frame is reported as the iteration's time; the bare one before it shows up
    // in the counters alone.
    state.SetIterationTime(frames.Clock.back());
  }
  const double ratio = Median(frames.Clock) / Median(bareFrames.Clock);
  state.counters["x bare"] = ratio;
  state.counters["x bare alone"] = Median(frames.Work) / Median(bareFrames.Work);
  state.counters["triangles"] = Draw::LastFrame().Triangles;
  state.SetLabel(Format("{0} {1}", ratio <= bound ? "within" : "BEYOND", bound));
}
