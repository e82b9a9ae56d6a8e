// Reads the two maps of a ParaboloidReflectionRenderer, in a fragment shader. The shader that takes this in
// declares the textures _FrontParaboloid and _RearParaboloid, and the matrix _ParaboloidView.

// What is seen in this direction of the world, as on the screen. It is multiplied with its alpha, which is 0
// where nothing stands.
vec4 SeenInParaboloid(vec3 direction) {
  vec3 seen = normalize(mat3(_ParaboloidView) * direction);
  vec2 place = seen.xy / (1.0 + abs(seen.z)) * 0.48;
  vec4 front = textureLod(_FrontParaboloid, 0.5 + place, 0.0);
  vec4 rear = textureLod(_RearParaboloid, 0.5 + vec2(-place.x, place.y), 0.0);
  return mix(rear, front, smoothstep(-0.03, 0.03, seen.z));
}
