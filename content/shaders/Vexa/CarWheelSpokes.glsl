// Rims, in the colour of their corners. Alpha is 0 on the spokes, which fade as they turn faster, a half on the dish
// into which they run together, and 1 on the rest. Uv.x is how near an edge is.
@queue Cutout
@float _BlurAmount 0
@include Common/Car
@include Common/Wear

@pass Main
@blend alpha
@depth test write
@include Common/CarPass
// Turned metal, with a bow of light across it.
vec4 Dish(vec3 normal) {
  vec2 fromHub = WorldPlace.zy - WorldMatrix[3].zy;
  float bow = Power8(dot(normalize(fromHub + 1e-5), normalize(_DirectionalLightDir2.zy * vec2(1.5, 1.0))));
  vec3 gleam = (Sky() * 1.5 + _DirectionalLightColor2.rgb * 0.5) * bow;
  vec3 sum = ToLinear(Tint.rgb) * (Sky() * 0.4 + CarLight(normal) * 0.2 + gleam) + gleam * 0.2;
  return vec4(Finished(sum).rgb, _BlurAmount * (0.75 - length(fromHub) * 0.8 + bow * 0.15));
}

vec4 Surface(vec3 normal, vec3 mirrored, float facing) {
  float worn = Rust(Grain * 1.7, Uv.x * 0.8 - 0.1);
  vec3 metal = Rusty(ToLinear(Tint.rgb), worn);
  float shine = Power8(Power8(max(dot(mirrored, _DirectionalLightDir.xyz) * 0.25 + 0.75, 0.0)));
  vec3 around = Surrounding(mirrored, 1.5) * 0.5 + Gleam(mirrored) * 0.4 + _DirectionalLightColor.rgb * (shine * _SpecIntensity);
  vec3 sum = metal * (CarLight(normal) * (0.3 + 0.7 * worn) + Sky() * 0.35) +
             around * (metal * 0.9 + Fresnel(facing) * 0.5 * (1.0 - Dullness())) * (_ReflectionIntensity * (1.0 - worn));
  if (abs(Tint.a - 0.5) < 0.1) {
    if (_BlurAmount == 0.0) discard;
    return Dish(normal);
  }
  return vec4(Finished(sum).rgb, 1.0 - _BlurAmount * 0.88 * (1.0 - Tint.a));
}
