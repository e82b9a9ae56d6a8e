// Letters whose tint changes between two heights of the screen, which runs from -1 to 1.
@queue Transparent

@texture _MainTex white
@float _Top 1
@float _Bottom -1
@colour _TopColour 1 1 1 1
@colour _BottomColour 1 1 1 1

@pass Main
@blend alpha
@cull off
@include Common/PlainPass
void main() {
  Output = texture(_MainTex, Uv) * Tint * mix(_BottomColour, _TopColour, (OnScreen.y - _Bottom) / (_Top - _Bottom));
}
