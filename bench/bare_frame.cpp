#include "bare_frame.h"

#include <cmath>

#include "window.h"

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

MeshData WavySheet() {
  MeshData sheet;
  for (uint32_t row = 0; row <= kSquares; ++row)
    for (uint32_t column = 0; column <= kSquares; ++column) {
      const Vector2 place = Vector2(column, row) * (2.0f / kSquares) - 1.0f;
      sheet.Positions.emplace_back(place, 0.05f * std::sin(place.x * 20) * std::cos(place.y * 20));
      const uint32_t corner = row * (kSquares + 1) + column;
      if (row < kSquares && column < kSquares)
        sheet.AddQuad(corner, corner + kSquares + 1, corner + kSquares + 2, corner + 1);
    }
  sheet.MakeNormals();
  return sheet;
}

}  // namespace

BareFrame::BareFrame() : mSheet(WavySheet()), mLook(Shader::Compile("PlainlyLit", kPlainlyLit)) {}

void BareFrame::Draw() const {
  Draw::Clear(Colours::Black);
  Draw::ClearDepth();
  Draw::NowUnprojected(mSheet, Matrix4(1), mLook);
  Finish();
}
