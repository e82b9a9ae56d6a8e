/*
 * Reads materials from JSON and keeps the values and features that each sets over its shader's.
 * The reader goes through the same setters as game code, so features get switched on in the same
 * way. Changes to values and features pass through Changed, which gives the material a new
 * version. Both lists are kept in the order of the names' numbers, so LooksLike can compare them
 * directly, whatever order they were set in.
 */
#include "engine/draw/shading/material.h"

#include "engine/base/json.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/draw/pictures/cubemap.h"
#include "engine/draw/shading/global_values.h"
#include "engine/object/content.h"

// ---- From a file

namespace {

// Reads one file. Mistakes are logged with file and line and then passed over, so one bad entry
// doesn't cost the others.
class MaterialReader {
 public:
  explicit MaterialReader(std::string file) : mFile(std::move(file)) {}

  std::shared_ptr<Material> Read(const JsonDict& json) {
    const std::string path = json.GetString("shader");
    // Settled before the loop, since SetValue looks up every name in the shader. Without one, the
    // plain shader takes its place and the rest is still read.
    Asset<Shader> shader = Shader::Load(path);
    if (!shader) Complain(json.Find("shader"), "there is no shader \"" + path + "\"");
    auto material = std::make_shared<Material>(shader ? shader : Shader::Plain());
    for (const auto& [key, value] : json.Keys()) {
      if (key == "queue") {
        material->SetQueue(json.GetInt(key));
      } else if (key == "features") {
        std::vector<std::string> features;
        try {
          json.TryGetValue(key, features);
        } catch (const JsonError& error) {
          Complain(&value, error.what());
        }
        for (const std::string& feature : features) material->SetFeature(feature);
      } else if (key == "values") {
        if (const JsonDictPtr* values = value.As<JsonDictPtr>())
          for (const auto& [name, stored] : (*values)->Keys()) SetValue(*material, name, stored);
      } else if (key != "shader") {
        Complain(&value, "a material has no \"" + key + "\"");
      }
    }
    return material;
  }

 private:
  void Complain(const JsonValue* where, const std::string& text) {
    LogError("{0}:{1}: {2}", mFile, where ? where->Line() : 1, text);
  }

  // One number, or a list of up to `most`.
  bool ReadNumbers(const JsonValue& value, float* numbers, size_t most) {
    if (value.IsNumber()) {
      numbers[0] = static_cast<float>(value.Number());
      return true;
    }
    const JsonListPtr* list = value.As<JsonListPtr>();
    // Checked before anything is written, as the caller has room for just `most` numbers. A
    // shorter list leaves the remaining ones as the caller set them.
    if (!list || (*list)->Values().size() > most) return false;
    for (const JsonValue& item : (*list)->Values()) {
      if (!item.IsNumber()) return false;
      *numbers++ = static_cast<float>(item.Number());
    }
    return true;
  }

  void SetValue(Material& material, const std::string& name, const JsonValue& value) {
    const ShaderParameter* parameter = material.GetShader()->Find(name);
    if (!parameter) return Complain(&value, "its shader has no parameter \"" + name + "\"");
    // A case that succeeds returns; `break` leads to the complaint at the end.
    switch (parameter->Kind) {
      case ParameterKind::Texture:
      case ParameterKind::Cubemap:
        return SetTexture(material, *parameter, value);
      case ParameterKind::Matrix: {
        Matrix4 matrix(1);
        if (!ReadNumbers(value, &matrix[0][0], 16)) break;
        return material.SetMatrix(name, matrix);
      }
      default: {
        // A colour starts with alpha 1, so [1, 0.5, 0] is opaque, while other vectors are filled
        // up with 0.
        Vector4 vector(0, 0, 0, parameter->Kind == ParameterKind::Colour ? 1 : 0);
        if (!ReadNumbers(value, &vector.x, 4)) break;
        return material.SetVector(name, vector);
      }
    }
    Complain(&value, "\"" + name + "\" needs numbers");
  }

  void SetTexture(Material& material, const ShaderParameter& parameter, const JsonValue& value) {
    const JsonDictPtr* json = value.As<JsonDictPtr>();
    const std::string* path = value.As<std::string>();
    const std::string inside = json ? (*json)->GetString("texture") : "";
    // Points into `inside`, which therefore has to live as long as `path` is used.
    if (json) path = &inside;
    if (!path) return Complain(&value, "\"" + parameter.Name.Text() + "\" needs the path of a texture");
    const bool isCubemap = parameter.Kind == ParameterKind::Cubemap;
    Asset<Texture> texture = Texture::Named(*path);
    if (!texture) texture = isCubemap ? Asset<Texture>(Cubemap::Load(*path)) : Texture::Load(*path);
    // An empty path is no mistake and sets no texture. The picture for missing ones is given only
    // to parameters that aren't cubemaps.
    if (!texture && !path->empty()) {
      Complain(&value, "there is no texture \"" + *path + "\"");
      if (!isCubemap) texture = Texture::Missing();
    }
    material.SetTexture(parameter.Name, texture);
    for (const char* key : {"scale", "offset"}) {
      const JsonValue* place = json ? (*json)->Find(key) : nullptr;
      if (!place) continue;
      Vector2 numbers(0);
      if (!ReadNumbers(*place, &numbers.x, 2)) Complain(place, "a texture's place needs two numbers");
      // The first letter is enough to tell "scale" from "offset".
      if (*key == 's')
        material.SetTextureScale(parameter.Name, numbers);
      else
        material.SetTextureOffset(parameter.Name, numbers);
    }
  }

  std::string mFile;
};

// Null means that there is no such file. One that is there but yields no object becomes a plain
// material.
std::shared_ptr<Resource> LoadMaterial(const std::string& path) {
  const std::string file = "materials/" + path + ".json";
  if (!Content::Exists(file)) return nullptr;
  const JsonDictPtr json = Content::ReadObject(file);
  return json ? MaterialReader(file).Read(*json) : std::make_shared<Material>(Shader::Plain());
}
ASSET_KIND(Material, "material", LoadMaterial)
const bool kHasStandIn = Assets::SetStandIn(KeyOf<Material>(), []() -> std::shared_ptr<Resource> {
  return std::make_shared<Material>(Shader::Plain(), "missing");
});

constexpr std::string_view kInstance = " (Instance)";

}  // namespace

// ---- One

Material::Material(Asset<Shader> shader, std::string name)
    : mName(std::move(name)), mShader(std::move(shader)) {
  // From here on mShader is never null, and the other methods use it without a check. Make relies
  // on this when its shader isn't found.
  if (!mShader) mShader = Shader::Plain();
  Changed();
}

Asset<Material> Material::Make(std::string_view path) {
  Asset<Shader> shader = Shader::Load(path);
  if (!shader) LogErrorOnce("there is no shader \"{0}\"", path);
  return std::make_shared<Material>(std::move(shader), std::string(path));
}

// Textures and matrices are shared with the copy, not duplicated. The suffix is added once: a copy
// of "Paint (Instance)" has the same name.
Asset<Material> Material::Copy() const {
  auto copy = std::make_shared<Material>(
      mShader, Name().ends_with(kInstance) ? Name() : Name() + std::string(kInstance));
  copy->mValues = mValues;
  copy->mFeatures = mFeatures;
  copy->mQueue = mQueue;
  return copy;
}

// One counter serves all materials, so two that were changed separately can't arrive at the same
// version.
void Material::Changed() {
  static uint64_t sVersions = 0;
  mVersion = ++sVersions;
}

const Material::Value* Material::Find(ShaderName name) const {
  for (const Value& value : mValues)
    if (value.Name == name) return &value;
  return nullptr;
}

// Finds the entry or inserts it in order: with names 3, 7 and 9 there, 5 goes before 7. The
// version goes up even if the caller then writes the same value, so setters compare first. The
// reference lasts only until the next insertion.
Material::Value& Material::Change(ShaderName name) {
  Changed();
  auto place = mValues.begin();
  while (place != mValues.end() && place->Name.Number() < name.Number()) ++place;
  if (place != mValues.end() && place->Name == name) return *place;
  if (!Has(name) && !Shader::AnyKnows(name))
    LogErrorOnce("the material {0} was given a value for {1}, which no shader knows", Name(), name.Text());
  // Only for a new entry, so a feature switched off by hand stays off when the value changes
  // later. This touches mFeatures alone, so `place` remains valid.
  SwitchOnFeaturesOf(name);
  return *mValues.emplace(place, name);
}

void Material::SwitchOnFeaturesOf(ShaderName name) {
  if (const ShaderParameter* parameter = mShader->Find(name))
    for (ShaderName feature : parameter->Features) SetFeature(feature);
}

Vector4 Material::GetVector(ShaderName name) const {
  const Value* value = Find(name);
  // An entry may exist just for a texture or its place; without this check its zeros would hide
  // the global value and the default.
  if (value && value->IsSet) return value->Vector;
  if (const GlobalValue* global = GlobalValues::Find(name)) return global->Vector;
  const ShaderParameter* parameter = mShader->Find(name);
  return parameter ? parameter->Default : Vector4(0);
}

// Null when neither the material nor the global values have a picture; the shader's default isn't
// looked up here.
Asset<Texture> Material::GetTexture(ShaderName name) const {
  const Value* value = Find(name);
  if (value && value->Picture) return value->Picture;
  const GlobalValue* global = GlobalValues::Find(name);
  return global ? global->Picture : nullptr;
}

void Material::SetVector(ShaderName name, Vector4 vector) {
  const Value* old = Find(name);
  // A vector of zeros that was never set still counts as a change, because once set it hides the
  // global value and the default.
  if (old && old->IsSet && old->Vector == vector) return;
  Value& value = Change(name);
  value.IsSet = true;
  value.Vector = vector;
}

void Material::SetMatrix(ShaderName name, const Matrix4& matrix) {
  // Replaces the matrix instead of writing into it, so copies that share the old one keep it.
  // Nothing is compared, so each call raises the version.
  Change(name).Matrix = std::make_shared<const Matrix4>(matrix);
}

void Material::SetTexture(ShaderName name, Asset<Texture> texture) {
  const Value* old = Find(name);
  // No texture for a name without an entry changes nothing; going on would add an entry and switch
  // on its features.
  if (old ? old->Picture == texture : !texture) return;
  Change(name).Picture = std::move(texture);
}

Vector2 Material::TextureScale(ShaderName name) const {
  const Value* value = Find(name);
  // Place holds the scale in x and y and the offset in z and w.
  return value ? Vector2(value->Place) : Vector2(1);
}

Vector2 Material::TextureOffset(ShaderName name) const {
  const Value* value = Find(name);
  return value ? Vector2(value->Place.z, value->Place.w) : Vector2(0);
}

void Material::SetTextureScale(ShaderName name, Vector2 scale) {
  // A scale of 1 on a name without an entry stops here, as that is what TextureScale answers for
  // it.
  if (scale == TextureScale(name)) return;
  Value& value = Change(name);
  value.Place = {scale.x, scale.y, value.Place.z, value.Place.w};
}

void Material::SetTextureOffset(ShaderName name, Vector2 offset) {
  if (offset == TextureOffset(name)) return;
  Value& value = Change(name);
  value.Place = {value.Place.x, value.Place.y, offset.x, offset.y};
}

bool Material::HasFeature(ShaderName name) const {
  return IsAmong(name, mFeatures);
}

// Inserts in order of number, so two materials with the same features have equal lists however
// they were switched on.
void Material::SetFeature(ShaderName name, bool on) {
  if (HasFeature(name) == on) return;
  Changed();
  if (!on) {
    std::erase(mFeatures, name);
    return;
  }
  auto place = mFeatures.begin();
  while (place != mFeatures.end() && place->Number() < name.Number()) ++place;
  mFeatures.insert(place, name);
}

// The version is a quick answer, and different versions can still look alike. Matrices and
// textures are compared by pointer, so equal matrices set separately count as different. Name and
// queue aren't compared.
bool Material::LooksLike(const Material& other) const {
  return this == &other || mVersion == other.mVersion ||
         (mShader == other.mShader && mValues == other.mValues && mFeatures == other.mFeatures);
}
