/*
 * Writes the state of a draw down as one line of text, and turns such a line back into a small
 * draw with the same state. NotePresent does the writing whenever DrawState calls OnDraw; Rehearse
 * splits a line and hands its words to Rehearsal. Spaces part the words and commas the fields
 * within one, so the two Describe functions must keep the order that StandInFor and TargetFor
 * read.
 */
#include "engine/draw/shading/draw_setup.h"

#include <bit>

#include "engine/base/text.h"
#include "engine/draw/current_target.h"
#include "engine/draw/draw_state.h"
#include "engine/draw/pictures/cubemap.h"
#include "engine/draw/quad_buffer.h"
#include "engine/draw/shading/shader_program.h"

namespace {

constexpr std::string_view kCube = "Cube", kQuads = "quads", kMesh = "mesh", kWithoutDepth = "flat";

// With three mipmaps, which are made by shaders of the driver's own.
int StandInSize(int pixels) {
  return pixels == 1 ? 1 : std::has_single_bit(static_cast<unsigned>(pixels)) ? 4 : 6;
}

// A cubemap has its own word in place of the pixel format, since StandInFor chooses the class of
// texture by that field.
std::string Describe(const Texture& texture) {
  return Format("{0},{1},{2},{3},{4}",
                dynamic_cast<const Cubemap*>(&texture) ? std::string(kCube) : EnumName(texture.Format()),
                EnumName(texture.Wrap()), EnumName(texture.Filter()), StandInSize(texture.PixelWidth()),
                StandInSize(texture.PixelHeight()));
}

std::string Describe(const TargetFormat& target) {
  return Format("{0},{1},{2}", EnumName(target.Pixels), target.Depth ? "depth" : kWithoutDepth,
                target.Samples);
}

// The parts of a description, with empty ones for those that are missing.
std::vector<std::string> PartsOf(std::string_view description, size_t count) {
  std::vector<std::string> parts = Split(description, ",");
  // Longer descriptions are cut as well, so callers can index up to the count without a check.
  parts.resize(count);
  return parts;
}

// A field that is missing or unknown falls back to a default: one pixel, Rgba8, clamped, linear. A
// cubemap takes its size from the width alone.
Asset<Texture> StandInFor(std::string_view description) {
  const std::vector<std::string> parts = PartsOf(description, 5);
  const int width = ParseInt(parts[3]).value_or(1), height = ParseInt(parts[4]).value_or(1);
  const PixelFormat format = EnumFromName<PixelFormat>(parts[0]).value_or(PixelFormat::Rgba8);
  const Asset<Texture> texture = parts[0] == kCube
                                     ? std::make_shared<Cubemap>(width)
                                     : std::make_shared<Texture>(Image(width, height), "", format);
  texture->SetWrap(EnumFromName<TextureWrap>(parts[1]).value_or(TextureWrap::Clamp));
  texture->SetFilter(EnumFromName<TextureFilter>(parts[2]).value_or(TextureFilter::Linear));
  return texture;
}

// Only the exact word for no depth turns depth off; a missing field leaves it on.
TargetFormat TargetFor(std::string_view description) {
  const std::vector<std::string> parts = PartsOf(description, 3);
  return {EnumFromName<PixelFormat>(parts[0]).value_or(PixelFormat::Rgba8), parts[1] != kWithoutDepth,
          ParseInt(parts[2]).value_or(0)};
}

// One setup made ready to draw. The words may come in any order, since each is known by its first
// character, by an equals sign or as a whole; others, such as the one for a mesh, change nothing.
struct Rehearsal {
  Rehearsal(const Asset<Shader>& shader, std::span<const std::string> words) : Look(shader) {
    for (const std::string_view word : words) {
      if (word.starts_with('+')) Look.SetFeature(word.substr(1));
      if (word.starts_with('>')) Target = TargetFor(word.substr(1));
      if (const size_t sign = word.find('='); sign != word.npos)
        Textures.emplace_back(word.substr(0, sign), StandInFor(word.substr(sign + 1)));
      OfQuads |= word == kQuads;
      // As a word of its own this means that the draw ignores depth. Inside the word for the
      // target it means that there is no depth buffer.
      IgnoresDepth |= word == kWithoutDepth;
    }
  }

  void Draw(int pass) const {
    RenderTarget target(4, 4, Target);
    const TargetScope scope(&target);
    if (!DrawState::Use(Look, pass)) return;
    if (IgnoresDepth) DrawState::IgnoreDepth();
    // A matrix of zeros puts all corners in one place, so the draw covers no pixels but still goes
    // through the whole state.
    DrawState::SetObject({.World = Matrix4(0)});
    for (const auto& [name, texture] : Textures) DrawState::ReplaceTexture(name, *texture);
    if (!OfQuads) return DrawState::DrawPart(*Mesh::UnitQuad(), 0);
    QuadBuffer quads;
    // Four default corners are alike, so this quad has no area either. Open can give null, and
    // then nothing is filled in.
    if (QuadVertex* corners = quads.Open(4)) std::fill_n(corners, 4, QuadVertex());
    quads.Close();
    quads.Draw(0, 1);
  }

  Material Look;
  std::vector<std::pair<ShaderName, Asset<Texture>>> Textures;
  TargetFormat Target;
  bool OfQuads = false, IgnoresDepth = false;
};

}  // namespace

// The first three words are shader, pass and detail, and the rest go to Rehearsal. A line with
// fewer than three is passed over. All early returns come before anything is changed that has to
// be put back.
void DrawSetup::Rehearse(std::string_view line) {
  const std::vector<std::string> words = Split(line, " ");
  if (words.size() < 3 || !GraphicsCard::IsRunning()) return;
  const Asset<Shader>& copy = DrawState::CopyMaterial().GetShader();
  const Asset<Shader> shader = words[0] == copy->Name() ? copy : Shader::Load(words[0]);
  if (!shader) return;
  // Taken off while this draws, or NotePresent would note the rehearsal as if it were a real draw.
  const auto onDraw = std::exchange(DrawState::OnDraw, nullptr);
  const int ceiling = shader->DetailCeiling();
  shader->SetDetailCeiling(ParseInt(words[2]).value_or(ceiling));
  Rehearsal(shader, std::span(words).subspan(3)).Draw(ParseInt(words[1]).value_or(0));
  // The shader is shared, so the ceiling set for this one draw must not stay.
  shader->SetDetailCeiling(ceiling);
  DrawState::OnDraw = onDraw;
}

// Not owned: the set must live until NoteInto is given another or null.
static std::set<std::string>* gNoted = nullptr;

static void NotePresent(bool ofQuads) {
  const DrawState::Readied& readied = DrawState::LastReadied();
  std::string line = Format("{0} {1} {2}", readied.Source->Name(), readied.Pass, readied.Source->Detail());
  for (const ShaderName feature : readied.Program->Features()) line += " +" + feature.Text();
  line += Format(" {0}", ofQuads ? kQuads : kMesh);
  if (readied.IgnoresDepth) line += Format(" {0}", kWithoutDepth);
  const std::vector<ShaderName>& names = readied.Program->TextureNames();
  // Names and textures go by the same unit number, so each name is written with the texture bound
  // for it.
  for (size_t unit = 0; unit < names.size(); ++unit)
    line += Format(" {0}={1}", names[unit].Text(), Describe(*readied.Textures[unit]));
  // Draws with the same setup give the same text, which the set keeps once.
  gNoted->insert(line + " >" + Describe(CurrentTarget::GetOrScreen()->Settings()));
}

void DrawSetup::NoteInto(std::set<std::string>* setups) {
  gNoted = setups;
  // The hook is there only while there is a set, which is why NotePresent uses gNoted without a
  // check.
  DrawState::OnDraw = setups ? &NotePresent : nullptr;
}
