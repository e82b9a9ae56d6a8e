// Walls and furniture. One with a picture has its shading painted in; the others have their corners' colours,
// whose alpha is their own glow. The shader sets kUp: -1 for the image in the floor.
@feature PICTURE
@texture _MainTex white

@include Common/Room
passed vec3 Shade;
passed vec3 UvAndHeight;

vec3 ShadeOf(vec3 place, vec3 normal, vec4 colour) {
  vec3 light = RoomLight(place + normal * 0.3);
#if !PICTURE
  vec3 toLamp = normalize(vec3(place.x * -0.35, 4.0, place.z * -0.35));
  vec3 between = normalize(toLamp + normalize(CameraPlace.xyz - place));
  light *= 0.42 + 0.72 * max(dot(normal, toLamp), 0.0) + 0.25 * pow(max(dot(normal, between), 0.0), 6.0);
  light *= mix(0.55, 1.0, smoothstep(0.0, 1.0, place.y));
#endif
  return colour.rgb * mix(light, vec3(1.0), colour.a);
}
