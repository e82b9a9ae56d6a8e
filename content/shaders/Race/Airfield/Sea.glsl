// The sea, on which the sun lays a path of light.
@queue Opaque+30
@texture _MainTex grey
@vector _ObjectLightPos -0.889 0.200 0.412 0   // where the sun is, in the sea's own space
@include Common/Sunlight

@pass Main
@include Common/PlainPass
void main() {
  vec3 way = WorldPlace - CameraPlace.xyz;
  float far = length(way.xz);
  vec2 look = way.xz / far, sun = normalize((mat3(WorldMatrix) * _ObjectLightPos.xyz).xz);
  vec2 waves = texture(_MainTex, vec2(dot(look, vec2(sun.y, -sun.x)) * 18.0, log2(far) * 3.0 - Clock.x * 0.05)).rg;
  float sunward = max(dot(look, sun), 0.0), path = clamp(1.0 - (1.0 - sunward) * 28.0, 0.0, 1.0);
  float flat_ = clamp(far / 1400.0, 0.0, 1.0);
  vec3 colour = mix(vec3(0.16, 0.22, 0.33), Haze(normalize(way)), 0.25 + 0.45 * flat_ + 0.2 * (waves.r - 0.5));
  float glitter = clamp((waves.g - 0.72 + 0.38 * path * path) * 5.0, 0.0, 1.0) * path;
  Output = vec4(colour + vec3(1.0, 0.66, 0.34) * (glitter * 0.9 + path * path * 0.25), 1.0);
}
