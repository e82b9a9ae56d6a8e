/*
 * Keeps emitters along the stretch of path near the object, and fades their colours as it enters
 * or leaves the tunnel. Each frame checks the next batch of baked samples, building or destroying
 * one emitter per sample in a map keyed by sample index. The same frame moves the colour blend,
 * and repaints every placed emitter when it has changed. Path and place both come from the
 * SplineTracker on the same object.
 */
#include "race_scene/spare/spline_emitter.h"

#include "engine/draw/particles.h"
#include "engine/object/time.h"
#include "race_scene/spare/spline_travellers.h"

COMPONENT(SplineEmitter)

void SplineEmitter::OnFrame() {
  const Ref tracker = Get<SplineTracker>();
  // The cursor outlives the frame, so a long path is covered in turns: at 91 samples a frame, 300
  // samples take four frames.
  for (int i = 0; i <= numberOfSplinePointsToCheckPerFrame; ++i) {
    CheckSample(mNextSample);
    mNextSample = tracker->spline->Baked().FixupIndex(mNextSample + 1);
  }
  const SplineSample at = tracker->GetPoint();
  const bool isInside = glm::distance(Owner()->Position(), at.pos) < at.innerSize;
  // At a speed of 0.5 the full change takes two seconds.
  const float change = MoveTowards(mColourChange, isInside ? 1 : 0, Time::Delta() * colorChangeSpeed);
  if (std::exchange(mColourChange, change) != change) MixColours();
}

void SplineEmitter::CheckSample(int index) {
  const BakedSpline& path = Get<SplineTracker>()->spline->Baked();
  const SplineSample& at = path.points[static_cast<size_t>(index)];
  const bool isNear = glm::distance(Owner()->Position(), at.pos) < distance;
  // The map already agrees: near with an emitter, or far without one.
  if (isNear == mEmitters.contains(index)) return;
  // Extracting takes the entry out of the map along with its object, so no later repaint can reach
  // a destroyed one.
  if (!isNear) return Destroy(mEmitters.extract(index).mapped());
  SceneObject* placed = emitter->Build();
  const Vector3 previous = path.GetPointPos(index - 1);
  placed->SetPosition(previous);
  // The target is the sample mirrored about the previous one, so the emitter looks back along the
  // path.
  placed->LookAt(previous + (previous - at.pos));
  placed->SetLocalScale(at.innerSize * emitterScaleFactor);
  Paint(*placed);
  mEmitters[index] = placed;
}

void SplineEmitter::MixColours() {
  // The curve's default keys run from 0 to 1000, while the blend runs from 0 to 1.
  const float ratio = colourChangeOverTime.At(mColourChange * 1000);
  for (size_t i = 0; i < mColours.size(); ++i)
    mColours[i] = Colour(Lerp(inactiveColors[i].ToVector(), activeColors[i].ToVector(), ratio));
  for (const auto& [index, placed] : mEmitters) Paint(*placed);
}

// A particle goes from the first colour to the last, and takes its opacity from all five.
void SplineEmitter::Paint(const SceneObject& placed) const {
  const Ref particles = placed.Children()[0]->Get<ParticleSystem>();
  // The floor keeps the division below from meeting a zero. The end colour is a ratio to the
  // first: 0.5 fading to 0.25 is stored as 0.5.
  const Vector3 first = glm::max(Vector3(mColours.front().ToVector()), 0.001f);
  particles->StartColour = Colour(Vector4(first, 1));
  particles->EndColour = Colour(Vector4(Vector3(mColours.back().ToVector()) / first, 1));
  particles->AlphaOverLife = {};
  // Five keys, at 0, 0.25, 0.5, 0.75 and 1 of the particle's life.
  for (size_t i = 0; i < mColours.size(); ++i)
    particles->AlphaOverLife.Add({static_cast<float>(i) / 4, mColours[i].ToVector().w});
}
