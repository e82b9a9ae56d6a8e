// What is seen and heard of a car that was launched with too few revs: it bogs down. The simulation makes such a start
// slow in its own way, by wheels that spin and hold the revs.
#pragma once

class CarPhysics;

namespace SlowStart {

float MostRevs(const CarPhysics& car);   // RPM; without end after any other start
float WheelSpin(const CarPhysics& car);  // the simulation's own after any other start

}  // namespace SlowStart
