/*
 * Remembers which program, vertex array and textures are bound, and leaves out OpenGL calls that
 * would bind them again. This holds only as long as binding goes through these functions. Start
 * clears the record for a new context and finds out whether drawing is done in software, which
 * Took and Sharpen go by.
 */
#include "engine/draw/graphics_card.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>
#include <string_view>

namespace {

struct Bound {
  unsigned Program = 0, Array = 0;
  unsigned Textures[GraphicsCard::kUnits][2] = {};  // flat ones and cubemaps
  int ActiveUnit = -1;
};

Bound gBound;
bool gIsRunning = false, gIsInSoftware = false;

}  // namespace

void GraphicsCard::Start() {
  const std::string_view card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  gIsInSoftware = std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast", "lavapipe", "Software"},
                                      [&](const char* name) { return card.find(name) != card.npos; });
  gIsRunning = true;
  // The active unit becomes -1, which matches no unit, so the first BindTexture is sure to choose
  // one.
  gBound = {};
  HasStatesOfPass = false;
}

void GraphicsCard::Stop() {
  gIsRunning = gIsInSoftware = false;
}

bool GraphicsCard::IsRunning() {
  return gIsRunning;
}

bool GraphicsCard::IsInSoftware() {
  return gIsInSoftware;
}

void GraphicsCard::Took(size_t triangles) {
  if (!gIsInSoftware) return;
  constexpr size_t kWorthDrawing = 8000;
  static size_t waiting = 0;
  // After 5000 and 2000 triangles nothing happens; 1500 more make 8500, which flushes and starts
  // again from zero.
  waiting += triangles;
  if (waiting < kWorthDrawing) return;
  waiting = 0;
  glFlush();
}

unsigned GraphicsCard::StoredFormat(PixelFormat format) {
  // In the order of PixelFormat. Nobody has to be able to draw into three bytes a pixel.
  constexpr GLenum kFormats[] = {GL_RGBA8, GL_RGBA8, GL_R8};
  // A new PixelFormat needs its entry in the same place, or this reads past the end.
  return kFormats[static_cast<int>(format)];
}

void GraphicsCard::BindTexture(int unit, unsigned target, unsigned handle) {
  if (unit >= kUnits) return;
  // A unit holds a flat texture and a cubemap at once, so each has its own record.
  unsigned& bound = gBound.Textures[unit][target == GL_TEXTURE_CUBE_MAP];
  if (gBound.ActiveUnit != unit) {
    // Also when it is bound already: the caller may be about to change it.
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    gBound.ActiveUnit = unit;
  }
  if (bound == handle) return;
  glBindTexture(target, handle);
  bound = handle;
}

void GraphicsCard::DeleteTexture(unsigned handle) {
  if (!IsRunning()) return;
  glDeleteTextures(1, &handle);
  // OpenGL unbinds a deleted texture and may give its number to a new one. If the number stayed
  // here, BindTexture would think the new one was bound already.
  for (auto& unit : gBound.Textures)
    for (unsigned& bound : unit)
      if (bound == handle) bound = 0;
}

void GraphicsCard::Sharpen(unsigned target) {
  // Asked once, at the first call, so Start must have run by then. A card that offers 16 samples
  // gets 8, and 1 leaves textures alone.
  static const float most = [] {
    if (!epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic") || IsInSoftware()) return 1.0f;
    float samples = 1;
    glGetFloatv(GL_MAX_TEXTURE_MAX_ANISOTROPY_EXT, &samples);
    return std::min(samples, 8.0f);
  }();
  if (most > 1) glTexParameterf(target, GL_TEXTURE_MAX_ANISOTROPY_EXT, most);
}

void GraphicsCard::UseProgram(unsigned handle) {
  if (gBound.Program == handle) return;
  gBound.Program = handle;
  glUseProgram(handle);
}

void GraphicsCard::BindArray(unsigned handle) {
  if (gBound.Array == handle) return;
  gBound.Array = handle;
  glBindVertexArray(handle);
}
