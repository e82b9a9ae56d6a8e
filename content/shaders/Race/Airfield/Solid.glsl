// What stands on the airfield. In a corner's colour, alpha is how much light comes through it, or out of it.
@queue Opaque+10
@feature PICTURE
@texture _MainTex white
@texture _Passing white   // the same, drawn out sideways

@float _Gloss 0.12        // how much it mirrors the sky and the sun
@include Common/Strip
@include Common/Sunlight
passed vec3 Light;
#if PICTURE
passed vec4 Uv;   // z: how much it is drawn out; w: how much haze lies before it
#endif

@pass Main
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition), normal = normalize(TurnToWorld(VertexNormal));
  vec3 look = normalize(place - CameraPlace.xyz), mirrored = reflect(look, normal);
  vec4 tint = VertexColour * ObjectTint, haze = HazeBefore(place);
  float offGround = mix(0.6, 1.0, clamp(place.y * 0.7 + normal.y, 0.0, 1.0));
  float flat_ = 1.0 + dot(look, normal), glint = max(dot(mirrored, kToSun), 0.0);
  glint *= glint;
  vec3 sky = mix(Haze(mirrored), kSky, clamp(mirrored.y * 1.6, 0.0, 1.0)) * clamp(mirrored.y * 3.0 + 0.7, 0.25, 1.0);
  vec3 colour = tint.rgb * (Sunlit(normal) * offGround + kSun * tint.a) +
                _Gloss * (sky * (0.4 + flat_ * flat_) + kSun * (glint * glint * glint * 1.4));
#if PICTURE
  Light = colour;
  Uv = vec4(VertexUv, DrawnOut(normal), haze.a);
#else
  Light = mix(min(colour, 1.15), haze.rgb, haze.a);
#endif
  gl_Position = ToScreen(place);
}
@fragment
void main() {
#if PICTURE
  vec3 picture = mix(texture(_MainTex, Uv.xy).rgb, texture(_Passing, Uv.xy).rgb, Uv.z);
  Output = vec4(mix(Light * picture, kHazeAtSun * 0.9, Uv.w), 1.0);
#else
  Output = vec4(Light, 1.0);
#endif
}
