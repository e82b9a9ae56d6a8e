// Rays around a place on the screen, which runs from -1 to 1: behind a prize, or a title.
@queue Transparent

@texture _MainTex white
@colour _Color 1 1 1 1
@colour _Background 0 0 0 1
@float _CentreX 0
@float _CentreY 0
@float _Aspect 1.778
@float _Points 24
@float _Opacity 0.75
// _Thickness is the radius of the bright core, _Depth how far the rays stand out of the glow around it, and _Power
// how quickly both fade.
@float _Depth 0.4
@float _Thickness 0.2
@float _Power 1.5

passed vec2 FromCentre;
passed vec4 Tint;

@pass Rays
@blend alpha
@cull off

@vertex
void main() {
  gl_Position = ToScreen(ToWorld(VertexPosition));
  FromCentre = (gl_Position.xy / gl_Position.w - vec2(_CentreX, _CentreY)) * vec2(_Aspect, 1.0);
  Tint = VertexColour * vec4(1.0, 1.0, 1.0, _Opacity);
}

@fragment
void main() {
  float ray = smoothstep(-0.6, 0.6, cos(atan(FromCentre.y, FromCentre.x + 1e-6) * _Points));
  float beyondCore = max(length(FromCentre) - _Thickness, 0.0);
  float light = pow(max(1.0 - beyondCore / mix(1.0 - _Depth, 1.0 + _Depth, ray), 0.0), _Power * 2.0);
  Output = mix(_Background, _Color, light) * Tint;
}
