// A chequered flag in the wind, over the whole screen. It is dim in the middle, where the result is written.
@queue Transparent
@colour _Tint 1 1 1 1

passed vec2 Spot;  // in units of the screen, from its middle
passed float Opacity;

@pass Cloth
@blend alpha
@cull off

@vertex
void main() {
  Spot = VertexPosition.xy;
  Opacity = _Tint.a * VertexColour.a;
  gl_Position = ToScreen(ToWorld(VertexPosition));
}

@fragment
void main() {
  float fold = dot(Spot, vec2(1.5, 0.75)) - Clock.y * 3.4;
  float ripple = dot(Spot, vec2(3.1, -0.9)) - Clock.y * 5.3;
  float height = sin(fold) + 0.3 * sin(ripple);
  float slope = cos(fold) + 0.55 * cos(ripple);

  vec2 cloth = mat2(0.985, -0.174, 0.174, 0.985) * Spot * (1.45 - 0.05 * height) + vec2(0.07, 0.17) * height;
  vec2 square = abs(fract(cloth * 0.5) - 0.5) - 0.25;
  square = clamp(square / (fwidth(cloth) * 0.5), -1.0, 1.0);
  float white = 0.5 + 0.5 * square.x * square.y;

  float light = 0.62 + 0.27 * slope;
  float sheen = smoothstep(0.7, 1.55, slope);
  vec3 colour = mix(vec3(0.035, 0.04, 0.055), vec3(0.8, 0.84, 0.92), white) * light + vec3(0.07, 0.075, 0.09) * sheen;
  float band = smoothstep(0.35, 1.7, abs(Spot.y - 0.25));
  Output = vec4(colour * mix(0.2, 0.8, band), Opacity);
}
