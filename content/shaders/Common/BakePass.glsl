// A pass that covers the whole of a car's baked texture. The shader that takes it in adds the fragments' code.
@depth off
@cull off
@include Common/PlainPass
