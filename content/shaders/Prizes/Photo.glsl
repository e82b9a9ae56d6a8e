// A cell of a prize car's photo: the car before a backdrop, whose place in _MainTex says which cell it is.
@queue Transparent

@texture _MainTex white
@texture _PrizeCar black
// Its alpha is what is left of the cell; where it isn't red, the bare paper shows.
@texture _Mask white
@colour _Tint 1 1 1 1
@float _Flash 0
// 1: faded, and creased where it was torn.
@float _Age 0
// Where a band of light crosses the whole photo, from 0 at the left to 1.2 at the right.
@float _Sheen -1

passed vec2 Uv;
passed vec2 InCell;

@pass Main
@blend alpha

@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  Uv = Place(VertexUv, _MainTex_Place);
  InCell = VertexUv;
}

@fragment
void main() {
  const vec3 paper = vec3(0.96, 0.93, 0.85);
  vec4 car = texture(_PrizeCar, Uv);
  if (textureSize(_PrizeCar, 0).x == 1) car.a = 0.0;
  vec3 photo = mix(texture(_MainTex, Uv).rgb, car.rgb, car.a);

  vec3 faded = mix(photo, dot(photo, vec3(0.3, 0.59, 0.11)) * vec3(1.15, 1.0, 0.8), 0.3) * 0.9 + 0.04;
  vec2 toSeam = min(InCell, 1.0 - InCell) * vec2(0.8, 1.0);
  faded = mix(faded, paper, 0.3 * smoothstep(0.012, 0.0, min(toSeam.x, toSeam.y)));
  photo = mix(photo, faded, _Age);
  photo += 0.55 * smoothstep(0.13, 0.0, abs(Uv.x + 0.2 * (1.0 - Uv.y) - _Sheen));

  vec4 mask = texture(_Mask, Place(InCell, _Mask_Place));
  Output = vec4(mix(mix(paper, photo, mask.r), vec3(1.0), _Flash), mask.a) * _Tint * ObjectTint;
}
