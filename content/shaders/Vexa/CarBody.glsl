// Paint under clear coat. The baked picture holds the colour, and in alpha how much of the coat is left.
@queue Opaque-2   // it hides most of the rest
@include Common/Car
@include Common/Noise

@pass Main
@include Common/CarPass
// Tiny mirrors that lean a little each their own way; only from near are they more than a shimmer.
float Flakes() {
  vec2 cell = Uv * 3600.0;
  float near = clamp(1.8 - length(fwidth(cell)) * 0.5, 0.0, 1.0);
  return 1.0 + (Hash(floor(cell)) - 0.5) * near * 0.5;
}

vec4 Surface(vec3 normal, vec3 mirrored, float facing) {
#if DETAIL == 400
  vec4 paint = textureLod(_MainTex, Uv, 0.0);
#else
  vec4 paint = texture(_MainTex, Uv, -0.5);
#endif
  vec3 base = ToLinear(paint.rgb), around = Mirrored(mirrored) * Grounded(mirrored);
  float gloss = paint.a, away = 1.0 - facing;
  // A flip paint turns into the rim's colour as it turns away.
  float brightest = max(base.r, max(base.g, base.b));
  float flip = (1.0 - _RimLightColor.a) * gloss * clamp(away * 1.9 - 0.55, 0.0, 1.0);
  base = mix(base, ToLinear(_RimLightColor.rgb) * min(brightest * 4.0, 1.0), flip);

  // A metallic paint is darker than a solid one, but for where its flakes catch the light.
  vec3 metal = _BaseSpecColor.rgb * (gloss * _SpecIntensity);
  float low = clamp(WorldPlace.y * 1.1 + 0.15, 0.0, 1.0);
  vec3 light = CarLight(normal) * mix(vec3(1.0), vec3(0.35 + 0.55 * facing), metal) * (0.4 + 0.6 * low * low);
  float lobe = Power8(max(dot(mirrored, _DirectionalLightDir.xyz) * 0.5 + 0.5, 0.0));
  float second = Power8(max(dot(mirrored, _DirectionalLightDir2.xyz) * 0.5 + 0.5, 0.0));
#if DETAIL == 400
  vec3 glow = min(around, 0.6);
#elif DETAIL < 500
  vec3 glow = Sky() * (0.4 + 0.3 * mirrored.y) * Grounded(mirrored) + min(around, 0.8) * 0.6;
#else
  vec3 glow = Surrounding(mirrored, 3.0) * Grounded(mirrored) * 0.6 + min(around, 0.8) * 0.5;
#endif
  vec3 flakes = _DirectionalLightColor.rgb * (lobe * 0.9) + _DirectionalLightColor2.rgb * second + glow;
#if DETAIL >= 500
  flakes *= Flakes();
#endif
  vec3 sum = base * (light + flakes * (metal * 0.75 + 0.25));

  // The coat: the surroundings, points of light, and a rim against the dark.
  float coat = gloss * _ReflectionIntensity;
  sum *= 1.0 - Fresnel(facing) * coat * 0.6;
  sum += (around * (Fresnel(facing) * 0.75 + 0.016) + Glints(normal, mirrored)) * coat;
#if DETAIL < 500
  vec3 strip = Strip(normal, mirrored, facing) * (base * 0.3 + Fresnel(facing) * 0.4 + 0.075) * sqrt(coat);
  sum = mix(sum, sum * (0.6 + 0.45 * facing) + strip, _OnStrip);
#endif
  sum += _RimLightColor.rgb * _MidLightColor.rgb * (away * away * away * 0.3 * (normal.y * 0.5 + 0.5));
  return Finished(sum);
}
