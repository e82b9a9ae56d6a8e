// Half of the screen behind two rivals: rays that turn around his car. It ends in a jagged, glowing seam, into which
// the other half fits.
@queue Transparent

@texture _MainTex white
@colour _Tint 1 0.5 0 1
@float _RotationAmount 0
// -1 on the left and 1 on the right; and how wide the piece is, in units. The middle of the screen lies at 1 / 1.117 of
// that from its outer edge.
@float _Side -1
@float _Width 3.574

passed vec2 Point;  // in units from the middle of the screen, when the piece is in its place

@pass Main
@blend alpha
@cull off

@vertex
void main() {
  float outside = _Side < 0.0 ? 1.0 : 0.117;
  Point = vec2((VertexUv2.x - outside / 1.117) * _Width, (VertexUv2.y - 0.5) * 3.6);
  gl_Position = ToScreen(ToWorld(VertexPosition));
}

@fragment
float Seam(float y) {
  float tooth = fract(y * 0.78 + 0.42);
  return y * 0.13 + (min(tooth / 0.88, (1.0 - tooth) / 0.12) - 0.5) * 0.15;
}

void main() {
  vec2 fromCar = Point - vec2(_Side * 1.6, -0.1);
  float away = length(fromCar * vec2(0.8, 1.0));
  float wave = cos((atan(fromCar.y, fromCar.x + 1e-6) + radians(_RotationAmount) * _Side) * 14.0);
  float ray = smoothstep(-0.1, 0.1, wave * away) * smoothstep(0.1, 0.7, away);
  float light = exp(-away * away * 0.42);

  // Dots, as in print, that grow towards the edges.
  vec2 cell = fract(mat2(0.707, 0.707, -0.707, 0.707) * Point * 16.0) - 0.5;
  float radius = 0.5 * smoothstep(0.7, 2.6, away);
  float dots = 1.0 - smoothstep(radius - 0.12, radius, length(cell));

  vec3 colour = _Tint.rgb * (0.13 + light * 0.55 + ray * (0.1 + light * 0.3)) * (1.0 - 0.35 * dots);
  colour += mix(_Tint.rgb, vec3(1.0), 0.6) * exp(-away * away * 2.0) * 0.4;

  // The ground on which the car stands, with a pool of light.
  float ground = smoothstep(-0.18, -0.3, Point.y);
  float pool = exp(-dot(fromCar - vec2(0.0, -0.3), (fromCar - vec2(0.0, -0.3)) * vec2(0.5, 5.0)));
  colour = mix(colour, vec3(0.025, 0.03, 0.045) + colour * 0.22 + _Tint.rgb * pool * 0.4, ground);

  float inside = (Point.x - Seam(Point.y)) * _Side;
  colour += mix(_Tint.rgb, vec3(1.0), 0.3) * exp(-abs(inside) * 9.0) * 0.8 + exp(-abs(inside) * 70.0);
  Output = vec4(colour, smoothstep(-0.012, -0.004, inside));
}
