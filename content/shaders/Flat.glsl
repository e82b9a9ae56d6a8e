// A picture or plain colour that no light changes.
@include Common/Flat

@pass Main
@include Common/FlatPass
void main() { Output = vec4(FlatColour().rgb, 1.0); }
