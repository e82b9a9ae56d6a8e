// Both halves of a pass that draws a part of a car. The shader that takes them in says in Surface what is
// seen there. At detail 400, light and surroundings are looked up for each corner instead of each pixel.
passed vec4 Tint;
passed vec2 Grain;   // a place in a picture that lies over the whole part, whichever way it faces
#if DETAIL == 400
passed vec4 Mirror;  // the way to what is mirrored, and how much the surface faces the camera
passed vec3 Lit;
passed vec3 Around;
#endif

// What is nearly white in a picture may have been much brighter light.
vec3 Unbent(vec3 seen) {
  vec3 light = min(seen * seen, 1.0) * 0.69;
  return light * (1.0 + 2.0 * light * light) / (1.02 - light);
}

// In a race, lamps pass over what faces up.
float Passing(vec3 direction) { return _ScrollTexInfluenceAmount * clamp(direction.y * 4.0 - 0.2, 0.0, 1.0); }

vec3 PassingLamps(vec3 direction, float blur) {
  vec2 ceiling = direction.xz / max(direction.y, 0.08) * 0.12 + vec2(0.5, _ScrollTexOffset);
  return ToLinear(textureLod(_ScrollTex, ceiling, blur).rgb) * (2.0 * Passing(direction));
}

vec3 LightOn(vec3 normal) {
  return mix(_AmbientLightColor.rgb, _MidLightColor.rgb, normal.y * 0.5 + 0.5) +
         _DirectionalLightColor.rgb * max(dot(normal, _DirectionalLightDir.xyz), 0.0) +
         _DirectionalLightColor2.rgb * max(dot(normal, _DirectionalLightDir2.xyz), 0.0);
}

@vertex
void main() {
  vec3 place = ToWorld(VertexPosition);
  WorldPlace = vec4(place, FogAt(place));
  gl_Position = ToScreen(place);
  Normal = mat3(WorldMatrix) * VertexNormal;
  Uv = VertexUv;
  Tint = VertexColour;
  Grain = vec2(VertexPosition.z + VertexPosition.x, VertexPosition.y + (VertexPosition.z - VertexPosition.x) * 0.35);
#if DETAIL == 400
  vec3 toCamera = normalize(CameraPlace.xyz - place);
  Mirror = vec4(reflect(-toCamera, Normal), max(dot(Normal, toCamera), 0.0));
  Lit = LightOn(Normal);
  Around = Unbent(textureLod(_Cube, Mirror.xyz, 3.0).rgb) + PassingLamps(Mirror.xyz, 2.0);
#endif
}

@fragment
@include Common/Paraboloid
// A glow that begins sharply at the horizon. However dark the place, it draws the line along a flank by which the
// eye reads its shape.
vec3 Horizon(vec3 direction) {
  float height = direction.y + 0.06, above = clamp(height * 40.0 + 0.5, 0.0, 1.0), low = 1.0 - abs(height);
  return Sky() * (above * (0.12 + 3.0 * Power8(low)) + 0.04);
}

// What makes bare metal look like it: a bright sky, a black horizon, and a little light from the ground.
vec3 Gleam(vec3 direction) {
  float sky = clamp(direction.y * 5.0 - 0.6, 0.0, 1.0) * (3.4 - 2.6 * direction.y);
  return Sky() * (sky + clamp(-direction.y - 0.3, 0.0, 1.0) * 0.7);
}

// What draws a car's shape on the strip: a long light above either side, the lamp that it passes, and in its flanks
// the road with its line and its pools of light. A low sun gleams along the roof, and draws a golden edge.
vec3 Strip(vec3 normal, vec3 direction, float facing) {
  float height = direction.y * inversesqrt(dot(direction.xy, direction.xy) + 0.01);
  float above = clamp(2.4 - abs(height - 0.62) * 14.0, 0.0, 1.0) * (1.0 - direction.z * direction.z);
  float lamp = Power8(max(dot(direction, _DirectionalLightDir2.xyz), 0.0));
  vec2 road = WorldPlace.xz + direction.xz * (WorldPlace.y / max(-direction.y, 0.02));
  float line = max(1.0 - abs(abs(road.x) - 4.35) * 4.0, 0.0), pool = abs(fract(road.y * 0.04) * 2.0 - 1.0);
  float below = clamp(direction.y * -12.0, 0.0, 1.0) * clamp(abs(road.x - WorldPlace.x) - 0.4, 0.0, 1.0);
  float gleam = Power8(max(dot(direction, _DirectionalLightDir.xyz), 0.0)), away = 1.0 - facing;
  float edge = max(dot(normal, _DirectionalLightDir.xyz), 0.0) * away * away;
  vec3 sun = _DirectionalLightColor.rgb * (_StripSun * (gleam + 3.0 * Power8(gleam) + 2.0 * edge));
  return sun + _StripLights.rgb * above + _DirectionalLightColor2.rgb * (lamp * lamp * 4.0) +
         (_StripRoad.rgb + _StripPools.rgb * (pool * pool * pool)) * ((0.3 + line * 2.2) * below);
}

#if DETAIL == 400
vec3 CarLight(vec3 normal) { return Lit; }
vec3 Surrounding(vec3 direction, float blur) { return Around + Horizon(direction); }
vec3 Mirrored(vec3 direction) { return Surrounding(direction, 0.0); }
vec3 Glints(vec3 normal, vec3 mirrored) { return vec3(0.0); }
#else
vec3 CarLight(vec3 normal) { return LightOn(normal); }

// Where a surface bends quickly what it mirrors is blurred, so that creases don't sparkle.
vec3 WithNear(vec3 direction, float blur, vec4 near) {
  float bend = length(fwidth(direction));
  vec3 seen = textureLod(_Cube, direction, max(blur, log2(max(bend * 128.0, 1.0)))).rgb;
  vec3 soft = Sky() * (0.45 + 0.35 * direction.y);
  return Unbent(seen * (1.0 - near.a) + near.rgb) + mix(Horizon(direction), soft, clamp(bend * 4.0 + blur * 0.25, 0.0, 1.0));
}

// What small or dull parts mirror.
vec3 Surrounding(vec3 direction, float blur) { return WithNear(direction, blur, vec4(0.0)); }

// What paint and glass mirror: also the lamps that pass.
vec3 Mirrored(vec3 direction) {
#if PARABOLOID
  return WithNear(direction, 0.0, SeenInParaboloid(direction));
#elif DETAIL < 500
  vec3 overhead = Surrounding(mat3(_CubeRotationMatrix) * direction, 0.0);
  return mix(Surrounding(direction, 0.0), overhead, Passing(direction) * direction.y) + PassingLamps(direction, 0.0);
#else
  return Surrounding(direction, 0.0);
#endif
}

// The lamps themselves, as points of light on what is polished.
vec3 Glints(vec3 normal, vec3 mirrored) {
  vec2 near = max(vec2(dot(mirrored, _SpecLightDir2.xyz), dot(mirrored, _DirectionalLightDir.xyz)), 0.0);
  float point = Power8(Power8(Power8(min(max(near.x, near.y), 1.0))));
  point *= (0.15 + point * point * 1.8) / (1.0 + length(fwidth(normal)) * 60.0);
  return _CoatSpecColor.rgb * (point * _CoatSpecColor.a * _SpecIntensity);
}
#endif

// `mirrored` leads to what the surface mirrors; `facing` is 1 where it looks at the camera, 0 at its outline.
vec4 Surface(vec3 normal, vec3 mirrored, float facing);

void main() {
#if DETAIL == 400
  Output = Surface(Normal, Mirror.xyz, Mirror.w);
#else
  vec3 normal = normalize(Normal), toCamera = normalize(CameraPlace.xyz - WorldPlace.xyz);
  Output = Surface(normal, reflect(-toCamera, normal), max(dot(normal, toCamera), 0.0));
#endif
}
