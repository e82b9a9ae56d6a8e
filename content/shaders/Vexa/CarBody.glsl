// Paint under clear coat. The baked picture holds the colour, and in alpha how much the flakes in it shine.
@detail 600 400
@texture _ScrollTex black                // lamps that pass overhead, and how far the car has come
@float _ScrollTexOffset 0
@float _ScrollTexInfluenceAmount 0
@matrix _CubeRotationMatrix
@include Common/Car
@include Common/Noise

@pass Main
@include Common/CarPass
// Tiny mirrors that lean a little each their own way; only from near are they more than a shimmer.
float Flakes(vec3 normal, vec3 halfway) {
  vec2 cell = Uv * 3600.0;
  float near = clamp(1.6 - max(length(dFdx(cell)), length(dFdy(cell))), 0.0, 1.0);
  if (near == 0.0) return 0.0;
  vec2 lean = vec2(Hash(floor(cell)), Hash(floor(cell) + 17.0)) - 0.5;
  float facing = max(dot(normalize(normal + vec3(lean.x, lean.y, lean.x - lean.y) * 0.5), halfway), 0.0);
  return pow(facing, 90.0) * near;
}

vec4 Surface(vec3 normal, vec3 toCamera, vec3 mirrored, float facing) {
  vec4 paint = texture(_MainTex, Uv);
  vec3 base = ToLinear(paint.rgb);

  // Seen from the side, flakes turn away and the colour deepens.
  float low = smoothstep(0.1, 0.9, WorldPlace.y);
  vec3 sum = base * CarLight(normal) * (mix(0.45, 1.15, facing) * mix(0.5, 1.0, low));
  // The metal in the paint: broad highlights in its own colour.
  vec3 halfway = normalize(normalize(_DirectionalLightDir.xyz) + toCamera);
  float shine = pow(max(dot(normal, halfway), 0.0), 18.0) * 0.5;
#if DETAIL >= 600
  shine += Flakes(normal, halfway) * 1.4;
#endif
  sum += (base + 0.02) * _BaseSpecColor.rgb * _DirectionalLightColor.rgb * (shine * _SpecIntensity * paint.a);
  // The coat: sharp points of light, the surroundings, and a rim against the dark.
  float point = pow(max(dot(mirrored, normalize(_SpecLightDir2.xyz)), 0.0), 700.0) * 6.0 +
                pow(max(dot(mirrored, normalize(_DirectionalLightDir.xyz)), 0.0), 900.0) * 8.0;
  point /= 1.0 + length(fwidth(normal)) * 60.0;   // creases would sparkle
  float away = 1.0 - facing;
  sum += _RimLightColor.rgb * (away * away * away * 0.10 * (normal.y * 0.5 + 0.5));
#if DETAIL < 600
  vec3 overhead = mat3(_CubeRotationMatrix) * mirrored;
  float passing = _ScrollTexInfluenceAmount * smoothstep(0.1, 0.5, mirrored.y);
  vec3 around = mix(Surrounding(mirrored, 0.0), Surrounding(overhead, 0.0), passing);
  vec2 ceiling = mirrored.xz / max(mirrored.y, 0.08);
  vec3 lamps = ToLinear(texture(_ScrollTex, ceiling * 0.12 + vec2(0.5, _ScrollTexOffset)).rgb);
  around += lamps * (2.0 * _ScrollTexInfluenceAmount * smoothstep(0.05, 0.3, mirrored.y));
#else
  vec3 around = Surrounding(mirrored, 0.0);
#endif
  float ground = Grounded(mirrored), open = smoothstep(0.0, 0.5, max(paint.r, max(paint.g, paint.b)) * 4.0);
  vec3 coat = around * (Fresnel(facing) * 1.1 + 0.035) +
              _CoatSpecColor.rgb * (point * _CoatSpecColor.a * _SpecIntensity * 0.5);
  sum += coat * (_ReflectionIntensity * ground * mix(0.35, 1.0, open));
  sum += Surrounding(mirrored, 2.5) * base * (0.8 * _ReflectionIntensity * ground);
  return Finished(sum);
}
