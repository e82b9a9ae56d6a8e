// Lamps behind their lens. Corners hold the colour, and in alpha how much it shines when the lamps are on.
@texture _MainTex white
@float _Brightness 1
@include Common/Car
@include Common/Wear

@pass Main
@vertex
@include Common/CarVertex
@fragment
@include Common/CarMirror
void main() {
  vec3 base = ToLinear(Tint.rgb), normal = normalize(Normal);
  vec3 toCamera = normalize(CameraPlace.xyz - WorldPlace);
  vec3 mirrored = reflect(-toCamera, normal);
  float facing = max(dot(normal, toCamera), 0.0), clean = clamp(_DamageThreshold, 0.25, 1.0);
  vec3 lens = Surrounding(mirrored, 0.0) * (Fresnel(facing) * 1.3 + base * 0.25);
  vec3 sum = base * CarLight(normal) * 0.7 + lens * _ReflectionIntensity;
  sum += base * (Tint.a * _Brightness * clean * (1.5 + 5.0 * facing * facing));
  Output = vec4(Fogged(ToSeen(sum), WorldPlace), 1.0);
}
