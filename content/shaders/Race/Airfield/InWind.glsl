// What moves over the airfield and around it: planes, and with FLUTTER what the wind has hold of. That is fast where
// its texture's v is 1, and loosest at 0.
@queue Opaque+12
@feature FLUTTER
@vector _Sway 0 0 0 6     // how far the loose end goes, in metres, and how quickly

@include Common/Sunlight
passed vec4 Shade;

@pass Main
@cull off
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition), normal = normalize(TurnToWorld(VertexNormal));
#if FLUTTER
  float loose = 1.0 - VertexUv.y, phase = Clock.x * _Sway.w + dot(VertexPosition, vec3(2.1, 1.0, 1.3));
  vec2 wave = vec2(sin(phase), cos(phase * 1.7)) * loose;
  place += TurnToWorld(_Sway.xyz) * (wave.x + wave.y * 0.3);
  normal = normalize(normal + vec3(0.0, 0.5 * wave.y, 0.5 * wave.x));
#endif
  vec4 tint = VertexColour * ObjectTint, haze = HazeBefore(place);
  vec3 lit = tint.rgb * mix(Sunlit(normal), vec3(1.6), tint.a);
  Shade = vec4(mix(lit, haze.rgb, haze.a * (1.0 - tint.a * 0.7)), 1.0);
  gl_Position = ToScreen(place);
}
@fragment
void main() { Output = Shade; }
