// A shader with values for its parameters. Loaded by path from content/materials/Paint.json:
//
//   { "shader": "Vexa/CarBody", "queue": 3001, "features": ["TINT"],
//     "values": { "_MainTex": "Cars/Roadster", "_Tint": [1, 0.5, 0, 1], "_Power": 2 } }
//
// A texture is given by its path, or with its place on the surface: { "texture": "Road", "scale": [4, 1] }.
// Materials are shared. Renderer::OwnMaterial gives a renderer a copy of its own.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/colour.h"
#include "engine/draw/pictures/texture.h"
#include "engine/draw/shading/shader.h"

class Material : public Resource {
 public:
  explicit Material(Asset<Shader> shader, std::string name = {});
  static Asset<Material> Load(std::string_view path) { return Assets::Load<Material>(path); }
  static Asset<Material> Make(std::string_view shader);  // from the shader at this path
  Asset<Material> Copy() const;                          // named "Paint (Instance)"

  const std::string& Name() const { return mName.empty() ? Path() : mName; }
  void SetName(std::string name) { mName = std::move(name); }
  const Asset<Shader>& GetShader() const { return mShader; }

  bool Has(ShaderName name) const {
    return mShader->Find(name) != nullptr;
  }  // whether its shader has the parameter

  // The first value for a parameter switches its feature on. A name that no shader knows is an error.
  // What was set here, else for everything (Draw::SetGlobalVector...), else the shader's default.
  float GetFloat(ShaderName name) const { return GetVector(name).x; }
  Vector4 GetVector(ShaderName name) const;
  Colour GetColour(ShaderName name) const { return Colour(GetVector(name)); }
  Asset<Texture> GetTexture(ShaderName name) const;
  void SetFloat(ShaderName name, float value) { SetVector(name, {value, 0, 0, 0}); }
  void SetVector(ShaderName name, Vector4 value);
  void SetColour(ShaderName name, Colour value) { SetVector(name, value.ToVector()); }
  void SetMatrix(ShaderName name, const Matrix4& value);
  void SetTexture(ShaderName name, Asset<Texture> texture);  // none: the default again
  // Texture coordinates become uv * scale + offset.
  Vector2 TextureScale(ShaderName name) const;
  Vector2 TextureOffset(ShaderName name) const;
  void SetTextureScale(ShaderName name, Vector2 scale);
  void SetTextureOffset(ShaderName name, Vector2 offset);

  Asset<Texture> MainTexture() const { return GetTexture("_MainTex"); }
  void SetMainTexture(Asset<Texture> texture) { SetTexture("_MainTex", std::move(texture)); }

  int Queue() const { return mQueue ? mQueue : mShader->Queue(); }
  void SetQueue(int queue) { mQueue = queue; }  // 0: the shader's
  bool HasFeature(ShaderName name) const;
  void SetFeature(ShaderName name, bool on = true);
  bool HasFeatures() const { return !mFeatures.empty(); }  // whether any is on

  // Whether both draw the same, so that what they draw can go out together.
  bool LooksLike(const Material& other) const;
  uint64_t Version() const { return mVersion; }

 private:
  friend class DrawState;
  struct Value {
    explicit Value(ShaderName name) : Name(name) {}
    bool operator==(const Value& other) const = default;

    ShaderName Name;
    bool IsSet = false;  // a texture's place may be there without a texture
    Vector4 Vector{0}, Place{1, 1, 0, 0};
    Asset<Texture> Picture;
    std::shared_ptr<const Matrix4> Matrix;
  };
  const Value* Find(ShaderName name) const;
  Value& Change(ShaderName name);
  void SwitchOnFeaturesOf(ShaderName name);
  void Changed();

  std::string mName;
  Asset<Shader> mShader;
  std::vector<Value> mValues;  // in the order of their names' numbers
  std::vector<ShaderName> mFeatures;
  int mQueue = 0;
  uint64_t mVersion = 0;  // a number that no other state of any material has had
};
