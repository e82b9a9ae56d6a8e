/*
 * Turns a view, a material's pass and an object's values into OpenGL state, then draws indexed
 * triangles with it. Use picks the program, sets its blending, culling and depth, and has
 * GiveValues fill in uniforms and textures. SetObject, ReplaceTexture and IgnoreDepth work on what
 * Use left in gState.Current, so they come after it and before DrawPart or DrawQuads. What is
 * handed over is also told to SamePicture, and where its Takes answers true the OpenGL calls are
 * left out. gState remembers what was last set, so that unchanged state is not set again.
 */
#include "engine/draw/draw_state.h"

#include <epoxy/gl.h>

#include "engine/draw/current_target.h"
#include "engine/draw/pictures/cubemap.h"
#include "engine/draw/same_picture.h"
#include "engine/draw/shading/global_values.h"
#include "engine/draw/shading/light.h"
#include "engine/draw/shading/shader_code.h"

namespace {

// Mirrored is what the view asks for, while FrontIsMirrored is what glFrontFace was last told.
// QuadCount is how many quads the index buffer has room for, not how many are drawn.
struct State {
  PassState Pass;
  bool Mirrored = false, FrontIsMirrored = false;
  ViewValues View;
  unsigned ViewBuffer = 0;
  unsigned QuadIndices = 0;
  size_t QuadCount = 0;
  DrawState::Readied Current;
};

State gState;

void Count(size_t triangles, bool ofQuads) {
  if (DrawState::OnDraw) DrawState::OnDraw(ofQuads);
  ++DrawState::Counts().Calls;
  DrawState::Counts().Triangles += static_cast<int>(triangles);
  GraphicsCard::Took(triangles);
}

void Switch(GLenum what, bool on) {
  on ? glEnable(what) : glDisable(what);
}

// Sets only what differs from the pass before. When HasStatesOfPass is false, gState.Pass no
// longer tells what the card has, so everything is set.
void Apply(const PassState& pass) {
  const PassState& old = gState.Pass;
  const bool all = !GraphicsCard::HasStatesOfPass;
  if (all || pass.Blending != old.Blending) {
    Switch(GL_BLEND, pass.Blending != Blend::Off);
    // The target's alpha tells how much of it is covered.
    switch (pass.Blending) {
      case Blend::Off:
        break;
      case Blend::Alpha:
        // Alpha has factors of its own so that coverage adds up: 0.5 drawn over 0.5 gives 0.5 +
        // 0.5 * 0.5 = 0.75. With the colour's factors it would stay at 0.5.
        glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
      case Blend::Premultiplied:
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
      case Blend::Add:
        // Zero and one as the last two factors keep the target's alpha as it was. Multiply and
        // Screen do the same.
        glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
        break;
      case Blend::Multiply:
        glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
        break;
      case Blend::Screen:
        // Brightens without passing one: 0.5 on 0.5 gives 0.5 + 0.5 * (1 - 0.5) = 0.75.
        glBlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_COLOR, GL_ZERO, GL_ONE);
        break;
    }
  }
  if (all || pass.Culling != old.Culling) {
    Switch(GL_CULL_FACE, pass.Culling != Cull::Off);
    if (pass.Culling != Cull::Off) glCullFace(pass.Culling == Cull::Back ? GL_BACK : GL_FRONT);
  }
  if (all || pass.DepthTest != old.DepthTest || pass.DepthWrite != old.DepthWrite) {
    // Without the test nothing would be written either.
    Switch(GL_DEPTH_TEST, pass.DepthTest || pass.DepthWrite);
    // Equal depth passes too, so a later pass over the same triangles is not rejected by the first
    // one's depth.
    glDepthFunc(pass.DepthTest ? GL_LEQUAL : GL_ALWAYS);
    glDepthMask(pass.DepthWrite);
  }
  if (all || pass.Offset != old.Offset) {
    Switch(GL_POLYGON_OFFSET_FILL, pass.Offset != 0.0f);
    glPolygonOffset(pass.Offset, pass.Offset);
  }
  gState.Pass = pass;
  GraphicsCard::HasStatesOfPass = true;
}

// Clockwise triangles face front here, the reverse of OpenGL's own default, which is why Forget
// has to set it.
void SetFront(bool mirrored) {
  if (gState.FrontIsMirrored == mirrored) return;
  gState.FrontIsMirrored = mirrored;
  glFrontFace(mirrored ? GL_CCW : GL_CW);
}

// Shorter types take the leading components of the vector. Whole numbers lose their fraction, so
// 2.9 arrives as 2. A matrix that nobody has set becomes the unit matrix.
void SetUniform(const ShaderProgram::Value& value, const Vector4& vector, const Matrix4* matrix) {
  switch (value.Type) {
    case GL_FLOAT:
      glUniform1f(value.Place, vector.x);
      break;
    case GL_FLOAT_VEC2:
      glUniform2fv(value.Place, 1, &vector.x);
      break;
    case GL_FLOAT_VEC3:
      glUniform3fv(value.Place, 1, &vector.x);
      break;
    case GL_FLOAT_VEC4:
      glUniform4fv(value.Place, 1, &vector.x);
      break;
    case GL_INT:
    case GL_BOOL:
      glUniform1i(value.Place, static_cast<GLint>(vector.x));
      break;
    case GL_FLOAT_MAT4: {
      static const Matrix4 unit(1);
      glUniformMatrix4fv(value.Place, 1, GL_FALSE, matrix ? &(*matrix)[0][0] : &unit[0][0]);
      break;
    }
    default:
      break;
  }
}

// The texture is noted in Current only when it is really bound, not when SamePicture takes it.
void Bind(int unit, const Texture& texture) {
  if (unit >= GraphicsCard::kUnits) return;
  if (SamePicture::Takes(&texture, texture.Version(), texture.Wrap(), texture.Filter())) return;
  const unsigned handle = texture.Handle();
  GraphicsCard::BindTexture(unit, texture.Target(), handle);
  gState.Current.Textures[unit] = &texture;
}

void BindTextureOf(const ShaderProgram::Value& value, const Texture* texture, const Shader& shader) {
  const unsigned target = value.Type == GL_SAMPLER_CUBE ? GL_TEXTURE_CUBE_MAP : GL_TEXTURE_2D;
  // A sampler needs a texture of its own kind, so a flat picture given to a cubemap sampler counts
  // as none. Cubemaps then fall back to black, flat ones to the shader's default or else to white.
  if (!texture || texture->Target() != target) {
    const ShaderParameter* parameter = shader.Find(value.Name);
    texture = target == GL_TEXTURE_CUBE_MAP            ? Cubemap::Black().Get()
              : parameter && parameter->DefaultTexture ? parameter->DefaultTexture.Get()
                                                       : Texture::Named("white").Get();
  }
  Bind(value.Unit, *texture);
}

// The lights that matter most at a place, brightest first.
struct ChosenLights {
  static constexpr size_t kCount = 4;
  Vector4 Places[kCount] = {}, Directions[kCount] = {}, Colours[kCount] = {};

  explicit ChosenLights(Vector3 centre) {
    std::pair<float, const Light*> best[kCount] = {};
    for (const Light* light : Light::All()) {
      // Each light moves down the list, swapping with any weaker one it meets. Strengths 3, 5, 4
      // give first 3, then 5 3, then 5 4 3. What falls off the end is dropped. A strength of zero
      // never gets in, and of two equals the earlier stays ahead.
      std::pair<float, const Light*> candidate(light->StrengthAt(centre), light);
      for (auto& place : best)
        if (candidate.first > place.first) std::swap(place, candidate);
    }
    for (size_t i = 0; i < kCount && best[i].second; ++i) {
      const Light& light = *best[i].second;
      const bool endless = light.Kind == LightKind::Directional;
      // The cosine of half the cone: a spot of 60 degrees gives cos 30, about 0.87. No cosine is
      // below -1, so that value cuts nothing off for the other kinds.
      const float edge = light.Kind == LightKind::Spot ? std::cos(light.SpotAngle * 0.5f * kDegrees) : -1.0f;
      Places[i] = Vector4(light.Owner()->Position(), endless ? 0.0f : light.Range);
      Directions[i] = Vector4(light.Direction(), edge);
      Colours[i] = (light.Tint * light.Intensity).ToVector();
    }
  }
};

constexpr const char* kCopyShader = R"(
@texture _MainTex black
passed vec2 Uv;
@pass Copy
@depth off
@cull off
@vertex
void main() { Uv = VertexUv; gl_Position = vec4(VertexPosition.xy * 2.0, 0.0, 1.0); }
@fragment
void main() { Output = texture(_MainTex, Uv); }
)";

}  // namespace

// The flag and glFrontFace are reset together, because SetFront relies on the flag. Current is
// emptied, so nothing may ask for its program until Use has run again.
void DrawState::Forget() {
  gState.FrontIsMirrored = false;
  gState.Current = {};
  glFrontFace(GL_CW);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, gState.ViewBuffer);
}

DrawCounts& DrawState::Counts() {
  static DrawCounts counts;
  return counts;
}

// ---- The view

void DrawState::SetView(const ViewValues& view) {
  // Kept even when the upload is skipped, since GiveValues reads the clock from here.
  gState.View = view;
  ViewValues still = view;
  // Otherwise the passing of time alone would make every view differ. The buffer still gets the
  // real clock.
  still.Clock = Vector4(0);  // programs that read it add it by themselves
  if (SamePicture::Takes(still)) return;
  if (!gState.ViewBuffer) glGenBuffers(1, &gState.ViewBuffer);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, gState.ViewBuffer);
  glBufferData(GL_UNIFORM_BUFFER, sizeof view, &view, GL_STREAM_DRAW);
}

const ViewValues& DrawState::View() {
  return gState.View;
}
void DrawState::SetMirrored(bool mirrored) {
  // Takes effect with the next SetObject, which combines it with the object's own mirroring.
  gState.Mirrored = mirrored;
}

// ---- Materials

bool DrawState::Use(const Material& material, int pass, const Shader* replacement) {
  const Shader* shader = replacement ? replacement : material.mShader.Get();
  // Only pass 0 falls back to the plain shader. Later ones answer false, so a caller can count
  // upwards until it runs out of passes.
  if (pass < 0 || pass >= shader->PassCount()) {
    if (pass != 0) return false;
    shader = Shader::Plain().Get();
  }
  const auto index = static_cast<size_t>(pass);
  const int detail = shader->Detail();
  const ShaderSource* source = &shader->mCode->Source;
  if (source->Passes[index].FromDetail > detail) return false;
  uint32_t features = 0;
  for (size_t i = 0; i < source->Features.size(); ++i) {
    const ShaderName feature = source->Features[i];
    const GlobalValue* global = GlobalValues::Find(feature);
    // Bit i stands for the shader's feature i, so the third one adds 4. Either the material or a
    // global value can turn it on.
    if (material.HasFeature(feature) || (global && global->IsOn)) features |= 1u << i;
  }
  const ShaderProgram* program = shader->mCode->Find(index, detail, features);
  // Without a program for these features, pass 0 borrows the plain one. `source` is not changed,
  // so blending, culling and depth still come from the shader that was asked for.
  if (!program) {
    if (pass != 0) return false;
    shader = Shader::Plain().Get();
    program = shader->mCode->Find(0, 0, 0);
    if (!program) return false;
  }
  const PassState& state = source->Passes[index].State;

  // Set before SamePicture is asked, since later calls need the program either way. It also clears
  // IgnoresDepth and the textures, so it has to come before GiveValues, which notes new ones.
  gState.Current = {shader, program, pass};
  if (!SamePicture::Takes(program, pass, CurrentTarget::Get())) {
    GraphicsCard::UseProgram(program->Handle());
    Apply(state);
  }
  GiveValues(*program, material, *shader);
  return true;
}

// Numbers only when one has changed; textures every time, since others use their units.
void DrawState::GiveValues(const ShaderProgram& program, const Material& material, const Shader& shader) {
  // OpenGL keeps uniforms with their program, so they need sending only when another material, or
  // a change, came between. Only version numbers are compared, so materials that share a program
  // must not share a version.
  const bool known =
      program.MaterialVersion == material.mVersion && program.GlobalVersion == GlobalValues::Version();
  for (const ShaderProgram::Value& value : program.Values()) {
    // While SamePicture is on, known numbers are still gone through, because it has to be told of
    // them.
    if (known && value.Unit < 0 && !SamePicture::IsOn()) continue;
    const Material::Value* own = material.Find(value.PlacesTexture ? value.Of : value.Name);
    const GlobalValue* global = value.PlacesTexture ? nullptr : GlobalValues::Find(value.Name);
    if (value.Unit >= 0) {
      BindTextureOf(value,
                    own && own->Picture ? own->Picture.Get()
                    : global            ? global->Picture.Get()
                                        : nullptr,
                    shader);
      continue;
    }
    const ShaderParameter* parameter = nullptr;
    if (!value.PlacesTexture && !(own && own->IsSet) && !global) parameter = shader.Find(value.Name);
    // The material's own value wins, then the global one, then the shader's default, then zero. A
    // texture's place comes from the material's entry for that texture alone.
    const Vector4 vector = value.PlacesTexture ? (own ? own->Place : Vector4(1, 1, 0, 0))
                           : own && own->IsSet ? own->Vector
                           : global            ? global->Vector
                           : parameter         ? parameter->Default
                                               : Vector4(0);
    const Matrix4* matrix = own && own->Matrix ? own->Matrix.get() : global ? global->Matrix.get() : nullptr;
    if (matrix) SamePicture::Takes(*matrix);
    // Takes must stand first: behind `!known` it would be skipped for known values, and they would
    // be missing from the sum.
    if (!SamePicture::Takes(vector) && !known) SetUniform(value, vector, matrix);
  }
  SamePicture::TakesClock(gState.View.Clock * program.ClockRead);
  // Noting the versions now would make a later call believe that the uniforms had been sent.
  if (SamePicture::IsReckoning()) return;
  program.MaterialVersion = material.mVersion;
  program.GlobalVersion = GlobalValues::Version();
}

Material& DrawState::CopyMaterial() {
  static auto* copy = new Material(Shader::Compile("Copy", kCopyShader));
  return *copy;
}

void DrawState::IgnoreDepth() {
  gState.Current.IgnoresDepth = true;
  if (SamePicture::Takes(gState.Current.IgnoresDepth)) return;
  glDisable(GL_DEPTH_TEST);
  // The depth test was changed behind Apply's back, so the next pass has to set everything again.
  GraphicsCard::HasStatesOfPass = false;
}

void DrawState::ReplaceTexture(ShaderName name, const Texture& texture) {
  // A texture's unit is its index in this list. A name that the program does not use changes
  // nothing.
  const std::vector<ShaderName>& names = gState.Current.Program->TextureNames();
  const auto found = std::ranges::find(names, name);
  if (found != names.end()) Bind(static_cast<int>(found - names.begin()), texture);
}

const DrawState::Readied& DrawState::LastReadied() {
  return gState.Current;
}

void DrawState::SetObject(const ObjectValues& object) {
  const ShaderProgram& program = *gState.Current.Program;
  if (program.LightmapUnit >= 0)
    Bind(program.LightmapUnit, object.Lightmap ? *object.Lightmap : *Texture::Named("white"));
  if (program.LightPlaces >= 0 || program.LightColours >= 0) {
    // Chosen once for the whole object, by the strength at its middle, and only for programs that
    // read lights.
    const ChosenLights lights(object.Area.Centre());
    constexpr GLsizei count = ChosenLights::kCount;
    if (!SamePicture::Takes(lights)) {
      if (program.LightPlaces >= 0) glUniform4fv(program.LightPlaces, count, &lights.Places[0].x);
      if (program.LightDirections >= 0) glUniform4fv(program.LightDirections, count, &lights.Directions[0].x);
      if (program.LightColours >= 0) glUniform4fv(program.LightColours, count, &lights.Colours[0].x);
    }
  }
  if (SamePicture::Takes(object.World, object.Tint, object.LightmapPlace, gState.Mirrored)) return;
  if (program.WorldMatrix >= 0) glUniformMatrix4fv(program.WorldMatrix, 1, GL_FALSE, &object.World[0][0]);
  if (program.ObjectTint >= 0) glUniform4fv(program.ObjectTint, 1, &object.Tint.R);
  if (program.LightmapPlace >= 0) glUniform4fv(program.LightmapPlace, 1, &object.LightmapPlace.x);
  // A negative determinant means the object is mirrored, as with a scale of -1, 1, 1. In a
  // mirrored view the two cancel out and clockwise is front again.
  SetFront(gState.Mirrored != (glm::determinant(glm::mat3(object.World)) < 0));
}

// ---- Shapes

void DrawState::DrawPart(const Mesh& mesh, size_t part) {
  if (SamePicture::Takes(mesh.Version(), part)) return;
  mesh.Upload();
  GraphicsCard::BindArray(mesh.mArray);
  // Ranges are counted in indices. A part that is empty or does not exist draws nothing and is not
  // counted.
  if (part >= mesh.mRanges.size() || mesh.mRanges[part].second == 0) return;
  const auto [first, count] = mesh.mRanges[part];
  CurrentTarget::InEachPart([first, count] {
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * sizeof(uint32_t)));
  });
  Count(count / 3, false);
}

void DrawState::DrawQuads(size_t first, size_t count) {
  CurrentTarget::InEachPart([&] {
    // Six indices make a quad, and the offset is in bytes: starting at quad 2 means index 12, byte
    // 48.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * 6 * sizeof(uint32_t)));
  });
  Count(count * 2, true);
}

void DrawState::BindQuadIndices(size_t quads) {
  if (!gState.QuadIndices) glGenBuffers(1, &gState.QuadIndices);
  // Bound even when there are enough indices, because the vertex array that is bound now has to
  // remember this buffer.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, gState.QuadIndices);
  if (quads <= gState.QuadCount) return;
  // Grows in leaps so that it is seldom refilled: the first 10 quads make room for 1024, and
  // asking for 1025 makes 3072.
  gState.QuadCount = std::max(quads, gState.QuadCount * 2 + 1024);
  std::vector<uint32_t> indices;
  indices.reserve(gState.QuadCount * 6);
  for (uint32_t corner = 0; indices.size() < gState.QuadCount * 6; corner += 4)
    for (uint32_t step : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(corner + step);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)),
               indices.data(), GL_STATIC_DRAW);
}
