// The plume behind a spinning wheel: billows that drift through a mask.
@queue Transparent+5
@texture _MainTex black
@texture _Billows white
@float _XOffset 0
@float _BlendMultiplier 0
@colour _Lit 0.86 0.82 0.78 1
@colour _Shade 0.4 0.41 0.5 1
@include Common/SunInAir
passed vec2 Uv;
passed float Facing;
passed vec3 Light;

@pass Main
@blend alpha
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  Uv = VertexUv;
  Light = InSun(vec3(1.0), place);
  Facing = smoothstep(0.1, 0.5, abs(normalize(CameraPlace.xyz - place).x));   // seen on edge it would be a line
  gl_Position = _BlendMultiplier > 0.0 ? ToScreen(place) : vec4(0.0);
}
@fragment
void main() {
  vec2 drift = vec2(Uv.x * 1.3 + _XOffset, Uv.y * 0.5);
  float coarse = texture(_Billows, drift).r, fine = texture(_Billows, drift * 0.8 + vec2(_XOffset * 0.4, 0.3)).g;
  float mask = texture(_MainTex, Uv).r;
  float thick = clamp(mask * (0.35 + coarse + fine * 0.5) - 0.14, 0.0, 1.0);
  Output = vec4(mix(_Shade.rgb, _Lit.rgb, clamp(Uv.y * 0.7 + fine * 0.7, 0.0, 1.0)) * Light, thick * _BlendMultiplier * Facing);
}
