// What stands in the city: the moon lights it from above, and the streets from below. A corner's alpha is its own glow.
@queue Opaque
@texture _LightMap black
@vector _Ground 0 0 1 1   // the light map's corner, and its size
@feature WINDOWS
@texture _MainTex black

@include Common/City
passed vec3 Lit;
#if WINDOWS
passed vec3 Windows;   // where, and how bright
#endif

@pass Main
@vertex
void main() {
  vec3 place = VertexPosition, normal = VertexNormal;
  vec3 street = textureLod(_LightMap, (place.xz + normal.xz * 0.04 - _Ground.xy) / _Ground.zw, 0.0).rgb;
  float moon = max(dot(normal, vec3(-0.55, 0.78, -0.3)), 0.0), haze = HazeAt(place);
  vec3 light = vec3(0.1, 0.12, 0.21) + vec3(0.25, 0.32, 0.48) * moon + street * (2.1 - 1.5 * normal.y) / (1.0 + place.y * 16.0);
  Lit = Hazy(VertexColour.rgb * (light + VertexColour.a * (0.8 + 0.5 * moon)), haze);
#if WINDOWS
  Windows = vec3(VertexUv, VertexUv2.x * (1.0 - haze));
#endif
  gl_Position = ToScreen(ToWorld(place));
}
@fragment
void main() {
#if WINDOWS
  Output = vec4(Lit + texture(_MainTex, Windows.xy).rgb * Windows.z, 1.0);
#else
  Output = vec4(Lit, 1.0);
#endif
}
