// What is seen and heard of a car that was launched with too few revs: it bogs down. The simulation makes such a start
// slow in its own way, by wheels that spin and hold the revs.
#pragma once

class CarPhysics;

namespace SlowStart {

float MostRevs(const CarPhysics& car);  // RPM; without end after any other start
// The simulation's own after any other start, but for a gear's top speed: there, the road turns the wheels.
float WheelSpin(const CarPhysics& car);

}  // namespace SlowStart
