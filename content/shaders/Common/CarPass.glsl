// Both halves of a pass that draws a part of a car. The shader that takes them in says in Surface what is
// seen there.
passed vec4 Tint;
passed vec2 Grain;   // a place in a picture that lies over the whole part, whichever way it faces
@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  WorldPlace = vec4(place, FogAt(place));
  gl_Position = ToScreen(place);
  Normal = mat3(WorldMatrix) * VertexNormal;
  Uv = VertexUv;
  Tint = VertexColour;
  Grain = VertexPosition.zy + VertexPosition.x * vec2(0.9, 0.35);
}
@fragment
@include Common/Paraboloid
// What is nearly white in a picture may have been much brighter light.
vec3 Unbent(vec3 seen) {
  vec3 light = min(seen * seen, 1.0) * 0.69;
  return light * (1.0 + 2.0 * light * light) / (1.02 - light);
}

// A glow that begins sharply at the horizon. However dark the place, it draws the line along a flank by which the
// eye reads its shape.
vec3 Horizon(vec3 direction) {
  float height = direction.y + 0.06, above = clamp(height * 40.0 + 0.5, 0.0, 1.0), low = 1.0 - abs(height);
  vec3 sky = _MidLightColor.rgb + _DirectionalLightColor.rgb * 0.25;
  return sky * (above * (0.12 + 3.0 * Power8(low)) + 0.04);
}

// What a car mirrors. Where a surface bends quickly the picture is blurred, so that creases don't sparkle.
vec3 Surrounding(vec3 direction, float blur) {
#if DETAIL == 400
  return Unbent(textureLod(_Cube, direction, floor(blur) + 1.0).rgb) + Horizon(direction);
#else
  float bend = length(fwidth(direction));
  vec3 seen = textureLod(_Cube, direction, max(blur, log2(max(bend * 128.0, 1.0)))).rgb;
#if PARABOLOID
  vec4 near = SeenInParaboloid(direction, blur);
  seen = seen * (1.0 - near.a) + near.rgb;
#endif
  vec3 soft = (_MidLightColor.rgb + _DirectionalLightColor.rgb * 0.25) * (0.45 + 0.35 * direction.y);
  return Unbent(seen) + mix(Horizon(direction), soft, clamp(bend * 4.0 + blur * 0.25, 0.0, 1.0));
#endif
}

// The same for what is polished and faces up: in a race, lamps pass over it.
vec3 Mirrored(vec3 direction) {
  vec3 around = Surrounding(direction, 0.0);
#if DETAIL < 500 && !PARABOLOID
  float passing = _ScrollTexInfluenceAmount * clamp(direction.y * 4.0 - 0.2, 0.0, 1.0);
#if DETAIL > 400
  around = mix(around, Surrounding(mat3(_CubeRotationMatrix) * direction, 0.0), passing * direction.y);
#endif
  if (passing > 0.0) {
    vec2 ceiling = direction.xz / max(direction.y, 0.08) * 0.12 + vec2(0.5, _ScrollTexOffset);
    around += ToLinear(textureLod(_ScrollTex, ceiling, 0.0).rgb) * (2.0 * passing);
  }
#endif
  return around;
}

// What makes bare metal look like it: a bright sky, a black horizon, and a little light from the ground.
vec3 Gleam(vec3 direction) {
  float sky = smoothstep(0.1, 0.3, direction.y) * (3.6 - 2.4 * direction.y), ground = smoothstep(-0.25, -0.9, direction.y);
  return (_MidLightColor.rgb + _DirectionalLightColor.rgb * 0.35) * (sky + ground * 0.5);
}

// The lamps themselves, as points of light on what is polished.
vec3 Glints(vec3 normal, vec3 mirrored) {
#if DETAIL == 400
  return vec3(0.0);
#else
  vec2 near = max(vec2(dot(mirrored, _SpecLightDir2.xyz), dot(mirrored, _DirectionalLightDir.xyz)), 0.0);
  float point = Power8(Power8(Power8(max(near.x, near.y)))) * 3.0 / (1.0 + length(fwidth(normal)) * 60.0);
  return _CoatSpecColor.rgb * (point * _CoatSpecColor.a * _SpecIntensity);
#endif
}

// `mirrored` leads to what the surface mirrors; `facing` is 1 where it looks at the camera, 0 at its outline.
vec4 Surface(vec3 normal, vec3 toCamera, vec3 mirrored, float facing);

void main() {
  vec3 normal = normalize(Normal), toCamera = normalize(CameraPlace.xyz - WorldPlace.xyz);
  Output = Surface(normal, toCamera, reflect(-toCamera, normal), max(dot(normal, toCamera), 0.0));
}
