/*
 * Moves, spawns and draws particles on the CPU. Active systems stand in one shared list, which a
 * frame callback advances: older particles move first, then new ones are born from the rate and
 * the bursts. For drawing, each particle becomes a quad turned to the present camera, so corners
 * are made anew each time. Positions and velocities are in the world or in the object's own space
 * depending on InWorld, and moving, bounds and drawing must all agree on that.
 */
#include "engine/draw/particles.h"

#include "engine/draw/draw.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/renderer_list.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"

COMPONENT(ParticleSystem)

namespace {

std::vector<ParticleSystem*>& ActiveSystems() {
  static auto* systems = new std::vector<ParticleSystem*>;
  return *systems;
}

void AdvanceAll() {
  // A copy, so that a system switched on or off meanwhile can't upset the loop.
  const std::vector<ParticleSystem*> systems = ActiveSystems();
  for (ParticleSystem* system : systems) system->Advance(Time::Delta() * system->PlaybackSpeed());
}

// Exists only for its initialiser, which registers AdvanceAll when the program starts.
const bool kAreAdvanced = (Frame::Animate.Add(Callback<>(&AdvanceAll)), true);

float Factor(const Curve& curve, float time) {
  return curve.Empty() ? 1.0f : curve.At(time);
}

}  // namespace

void ParticleSystem::OnEnable() {
  static uint64_t sSeeds = 0;
  // A new seed each time, so that systems with equal settings don't look alike.
  mRandom.Seed(++sSeeds);
  ActiveSystems().push_back(this);
  if (PlayFromStart) PlayAlone();
}

void ParticleSystem::OnDisable() {
  std::erase(ActiveSystems(), this);
  StopAlone();
  ClearAlone();
}

std::vector<ParticleSystem*> ParticleSystem::WithThoseBelow() {
  std::vector<ParticleSystem*> systems = Owner()->GetAllBelow<ParticleSystem>(true);
  // Other systems on this same object are left out; only this one and those on objects below are
  // meant.
  std::erase_if(systems, [&](ParticleSystem* other) { return other != this && other->Owner() == Owner(); });
  return systems;
}

void ParticleSystem::Play() {
  for (ParticleSystem* system : WithThoseBelow()) system->PlayAlone();
}
void ParticleSystem::Pause() {
  // One that isn't playing must not be marked as paused, or its next Play would carry on from the
  // old time instead of starting over.
  for (ParticleSystem* system : WithThoseBelow()) system->mPaused = system->mPlaying;
}
void ParticleSystem::Stop() {
  for (ParticleSystem* system : WithThoseBelow()) system->StopAlone();
}
void ParticleSystem::Clear() {
  for (ParticleSystem* system : WithThoseBelow()) system->ClearAlone();
}
void ParticleSystem::SetPlaybackSpeed(float speed) {
  for (ParticleSystem* system : WithThoseBelow()) system->mSpeed = std::max(speed, 0.0f);
}

void ParticleSystem::SetTimeInRound(float seconds) {
  // With a Duration of 5, 7 seconds become 2 in a loop and 5 without one.
  mTime = Loop ? Repeat(seconds, std::max(Duration, 0.001f)) : Clamp(seconds, 0.0f, Duration);
}

void ParticleSystem::PlayAlone() {
  // After a pause the round goes on where it was; otherwise it starts from zero.
  if (!mPaused) mTime = mOwed = 0;
  mPaused = false;
  mPlaying = true;
}

void ParticleSystem::ClearAlone() {
  mParticles.clear();
  ShapeChanged();
}

void ParticleSystem::Emit(int count) {
  for (int i = 0; i < count; ++i) Spawn();
  ShapeChanged();
}

void ParticleSystem::Advance(float seconds) {
  // Stopped systems still get through while particles are in the air, so those can finish their
  // flight.
  if (mPaused || seconds <= 0 || (!mPlaying && mParticles.empty())) return;
  Move(seconds);
  if (mPlaying && (Loop || mTime < Duration)) {
    // The step covers times from mTime up to but not including until, so a burst on the border of
    // two steps fires once. In a loop it may reach into the next round: from 4.9 to 5.1 with a
    // Duration of 5, a burst at 0.05 counts as 5.05 and fires now.
    const float until = Loop ? mTime + seconds : std::min(mTime + seconds, Duration);
    // Fractions are carried over: at a Rate of 10 and steps of 0.016 s, each adds 0.16, and the
    // seventh makes 1.12, so one is born and 0.12 stays owed.
    mOwed += (until - mTime) * Rate;
    const int due = TruncateToInt(mOwed);
    mOwed -= static_cast<float>(due);
    Emit(due);
    // A burst at the very start belongs to the first step.
    for (const Vector2& burst : Bursts)
      if ((burst.x >= mTime && burst.x < until) || (Loop && burst.x + Duration < until))
        Emit(RoundToInt(burst.y));
    mTime = until;
    if (Loop && mTime >= Duration) mTime = Repeat(mTime, std::max(Duration, 0.001f));
  } else if (mParticles.empty()) {
    // Without Loop, the system counts as playing until here, when its last particle is gone.
    StopAlone();
  }
  ShapeChanged();
}

void ParticleSystem::Move(float seconds) {
  // Drag 2 over 0.1 s keeps 0.8 of the speed. The lower bound stops a long step from reversing the
  // flight.
  const float kept = std::max(0.0f, 1 - Drag * seconds);
  // Force is given in the world; for particles in the object's space it is turned back into the
  // object's axes.
  const Vector3 force = InWorld ? Force : glm::conjugate(Owner()->Rotation()) * Force;
  for (Particle& particle : mParticles) {
    particle.Age += seconds;
    particle.Velocity = (particle.Velocity + force * seconds) * kept;
    particle.Position += particle.Velocity * seconds;
    particle.Turn += particle.TurnSpeed * seconds;
  }
  std::erase_if(mParticles, [](const Particle& particle) { return particle.Age >= particle.Life; });
}

void ParticleSystem::Spawn() {
  // Beyond the limit particles are dropped, not put off: Advance has already taken them off what
  // is owed.
  if (Count() >= Limit) return;
  const auto between = [&](Vector2 ends) { return mRandom.Range(ends.x, ends.y); };
  Vector3 position(0), direction(0, 0, 1);
  switch (Shape) {
    case ParticleShape::Box:
      position = Vector3(between({-0.5f, 0.5f}), between({-0.5f, 0.5f}), between({-0.5f, 0.5f})) * ShapeSize;
      break;
    case ParticleShape::Sphere: {
      // An even height and an even angle spread directions evenly over a sphere, without crowding
      // at the poles.
      const float height = between({-1, 1}), around = between({0, 2 * kPi});
      const float flat = std::sqrt(1 - height * height);
      direction = {flat * std::cos(around), height, flat * std::sin(around)};
      // The cube root fills the volume evenly: 0.5 becomes 0.79 of the radius, within which half
      // the volume lies.
      position = direction * ShapeSize.x * std::cbrt(mRandom.Value());
      break;
    }
    case ParticleShape::Cone: {
      // The square root fills the circle evenly, and the same number sets the lean: 0.25 gives
      // half the radius and, with a ConeAngle of 25, a lean of 12.5 degrees.
      const float around = between({0, 2 * kPi}), outwards = std::sqrt(mRandom.Value());
      const float lean = outwards * ConeAngle * kDegrees;
      const Vector3 side(std::cos(around), std::sin(around), 0);
      position = side * outwards * ShapeSize.x;
      direction = side * std::sin(lean) + Vector3(0, 0, std::cos(lean));
      break;
    }
  }
  Particle particle;
  particle.Position = position;
  particle.Velocity = direction * between(StartSpeed);
  if (InWorld) {
    particle.Position = Owner()->ToWorld(position);
    // Only turned, so the object's scale doesn't change the speed.
    particle.Velocity = Owner()->Rotation() * particle.Velocity;
  }
  particle.Age = 0;
  // Never zero, since AddCorners divides by it.
  particle.Life = std::max(between(Lifetime), 0.001f);
  particle.Size = between(StartSize);
  particle.Turn = between(StartTurn);
  particle.TurnSpeed = between(TurnSpeed);
  particle.Tint = StartColour;
  mParticles.push_back(particle);
}

Bounds ParticleSystem::LocalBounds() const {
  if (mParticles.empty()) return {};
  Bounds bounds{mParticles[0].Position, mParticles[0].Position};
  float reach = 0;
  for (const Particle& particle : mParticles) {
    bounds.Include(particle.Position);
    // The full size covers a square's corner at any turn, as that lies only about 0.71 of it from
    // the centre.
    reach = std::max(reach, particle.Size + glm::length(particle.Velocity) * Stretch);
  }
  bounds.Min -= reach;
  bounds.Max += reach;
  if (!InWorld) return bounds;
  const Matrix4& place = Owner()->WorldMatrix();
  if (glm::determinant(glm::mat3(place)) == 0.0f) return {};  // scaled to nothing: there is no way back
  // Particles in the world are brought back into the object's space, in which local bounds are
  // given.
  return Moved(bounds, glm::inverse(place));
}

void ParticleSystem::Submit(DrawList& list) {
  if (MakeCorners()) list.AddQuads(mCorners, *Materials[0], Matrix4(1), WorldBounds(), 0);
}

void ParticleSystem::DrawNow() {
  if (MakeCorners()) Draw::Now(mCorners, *Materials[0]);
}

bool ParticleSystem::MakeCorners() {
  if (mParticles.empty() || Materials.empty() || !Materials[0]) return false;
  // Transposed, the first two columns are the camera's right and up directions in the world.
  const Matrix4 view = glm::transpose(DrawState::View().View);
  mCorners.clear();
  for (const Particle& particle : mParticles) AddCorners(particle, Vector3(view[0]), Vector3(view[1]));
  return true;
}

void ParticleSystem::AddCorners(const Particle& particle, Vector3 right, Vector3 up) {
  const float time = particle.Age / particle.Life;
  const Vector3 centre = InWorld ? particle.Position : Owner()->ToWorld(particle.Position);
  const float half = particle.Size * Factor(SizeOverLife, time) * 0.5f;
  const float turn = particle.Turn * kDegrees;
  Vector3 x = (right * std::cos(turn) - up * std::sin(turn)) * half;
  Vector3 y = (right * std::sin(turn) + up * std::cos(turn)) * half;
  // Stretching replaces the turn: y follows the flight as the camera sees it. Size 1, 5 units per
  // second across the view and Stretch 0.1 give a half length of 0.5 + 0.25. Flight straight at
  // the camera has no direction there and keeps the turned square.
  if (Stretch > 0) {
    const Vector3 flight = InWorld ? particle.Velocity : Owner()->Rotation() * particle.Velocity;
    const Vector2 seen(glm::dot(flight, right), glm::dot(flight, up));
    const float length = glm::length(seen);
    if (length > 0) {
      const Vector3 along = (right * seen.x + up * seen.y) / length;
      y = along * (half + length * Stretch * 0.5f);
      x = (right * seen.y - up * seen.x) / length * half;
    }
  }
  Colour tint = particle.Tint * Lerp(Colours::White, EndColour, time);
  tint.A *= Factor(AlphaOverLife, time);

  const float columns = std::max(Frames.x, 1.0f), rows = std::max(Frames.y, 1.0f);
  // Pictures run from left to right, from the top row down. With 4 columns, 2 rows and time 0.6
  // this is picture 4: left 0 and top 0.5, the first of the lower row.
  const float frame = std::min(std::floor(time * columns * rows), columns * rows - 1);
  const float left = std::fmod(frame, columns) / columns, top = 1 - std::floor(frame / columns) / rows;
  const float corners[4][2] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
  for (const auto& [across, upwards] : corners) {
    QuadVertex corner;
    corner.Position = centre + x * across + y * upwards;
    corner.Tint = tint;
    corner.Uv = {left + (across + 1) * 0.5f / columns, top - (1 - upwards) * 0.5f / rows};
    // Runs from 0 to 1 over the whole quad, whichever picture Uv shows.
    corner.Uv2 = {(across + 1) * 0.5f, (upwards + 1) * 0.5f};
    corner.Data = {time, particle.Size, 0, 0};
    mCorners.push_back(corner);
  }
}
