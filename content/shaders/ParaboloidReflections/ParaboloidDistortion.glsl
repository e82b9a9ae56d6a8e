// Draws what a car mirrors into one of its two maps. Only corners are bent, so long things need many.
@texture _MainTex white
@texture _BakedLight white
@vector _BakedLightPlace 1 1 0 0
@matrix _ModelView
@vector _Proj 1 0.3 1000 0.001   // 1, the nearest and farthest distance, and 1 / the farthest
@float _NightLight 0.3
passed vec2 Uv;
passed vec2 Uv2;
passed vec4 Tint;
passed float Ahead;

vec4 Picture() { return texture(_MainTex, Uv); }
bool IsLeftOut() { return Ahead < -0.1 || Picture().a < 0.45; }

// In the corners' colours alpha is their own glow.
@pass Lit
@include Common/ParaboloidPass
void main() {
  if (IsLeftOut()) discard;
  Output = vec4(Picture().rgb * Tint.rgb * (_NightLight + Tint.a * 0.85), 1.0);
}

@pass Backdrop
@include Common/ParaboloidPass
void main() {
  if (IsLeftOut()) discard;
  Output = vec4(Picture().rgb * Tint.rgb, 1.0);
}

@pass Lightmapped
@include Common/ParaboloidPass
void main() {
  if (IsLeftOut()) discard;
  Output = vec4(Picture().rgb * Tint.rgb * texture(_BakedLight, Uv2).rgb * 2.0, 1.0);
}
