// A picture in its own colours times the vertices', for meshes and quads alike.
@texture _MainTex white
@colour _Color 1 1 1 1
passed vec2 Uv;
passed vec4 Tint;

vec4 FlatColour() { return texture(_MainTex, Uv) * Tint; }
