// What stands beside the strip: walls, stands, posts and boards, lit by its lamps. In corners' colours alpha
// is their own glow.
@texture _MainTex white
@float _TextureGlow 0                        // for boards that are lit from inside
@include Common/Strip
passed vec3 WorldPlace;
passed vec3 Normal;
passed vec2 Uv;
passed vec4 Tint;

vec3 SceneryLight(vec4 picture) {
  vec3 base = ToLinear(picture.rgb * Tint.rgb);
  return base * (StripLight(WorldPlace, normalize(Normal)) + Tint.a * 4.0 + _TextureGlow);
}
