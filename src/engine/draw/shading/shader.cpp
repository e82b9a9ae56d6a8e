/*
 * Reads shader text into Shader resources and keeps the programs compiled from it. Shader::Compile
 * has ShaderSource::Read take the text apart and reports its faults, but compiles nothing for the
 * graphics card. That waits until ShaderCode::Find is asked for a pass, detail and features, and
 * the result is kept under a key made of the three. Names of parameters and features share one
 * table for the whole program, so that a ShaderName is just a number, and a set of living shaders
 * lets AnyKnows look through them all.
 */
#include "engine/draw/shading/shader.h"

#include <deque>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/file.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/draw/graphics_card.h"
#include "engine/draw/shading/shader_code.h"
#include "engine/object/content.h"

// ---- Names

namespace {

// A deque, because the keys of Numbers are views into Texts: adding at its end leaves the strings
// that are already there in place, where a growing vector would move them and break the views.
struct NameTable {
  std::deque<std::string> Texts;
  std::unordered_map<std::string_view, int> Numbers;
};

// Made at the first call and never deleted, so that static ShaderNames can be made and read at any
// time of start and exit.
NameTable& Names() {
  static auto* names = new NameTable;
  return *names;
}

int gGlobalDetailCeiling = 0x7fffffff;

std::unordered_set<Shader*>& Living() {
  static auto* living = new std::unordered_set<Shader*>;
  return *living;
}

}  // namespace

ShaderName::ShaderName(std::string_view name) {
  NameTable& names = Names();
  const auto known = names.Numbers.find(name);
  if (known != names.Numbers.end()) {
    mNumber = known->second;
    return;
  }
  mNumber = static_cast<int>(names.Texts.size());
  // The key must view the stored copy, which emplace_back returns, and not `name`, whose text may
  // be gone after this call.
  names.Numbers.emplace(names.Texts.emplace_back(name), mNumber);
}

const std::string& ShaderName::Text() const {
  return Names().Texts[static_cast<size_t>(mNumber)];
}

// ---- Shaders

namespace {

std::shared_ptr<Resource> LoadShader(const std::string& path) {
  const std::optional<std::string> text = Content::Read("shaders/" + path + ".glsl");
  if (!text) return nullptr;
  // None is ever let go: it is small, and compiling it again would take many frames' time.
  static auto* kept = new std::vector<Asset<Shader>>;
  return kept->emplace_back(Shader::Compile(path, *text)).Shared();
}
ASSET_KIND(Shader, "shader", LoadShader)

constexpr const char* kPlainShader = R"(
@texture _MainTex white
@colour _Color 1 1 1 1
@colour _Tint 1 1 1 1
passed vec2 Uv;
passed vec4 Tint;
@pass Plain
@cull off
@vertex
void main() { Uv = VertexUv; Tint = VertexColour; gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = texture(_MainTex, Place(Uv, _MainTex_Place)) * _Color * _Tint * Tint * ObjectTint; }
)";

}  // namespace

Shader::Shader() {
  static uint32_t sCount = 0;
  mNumber = ++sCount;
  Living().insert(this);
}

Shader::~Shader() {
  Living().erase(this);
}

Asset<Shader> Shader::Compile(std::string path, std::string_view source) {
  std::shared_ptr<Shader> shader(new Shader);
  shader->mName = path;
  // The constructor has already entered the shader among the living, and AnyKnows looks into the
  // code of each of those, so mCode is set before anything else is done.
  shader->mCode = std::make_unique<ShaderCode>();
  ShaderSource& text = shader->mCode->Source;
  text = ShaderSource::Read(path, source);
  shader->mQueue = text.Queue;
  shader->mCode->Report(text.Faults);
  return shader;
}

const Asset<Shader>& Shader::Plain() {
  static const Asset<Shader> plain = Compile("Plain", kPlainShader);
  return plain;
}

std::string_view Shader::Tag(std::string_view name) const {
  for (const auto& [tag, value] : mCode->Source.Tags)
    if (tag == name) return value;
  return {};
}

const std::vector<ShaderParameter>& Shader::Parameters() const {
  return mCode->Source.Parameters;
}

const ShaderParameter* Shader::Find(ShaderName name) const {
  for (const ShaderParameter& parameter : Parameters())
    if (parameter.Name == name) return &parameter;
  return nullptr;
}

// Asks the living shaders first, which also covers those compiled from text. Only when none knows
// the name are the files read, once for the whole run, so a file changed later isn't noticed here.
bool Shader::AnyKnows(ShaderName parameter) {
  if (std::ranges::any_of(Living(), [&](const Shader* shader) { return shader->Find(parameter); }))
    return true;
  static const std::unordered_set<int> inFiles = [] {
    std::unordered_set<int> names;
    for (const std::string& file : ListFiles(Content::Folder() + "/shaders", true))
      for (const ShaderParameter& each :
           ShaderSource::Read(file, Content::Read("shaders/" + file).value_or("")).Parameters)
        names.insert(each.Name.Number());
    return names;
  }();
  return inFiles.contains(parameter.Number());
}

int Shader::PassCount() const {
  return static_cast<int>(mCode->Source.Passes.size());
}

int Shader::FindPass(std::string_view name) const {
  for (int i = 0; i < PassCount(); ++i)
    if (mCode->Source.Passes[static_cast<size_t>(i)].Name == name) return i;
  return -1;
}

const std::vector<std::string>& Shader::Faults() const {
  return mCode->Faults;
}

// Details run from fine to coarse and are never empty, which ShaderSource::Read sees to. With 600
// and 400, a ceiling of 500 gives 400, and so does one of 300, as nothing is lower.
int Shader::Detail() const {
  const int ceiling = std::min(mDetailCeiling, gGlobalDetailCeiling);
  const std::vector<int>& details = mCode->Source.Details;
  for (int detail : details)
    if (detail <= ceiling) return detail;
  return details.back();
}

int Shader::GlobalDetailCeiling() {
  return gGlobalDetailCeiling;
}
void Shader::SetGlobalDetailCeiling(int ceiling) {
  gGlobalDetailCeiling = ceiling;
}

const std::vector<std::string>& Shader::CompileAll() {
  const size_t count = mCode->Source.Features.size();
  // Three features give the choices 0, 7, 1, 2 and 4. The shift is made in 64 bits because there
  // may be 32 features, and shifting a 32-bit one that far is undefined.
  std::vector<uint32_t> choices{0, static_cast<uint32_t>((1ull << count) - 1)};
  for (size_t i = 0; i < count; ++i) choices.push_back(1u << i);
  for (int pass = 0; pass < PassCount(); ++pass)
    for (int detail : mCode->Source.Details)
      for (uint32_t features : choices) mCode->Find(static_cast<size_t>(pass), detail, features);
  return Faults();
}

// ---- Its programs

void ShaderCode::Report(const std::vector<ShaderSource::Fault>& faults) {
  for (const ShaderSource::Fault& fault : faults) {
    const std::string text = Source.Describe(fault);
    // The same mistake turns up again with other features or details, so a text that is already
    // listed is neither added nor logged again.
    if (IsAmong(text, Faults)) continue;
    Faults.push_back(text);
    LogError("{0}", text);
  }
}

const ShaderProgram* ShaderCode::Find(size_t pass, int detail, uint32_t features) {
  // Leaves before an entry is made, so that the program can still be compiled once the card runs.
  if (!GraphicsCard::IsRunning()) return nullptr;
  // Features take the upper 32 bits, the pass starts at bit 24 and the detail has the lowest 24.
  // Pass 1 at detail 600 with features 3 gives 0x301000258.
  const uint64_t key = static_cast<uint64_t>(features) << 32 | static_cast<uint64_t>(pass) << 24 |
                       (static_cast<uint64_t>(detail) & 0xffffff);
  // The entry stays even when nothing could be compiled, so a failure isn't tried again at the
  // next call. A source with faults of its own never gets as far as the compiler.
  auto [found, isNew] = Programs.try_emplace(key);
  if (isNew && pass < Source.Passes.size() && Source.Faults.empty()) {
    std::vector<ShaderSource::Fault> faults;
    found->second = std::make_unique<ShaderProgram>(Source, pass, detail, features, faults);
    Report(faults);
  }
  return found->second && found->second->Works() ? found->second.get() : nullptr;
}
