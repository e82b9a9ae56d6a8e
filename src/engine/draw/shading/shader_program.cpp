/*
 * Compiles one pass of a shader with OpenGL and finds out where its values go. The constructor
 * puts a common head before the code of both halves, compiles and links them, and then FindValues
 * lists the active uniforms and gives the textures their units. Messages of the driver are turned
 * back into files and lines through the numbers that the reader of the source wrote into its #line
 * directives. If a step fails, the handle stays 0, Works() is false and the faults are with the
 * caller.
 */
#include "engine/draw/shading/shader_program.h"

#include <epoxy/gl.h>

#include <charconv>

#include "engine/draw/graphics_card.h"
#include "engine/draw/vertex_layout.h"

namespace {

// Counts attempts, also those that end in faults.
int gCompiled = 0;

// What every shader finds without declaring it.
constexpr const char* kPrelude = R"(
layout(std140) uniform ViewValues {
  mat4 ViewMatrix;        // from the world to the camera: x right, y up, z away
  mat4 ProjectionMatrix;
  mat4 ViewProjection;
  vec4 CameraPlace;       // w is 1 for an orthographic camera
  vec4 CameraForward;     // w is the farthest distance that it sees
  vec4 TargetSize;        // in pixels, then 1 / that
  vec4 Clock;             // seconds of the game and of real time, anew each hour, and of this frame
};
uniform mat4 WorldMatrix;         // from the object to the world
uniform vec4 ObjectTint;
uniform sampler2D Lightmap;       // white where the object has none
uniform vec4 LightmapPlace;
uniform vec4 LightPlaces[4];      // the lights that matter most here; w is the range, 0 without an end
uniform vec4 LightDirections[4];  // towards which they shine; w is the cosine at the edge of a spot
uniform vec4 LightColours[4];

vec2 Place(vec2 uv, vec4 place) { return uv * place.xy + place.zw; }
vec3 ToWorld(vec3 place) { return (WorldMatrix * vec4(place, 1.0)).xyz; }
// For normals, also of stretched objects. Not of length 1.
vec3 TurnToWorld(vec3 direction) {
  mat3 m = mat3(WorldMatrix);
  return mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1])) * direction * sign(determinant(m));
}
vec4 ToScreen(vec3 worldPlace) { return ViewProjection * vec4(worldPlace, 1.0); }
)";

// `passed` becomes `out` here and `in` in the fragment half, so that one declaration before
// @vertex serves both. The fixed locations make the vertex inputs the same for all programs.
constexpr const char* kVertexPrelude = R"(
#define passed out
layout(location = 0) in vec3 VertexPosition;
layout(location = 1) in vec3 VertexNormal;
layout(location = 2) in vec2 VertexUv;
layout(location = 3) in vec2 VertexUv2;
layout(location = 4) in vec4 VertexColour;
layout(location = 5) in vec4 VertexData;   // of quads
)";

constexpr const char* kFragmentPrelude = R"(
#define passed in
layout(location = 0) out vec4 Output;
)";

// Vectors and colours are both vec4 to the graphics card.
const char* GlslType(ParameterKind kind) {
  switch (kind) {
    case ParameterKind::Float:
      return "float";
    case ParameterKind::Matrix:
      return "mat4";
    case ParameterKind::Texture:
      return "sampler2D";
    case ParameterKind::Cubemap:
      return "samplerCube";
    default:
      return "vec4";
  }
}

// Drivers begin a message with "0:12(5): error:", "0(12) : error" or "ERROR: 0:12:". The second number is the
// line, with the number of its file in front.
void AddFaults(std::string_view log, std::vector<ShaderSource::Fault>& faults) {
  // Goes through the log line by line and makes a fault of each line that is neither blank nor a
  // warning.
  while (!log.empty()) {
    const size_t end = log.find('\n');
    std::string_view line = log.substr(0, end);
    log.remove_prefix(end == std::string_view::npos ? log.size() : end + 1);
    if (line.find("warning") != std::string_view::npos ||
        line.find_first_not_of(" \r\0") == std::string_view::npos)
      continue;
    ShaderSource::Fault fault;
    const size_t start = line.find_first_of("0123456789");
    if (start != std::string_view::npos) {
      const char* last = line.data() + line.size();
      // Skips the first number, so that `sign` is at the colon or bracket behind it and the line
      // number starts right after. In "0(12) : error" that is the bracket, and 12 is read.
      const char* sign =
          std::find_if_not(line.data() + start, last, [](char c) { return c >= '0' && c <= '9'; });
      if (sign != last) std::from_chars(sign + 1, last, fault.Line);
      fault.File = fault.Line / ShaderSource::kLinesInFile;
      fault.Line %= ShaderSource::kLinesInFile;
    }
    // Without its first letter the word is found in "error" and in "Error". What follows the next
    // ": " is the message: "0(12) : error C1: no such name" leaves "no such name". If either isn't
    // found, the whole line is kept.
    const size_t text = line.rfind("rror");
    const size_t colon = text == std::string_view::npos ? text : line.find(": ", text);
    fault.Text = colon == std::string_view::npos ? line : line.substr(colon + 2);
    faults.push_back(std::move(fault));
  }
}

// Gives a shader object that the caller must delete, or 0 after adding the driver's messages to
// `faults`.
unsigned CompileHalf(GLenum kind, const std::string& head, const std::string& code,
                     std::vector<ShaderSource::Fault>& faults) {
  const unsigned half = glCreateShader(kind);
  const std::string text =
      head + (kind == GL_VERTEX_SHADER ? kVertexPrelude : kFragmentPrelude) + "#line 1 0\n" + code;
  const char* start = text.c_str();
  glShaderSource(half, 1, &start, nullptr);
  glCompileShader(half);
  GLint good = 0;
  glGetShaderiv(half, GL_COMPILE_STATUS, &good);
  if (good) return half;
  std::string log(8192, '\0');
  GLsizei length = 0;
  glGetShaderInfoLog(half, static_cast<GLsizei>(log.size()), &length, log.data());
  // Cut to what was written, or the zeros behind it would be read as part of the log.
  log.resize(static_cast<size_t>(length));
  AddFaults(log, faults);
  glDeleteShader(half);
  return 0;
}

}  // namespace

int ShaderProgram::CountCompiled() {
  return gCompiled;
}

// What stands before the code of both halves.
static std::string Head(const ShaderSource& source, int detail, uint32_t features) {
  // Features that are off are defined too, as 0, so that `#if TINT` has a value either way. With
  // TINT and FADE, features 2 gives TINT 0 and FADE 1.
  std::string head = "#version 330 core\n#define DETAIL " + std::to_string(detail) + "\n";
  for (size_t i = 0; i < source.Features.size(); ++i)
    head += "#define " + source.Features[i].Text() + (features >> i & 1 ? " 1\n" : " 0\n");
  head += kPrelude;
  for (const ShaderParameter& parameter : source.Parameters) {
    head += std::string("uniform ") + GlslType(parameter.Kind) + " " + parameter.Name.Text() + ";\n";
    // Only flat textures have a place; a cubemap is looked up by direction.
    if (parameter.Kind == ParameterKind::Texture)
      head += "uniform vec4 " + parameter.Name.Text() + "_Place;\n";
  }
  return head;
}

// 0 when the halves don't fit together.
static unsigned Link(unsigned vertex, unsigned fragment, const std::string& pass,
                     std::vector<ShaderSource::Fault>& faults) {
  const unsigned program = glCreateProgram();
  glAttachShader(program, vertex);
  glAttachShader(program, fragment);
  glLinkProgram(program);
  // Or a megabyte stays with it.
  for (const unsigned half : {vertex, fragment}) glDetachShader(program, half);
  GLint good = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &good);
  if (good) return program;
  char log[4096] = "";
  glGetProgramInfoLog(program, sizeof log, nullptr, log);
  faults.push_back({0, 1, "pass " + pass + ": " + log});
  glDeleteProgram(program);
  return 0;
}

// Searches the text for "Clock." and marks the letters behind it: "Clock.xw" gives (1, 0, 0, 1).
// As it doesn't follow #if, code that is switched off counts as well, which can mark a time too
// many.
static Vector4 ReadOfClock(std::string_view code) {
  constexpr std::string_view kClock = "Clock.", kTimes = "xyzw";
  Vector4 read(0);
  for (size_t at = code.find(kClock); at != code.npos; at = code.find(kClock, at))
    for (at += kClock.size(); at < code.size() && kTimes.find(code[at]) != kTimes.npos; ++at)
      read[static_cast<int>(kTimes.find(code[at]))] = 1;
  return read;
}

ShaderProgram::ShaderProgram(const ShaderSource& source, size_t pass, int detail, uint32_t features,
                             std::vector<ShaderSource::Fault>& faults) {
  ++gCompiled;
  for (size_t i = 0; i < source.Features.size(); ++i)
    if (features >> i & 1) mFeatures.push_back(source.Features[i]);
  const std::string head = Head(source, detail, features);
  const ShaderSource::Pass& code = source.Passes[pass];
  // Both halves are compiled even if the first fails, so that the faults of both are found at
  // once.
  const unsigned vertex =
      CompileHalf(GL_VERTEX_SHADER, head, source.Common + code.Both + code.Vertex, faults);
  const unsigned fragment =
      CompileHalf(GL_FRAGMENT_SHADER, head, source.Common + code.Both + code.Fragment, faults);
  if (vertex && fragment) mHandle = Link(vertex, fragment, code.Name, faults);
  // Link has detached them, so this frees them at once; the linked program no longer needs them.
  if (vertex) glDeleteShader(vertex);
  if (fragment) glDeleteShader(fragment);
  if (!mHandle) return;
  ClockRead = glm::max(ReadOfClock(source.Common), ReadOfClock(code.Both + code.Vertex + code.Fragment));
  const unsigned view = glGetUniformBlockIndex(mHandle, "ViewValues");
  // All programs take the block from binding point 0, so one buffer bound there serves them all.
  if (view != GL_INVALID_INDEX) glUniformBlockBinding(mHandle, view, 0);
  FindValues(source);
}

// Ties "_MainTex_Place" to the parameter _MainTex by cutting off the ending. A name that ends so
// but has no such parameter in front stays an ordinary value.
static ShaderProgram::Value ValueNamed(std::string_view name, int place, GLenum type,
                                       const ShaderSource& source) {
  constexpr std::string_view kPlace = "_Place";
  ShaderProgram::Value value{ShaderName(name), place, type};
  if (!name.ends_with(kPlace)) return value;
  for (const ShaderParameter& parameter : source.Parameters)
    if (parameter.Name.Text() == name.substr(0, name.size() - kPlace.size())) {
      value.Of = parameter.Name;
      value.PlacesTexture = true;
    }
  return value;
}

// Each texture gets a unit of its own.
void ShaderProgram::FindValues(const ShaderSource& source) {
  struct Own {
    std::string_view Name;
    int ShaderProgram::* Place;
  };
  // OpenGL names an array of plain values by its first element, hence the "[0]". Uniforms found
  // here go into their own members and not into Values().
  static constexpr Own kOwn[] = {{"WorldMatrix", &ShaderProgram::WorldMatrix},
                                 {"ObjectTint", &ShaderProgram::ObjectTint},
                                 {"Lightmap", &ShaderProgram::LightmapTexture},
                                 {"LightmapPlace", &ShaderProgram::LightmapPlace},
                                 {"LightPlaces[0]", &ShaderProgram::LightPlaces},
                                 {"LightDirections[0]", &ShaderProgram::LightDirections},
                                 {"LightColours[0]", &ShaderProgram::LightColours}};
  GLint count = 0;
  glGetProgramiv(mHandle, GL_ACTIVE_UNIFORMS, &count);
  // glUniform1i below writes to the program in use, so it must be this one.
  GraphicsCard::UseProgram(mHandle);
  int unit = 0;
  for (GLint i = 0; i < count; ++i) {
    char name[256];
    GLint size = 0;
    GLenum type = 0;
    glGetActiveUniform(mHandle, static_cast<GLuint>(i), sizeof name, nullptr, &size, &type, name);
    const int place = glGetUniformLocation(mHandle, name);
    if (place < 0) continue;  // in the block
    const bool isTexture = type == GL_SAMPLER_2D || type == GL_SAMPLER_CUBE;
    if (isTexture) glUniform1i(place, unit);
    // Each texture adds one name here and moves `unit` on by one further down, the lightmap
    // included. That keeps the index in mTextureNames equal to the unit, so both must change
    // together.
    if (isTexture) mTextureNames.emplace_back(std::string_view(name));
    const Own* own =
        std::find_if(std::begin(kOwn), std::end(kOwn), [&](const Own& o) { return o.Name == name; });
    if (own != std::end(kOwn)) {
      this->*own->Place = place;
      if (isTexture) LightmapUnit = unit++;
      continue;
    }
    mValues.push_back(ValueNamed(name, place, type, source));
    if (isTexture) mValues.back().Unit = unit++;
  }
}

ShaderProgram::~ShaderProgram() {
  // Without a running card there is nothing left to delete, and OpenGL mustn't be called.
  if (!mHandle || !GraphicsCard::IsRunning()) return;
  // OpenGL puts off deleting a program while it is in use, so it is taken out of use first.
  GraphicsCard::UseProgram(0);
  glDeleteProgram(mHandle);
}
