// Roads, walls, stands: lit by the scene's lights and lightmaps, and lost in its fog. Vertex colours hold baked light
// or shade.
@texture _MainTex white
@colour _Color 1 1 1 1
@colour _Glow 0 0 0 1               // light of its own; alpha: how much of the texture's colour it takes
@float _Gloss 0                     // how strongly it mirrors the lights, from 0 to 1
@float _Sharpness 40
@feature LIGHTMAP                   // the lightmap takes the place of the light from all around
@detail 600 400
@include Common/Light
@include Common/Fog
// What the scene sets for all of its surroundings: a sheen at flat angles, and one light that they mirror.
uniform vec4 _EnvRimLightColor;
uniform vec4 _DirectionalEnvLightColor;
uniform vec4 _DirectionalEnvLightDir;
passed vec2 Uv;
passed vec2 LightUv;
passed vec3 WorldPlace;
passed vec3 Normal;
passed vec4 Shade;

@pass Main
@vertex
void main() {
  WorldPlace = ToWorld(VertexPosition);
  gl_Position = ToScreen(WorldPlace);
  Normal = TurnToWorld(VertexNormal);
  Uv = Place(VertexUv, _MainTex_Place);
  LightUv = Place(VertexUv2, LightmapPlace);
  Shade = VertexColour;
}
@fragment
void main() {
  vec4 picture = texture(_MainTex, Uv);
  vec3 colour = ToLinear(picture.rgb * _Color.rgb * ObjectTint.rgb) * ToLinear(Shade.rgb);
  vec3 normal = normalize(Normal);
  vec3 light = LightOn(WorldPlace, normal);
#if LIGHTMAP
  light += ToLinear(texture(Lightmap, LightUv).rgb) * 2.0;
#endif
  vec3 sum = colour * light + ToLinear(_Glow.rgb) * mix(vec3(1.0), ToLinear(picture.rgb), _Glow.a);
#if DETAIL >= 600
  vec3 toCamera = normalize(CameraPlace.xyz - WorldPlace);
  sum += ToLinear(_EnvRimLightColor.rgb) * colour * pow(1.0 - max(dot(normal, toCamera), 0.0), 4.0);
  if (_Gloss > 0.0) {
    float facing = max(dot(normal, normalize(_DirectionalEnvLightDir.xyz + toCamera)), 0.0);
    sum += GlintOn(WorldPlace, normal, toCamera, _Sharpness) * _Gloss +
           _DirectionalEnvLightColor.rgb * (pow(facing, _Sharpness) * _Gloss);
  }
#endif
  Output = vec4(Fogged(ToSeen(sum), WorldPlace), 1.0);
}
