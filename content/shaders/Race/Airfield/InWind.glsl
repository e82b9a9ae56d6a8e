// What the wind has hold of: cloth, and wings. It is fast where its texture's v is 1, and loosest at 0.
@queue Opaque+12
@vector _Sway 0 0 0 6     // how far the loose end goes, in metres, and how quickly
@include Common/Sunlight
passed vec3 Light;

@pass Main
@cull off
@vertex
void main() {
  float loose = 1.0 - VertexUv.y, phase = Clock.x * _Sway.w + dot(VertexPosition, vec3(2.1, 1.0, 1.3));
  vec2 wave = vec2(sin(phase), cos(phase * 1.7)) * loose;
  vec3 place = ToWorld(VertexPosition + _Sway.xyz * (wave.x + wave.y * 0.3));
  vec3 normal = normalize(TurnToWorld(VertexNormal) + vec3(0.0, 0.5, 0.5) * wave.yyx);
  vec4 haze = HazeBefore(place);
  // Some of the sun comes through.
  Light = mix(VertexColour.rgb * (Sunlit(normal) + kSun * 0.15), haze.rgb, haze.a);
  gl_Position = ToScreen(place);
}
@fragment
void main() { Output = vec4(Light, 1.0); }
