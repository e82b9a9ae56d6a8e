// A picture in other colours: its hue turned back by so many degrees, its saturation and value multiplied.
@queue Transparent

@texture _MainTex white
@float fHue 0
@float fSat 1
@float fVal 1

passed vec2 Uv;
passed vec4 Tint;

@pass Main
@blend alpha
@cull off

@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Uv = VertexUv;
  Tint = VertexColour * ObjectTint;
}

@fragment
void main() {
  const vec3 grey = vec3(0.57735);
  vec4 picture = texture(_MainTex, Uv);
  vec3 light = grey * dot(grey, picture.rgb), colour = picture.rgb - light;
  float turn = radians(-fHue);
  Output = vec4((light + fSat * (colour * cos(turn) + cross(grey, colour) * sin(turn))) * fVal, picture.a) * Tint;
}
