// A picture that is lit up to a level, and dark above it.
@queue Transparent

@texture _MainTex white
@float _Amount 1
// The heights in the picture at which it is empty and full.
@vector _Levels 0 1 0 0

@pass Main
@blend alpha
@cull off
@include Common/PlainPass
void main() {
  Output = texture(_MainTex, Uv);
  float level = _Amount < 1.0 ? mix(_Levels.x, _Levels.y, _Amount) : 2.0;
  vec3 dark = vec3(0.3 * dot(Output.rgb, vec3(0.3, 0.59, 0.11)));
  Output.rgb = mix(Output.rgb, dark, smoothstep(level - 0.006, level + 0.006, Uv.y));
}
