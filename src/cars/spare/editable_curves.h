// The shapes from which the curves of a new car start, and what whoever draws a torque curve can do to it.
// All keys are flat.
// Would be used by an editor for cars.
#pragma once

#include "engine/base/curve.h"

struct EditableTorqueCurve {  // foot-pounds over RPM
  static Curve Default() { return CreateApproxBellCurve(0, 7500, 0, 25); }
  // A parabola that is 0 at both ends.
  static Curve CreateApproxBellCurve(float minTime, float maxTime, float maxValue, int numKeys);
  static Curve MultiplyCurve(const Curve& curve, float multiplier);
};

struct EditableWheelSpinVsTyreGripCurve {  // share of the grip that is left, over wheelspin
  static Curve Default();
};

struct EditableRPMVsExtraWheelSpinCurve {  // extra wheelspin over the RPM of the launch, here as a share
  static Curve Default();
};

struct EditableEngineConsumablePowerCurve {  // nothing goes by it
  static Curve Default();
};
