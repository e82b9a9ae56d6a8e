// Walls, stands, posts and what else stands beside the strip. In a corner's colour, alpha is its own glow.
@queue Opaque+10
@feature PICTURE
@texture _MainTex white
@texture _Passing white   // the same, drawn out sideways

@float _Glow 0   // for boards that are lit from inside
@include Common/Trackside
passed vec3 Even;     // its colour between two lamps, with the fog
passed vec4 InPool;   // what a lamp adds to that; z
#if PICTURE
passed vec3 Uv;       // z: how much it is drawn out
#endif

@pass Main
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition), normal = normalize(TurnToWorld(VertexNormal));
  vec4 tint = VertexColour * ObjectTint;
  float fog = FogAt(place), offGround = mix(0.62, 1.0, clamp(place.y + normal.y, 0.0, 1.0));
  vec3 even = tint.rgb * min(EvenLight(place, normal) * offGround + tint.a * 1.8 + _Glow, 1.2);
  Even = mix(even, _FogColor.rgb, fog * (1.0 - 0.6 * tint.a));
  InPool = vec4(tint.rgb * kLamp * (Abreast(place, normal) * offGround * (1.0 - fog) * (1.0 - tint.a)), place.z);
#if PICTURE
  Uv = vec3(VertexUv, DrawnOut(normal));
#endif
  gl_Position = ToScreen(place);
}
@fragment
void main() {
  vec3 colour = Even + InPool.rgb * Pool(InPool.w);
#if PICTURE
  colour = min(colour, 0.92) * mix(texture(_MainTex, Uv.xy).rgb, texture(_Passing, Uv.xy).rgb, Uv.z);
#endif
  Output = vec4(colour, 1.0);
}
