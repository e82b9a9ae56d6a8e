// Bends half of the world into a disc. It ends a little inside the map, so that its rim has neighbours.
@cull off
@vertex
void main() {
  vec3 place = (_ModelView * vec4(VertexPosition, 1.0)).xyz;
  float away = max(length(place), 0.001);
  Ahead = place.z / away;
  float depth = (away - _Proj.y) * _Proj.w;
  gl_Position = vec4(place.xy / away / max(1.0 + Ahead, 0.4) * 0.96, depth * 2.0 - 1.0, 1.0);
  Uv = VertexUv;
  Uv2 = Place(VertexUv2, _BakedLightPlace);
  Tint = VertexColour;
}
@fragment
