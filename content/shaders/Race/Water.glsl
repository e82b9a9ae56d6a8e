// The bay: it mirrors the city, and the moon lays a path on it.
@queue Opaque+30
@texture _MainTex grey
@vector _ObjectLightPos 0 1 0 0   // where the moon is, in the water's own space
@include Common/Wet

@pass Main
@include Common/PlainPass
void main() {
  vec2 ground = WorldPlace.xz;
  float wave = texture(_MainTex, ground * vec2(0.02, 0.008) + Clock.x * vec2(0.012, 0.003)).g - 0.5;
  vec2 moon = normalize((mat3(WorldMatrix) * _ObjectLightPos.xyz).xz), look = normalize(ground - CameraPlace.xz);
  float path = clamp(1.0 - (1.0 - dot(moon, look)) * 700.0, 0.0, 1.0);
  vec3 colour = vec3(0.02, 0.035, 0.075) + Mirrored(gl_FragCoord.xy, vec2(0.012, 0.04) * wave) * (0.8 + wave * 0.7);
  Output = vec4(colour + vec3(0.55, 0.6, 0.7) * (path * path * max(wave * 3.0 + 0.35, 0.0)), 1.0);
}
