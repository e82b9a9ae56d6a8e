// What shows that a car moves: its wheels, and the lamps that pass over its paint.
#include "engine/base/random.h"
#include "engine/draw/mesh_renderer.h"
#include "visuals/car/car_visuals.h"

namespace {

constexpr float kMetresInASecondForOneMph = 0.44704f;

// Blur and passing lamps are at their fullest from 30 mph on.
float ShareOfFullSpeed(float speedMph) {
  return Clamp01(speedMph / 30);
}

}  // namespace

void CarVisuals::UpdateEnvMapScrollMaterials(float speedMph, float seconds) {
  static const ShaderName kOffset("_ScrollTexOffset"), kInfluence("_ScrollTexInfluenceAmount"),
      kRotation("_CubeRotationMatrix");
  const float metres = speedMph * kMetresInASecondForOneMph * seconds;
  // Both sums run on from call to call until ResetEnvMapScrollVars. One second at 30 mph is 13.41
  // metres, which moves the offset by -2.82 and the rotation by 53.6 degrees.
  mScrollOffset += metres * -0.21f;
  mScrollRotation += metres * 4;
  const Matrix4 rotation = MatrixOf(Vector3(0), FromEuler({mScrollRotation, 0, 0}), Vector3(1));
  for (const Asset<Material>& material : ScrollTexMaterials) {
    material->SetFloat(kOffset, mScrollOffset);
    material->SetFloat(kInfluence, ShareOfFullSpeed(speedMph));
    material->SetMatrix(kRotation, rotation);
  }
}

void CarVisuals::UpdateWheelBlurMaterials(float speedMph) {
  static const ShaderName kBlur("_BlurAmount");
  for (const MaterialSet* materials : {&WheelMaterials, &WheelSpokeMaterials})
    for (const Asset<Material>& material : *materials) material->SetFloat(kBlur, ShareOfFullSpeed(speedMph));
}

void CarVisuals::Rotate3DWheels(float speedMph, float seconds) {
  if (mWheels.empty()) return;
  // In the wheel's own space: the box around it in the world grows and shrinks as it turns.
  const Vector3 size = mWheels[0]->Get<Renderer>()->LocalBounds().Size() * glm::abs(mWheels[0]->Scale());
  // The first wheel stands for all, and its longest side counts as the diameter.
  const float diameter = std::max({size.x, size.y, size.z});
  // Metres divided by the circumference are turns: at 30 mph a wheel of 0.65 metres makes 6.57 a
  // second, or 39.4 degrees in a sixtieth.
  const float angle = speedMph * kMetresInASecondForOneMph / diameter / kPi * 360 * seconds;
  for (size_t i = 0; i < mWheels.size(); ++i) {
    // A wheel mounted the other way round has its axle reversed, so it must spin the opposite way
    // to roll along with the rest.
    const bool isTurnedRound = mDefaultWheelRotations[i].y > 90;
    const Quaternion spin = FromEuler({isTurnedRound ? -angle : angle, 0, 0});
    // Multiplying on the right turns the wheel about its own axle, so its steering stays.
    // Normalizing keeps rounding errors from growing over many frames.
    mWheels[i]->SetLocalRotation(glm::normalize(mWheels[i]->LocalRotation() * spin));
  }
}

void CarVisuals::SetRandom3DWheelRotations(float frontWheelAngle) {
  for (size_t i = 0; i < mWheels.size(); ++i) {
    const Vector3 rest = mDefaultWheelRotations[i];
    // Steering is added to the resting angle, not the present one, so repeated calls do not add
    // up.
    const float steering = mWheels[i]->LocalPosition().z > 0 ? frontWheelAngle : 0;
    mWheels[i]->SetLocalEuler({GameRandom().Range(0.0f, 360.0f), rest.y + steering, rest.z});
  }
}

void CarVisuals::Reset3DWheelRotations() {
  for (size_t i = 0; i < mWheels.size(); ++i)
    if (mWheels[i]) mWheels[i]->SetLocalEuler(mDefaultWheelRotations[i]);
}

// Writes by index, so the list must already hold an entry for each wheel.
void CarVisuals::Save3DWheelRotations() {
  for (size_t i = 0; i < mWheels.size(); ++i) mSavedWheelRotations[i] = mWheels[i]->LocalRotation();
}

void CarVisuals::Restore3DWheelRotations() {
  for (size_t i = 0; i < mWheels.size(); ++i) mWheels[i]->SetLocalRotation(mSavedWheelRotations[i]);
}
