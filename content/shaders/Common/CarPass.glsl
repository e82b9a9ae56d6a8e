// Both halves of a pass that draws a part of a car. The shader that takes them in says in Surface what is
// seen there.
@vertex
void main() {
  WorldPlace = ToWorld(VertexPosition);
  gl_Position = ToScreen(WorldPlace);
  Normal = TurnToWorld(VertexNormal);
  Uv = Place(VertexUv, _MainTex_Place);
  Tint = VertexColour;
}
@fragment
// What a car mirrors. Where a surface bends quickly the picture is blurred, so that creases don't sparkle.
// What is nearly white on the screen may have been much brighter light.
vec3 Surrounding(vec3 direction, float blur) {
  float bend = log2(max(length(fwidth(direction)) * float(textureSize(_Cube, 0).x) * 0.5, 1.0));
  vec3 seen = textureLod(_Cube, direction, max(blur, bend)).rgb;
  vec3 light = seen * seen * 0.69;
  return light * (1.0 + 3.0 * light * light) / (1.02 - light);
}

// `mirrored` leads to what the surface mirrors; `facing` is 1 where it looks at the camera, 0 at its outline.
vec4 Surface(vec3 normal, vec3 toCamera, vec3 mirrored, float facing);

void main() {
  vec3 normal = normalize(Normal), toCamera = normalize(CameraPlace.xyz - WorldPlace);
  Output = Surface(normal, toCamera, reflect(-toCamera, normal), max(dot(normal, toCamera), 0.0));
}
