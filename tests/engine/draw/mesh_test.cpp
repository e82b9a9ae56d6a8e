/*
 * Checks mesh data by itself, in drawn pictures, under rays, and as particles. Tests of plain
 * data, colliders and particles need no window; those that draw use the Drawing fixture and look
 * at pixels. Particles are moved on either directly with Advance, where the test sets the exact
 * time, or through Frame::Run, where time scale and playback speed count too.
 */
#include "engine/draw/mesh.h"

#include "engine/draw/collider.h"
#include "engine/draw/drawing.h"
#include "engine/draw/particles.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"

TEST(Mesh, SurvivesItsCompactForm) {
  MeshData mesh = Mesh::UnitCube()->Data();
  mesh.Colours.assign(mesh.Positions.size(), Colour::FromBytes(10, 20, 30, 40));
  mesh.AddTriangle(2, 1, 0, 2);
  const std::string bytes = mesh.ToBytes();
  const std::optional<MeshData> back = MeshData::FromBytes(bytes);
  ASSERT_TRUE(back);
  EXPECT_EQ(back->Positions, mesh.Positions);
  EXPECT_EQ(back->Uv, mesh.Uv);
  EXPECT_EQ(back->Colours, mesh.Colours);
  EXPECT_EQ(back->Parts, mesh.Parts);
  // Normals are compared with a tolerance, since the compact form need not keep them exactly,
  // unlike positions and colours.
  for (size_t i = 0; i < mesh.Normals.size(); ++i)
    EXPECT_LT(glm::distance(back->Normals[i], mesh.Normals[i]), 0.001f);

  EXPECT_FALSE(MeshData::FromBytes("mesh1"));
  EXPECT_FALSE(MeshData::FromBytes(bytes.substr(0, bytes.size() / 2)));
  // ToBytes writes the bad index as it is; FromBytes has to refuse it.
  mesh.Parts[0][0] = 1000;  // a corner that isn't there
  EXPECT_FALSE(MeshData::FromBytes(mesh.ToBytes()));
}

TEST(Mesh, JoinsOthersWhereTheyStand) {
  MeshData all;
  all.Add(Mesh::UnitQuad()->Data());
  const Matrix4 mirrored = MatrixOf({10, 0, 0}, FromEuler({0, 90, 0}), {-2, 1, 1});
  all.Add(Mesh::UnitQuad()->Data(), mirrored);
  ASSERT_EQ(all.TriangleCount(), 4u);
  // The second quad is stretched to 2 wide and turned edge-on, so it lies at x 10 and reaches from
  // -1 to 1 in z.
  EXPECT_LT(glm::distance(all.GetBounds().Max, Vector3(10, 0.5f, 1)), 0.001f);
  // Corners still run clockwise around the side that the normal points away from.
  const std::vector<Vector3> given = all.Normals;
  // Normals made anew follow the order of the corners. Had Add not reversed the mirrored
  // triangles, they would point the opposite way.
  all.MakeNormals();
  for (size_t i = 0; i < given.size(); ++i) EXPECT_LT(glm::distance(all.Normals[i], given[i]), 0.001f) << i;
}

TEST_F(Drawing, CombinedObjectsLookTheSameInOneCall) {
  std::vector<SceneObject*> squares;
  for (const float x : {-5.0f, 0.0f, 5.0f}) squares.push_back(AddSquare({x, 0, 0}, Colours::Red)->Owner());
  auto* parent = new SceneObject("Gauge");
  parent->SetPosition({1, 1, 0});
  const Ref<SceneObject> first = squares[0];
  SceneObject* combined =
      CombineMeshes({squares[0], nullptr, squares[1], squares[2]}, Plain(Colours::Green), "GUI", parent);
  EXPECT_EQ(combined->Layer(), Layers::Named("GUI"));
  EXPECT_EQ(combined->Parent(), parent);
  const Image picture = DrawFrame();
  // The originals are gone once a frame has run, and the Ref has noticed. The squares still appear
  // at their old places, although the new parent stands at (1, 1, 0).
  EXPECT_FALSE(first);
  for (const float x : {-5.0f, 0.0f, 5.0f})
    EXPECT_TRUE(Same(SeenAt(picture, {x, 0, 0}), Colours::Green)) << x;
  EXPECT_EQ(Draw::LastFrame().Calls, 1);
}

TEST_F(Drawing, AMeshMayBeRewrittenEachFrame) {
  MeshRenderer* square = AddSquare({0, 0, 0}, Colours::Red);
  DrawFrame();
  // Corners are in the object's own units and the square is scaled by 2, so 2 here moves it 4 in
  // the world. OwnMesh makes a copy first, which keeps the shared quad unchanged.
  for (Vector3& corner : square->OwnMesh()->Change().Positions) corner.x += 2;
  Image picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, {0, 0, 0}), Colours::Black));
  EXPECT_TRUE(Same(SeenAt(picture, {4, 0, 0}), Colours::Red));
  EXPECT_EQ(Mesh::UnitQuad()->Data().Positions[0].x, -0.5f);
  // Far outside its old bounds it is still seen.
  for (Vector3& corner : square->OwnMesh()->Change().Positions) corner.x -= 9;
  // The corners are now centred at 2 - 9 = -7, so the square appears at 10 - 7 * 2 = -4.
  square->Owner()->SetPosition({10, 0, 0});
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {-4, 0, 0}), Colours::Red));
}

// A new mesh often stands where the last one stood in memory.
TEST_F(Drawing, ARendererKnowsItsNextMeshFromItsLast) {
  MeshRenderer* square = AddSquare({0, 0, 0}, Colours::Red);
  const auto at = [](float x) {
    MeshData data;
    data.Add(Mesh::UnitQuad()->Data(), MatrixOf({x, 0, 0}, Quaternion(1, 0, 0, 0), Vector3(1)));
    return std::make_shared<Mesh>(std::move(data));
  };
  for (int i = 0; i < 8; ++i) {
    // Frees the old mesh before the next is made, so that both may get the same address. A
    // renderer that recognised meshes by address would go on using the distant one and leave the
    // picture empty.
    square->Shape = nullptr;
    square->Shape = at(1000);
    DrawFrame();
    square->Shape = nullptr;
    square->Shape = at(0);
    ASSERT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), Colours::Red));
  }
  for (int i = 0; i < 8; ++i) {
    square->OwnMesh();
    square->Shape = nullptr;
    const Asset<Mesh> shared = at(0);
    square->Shape = shared;
    ASSERT_NE(square->OwnMesh(), shared.Get());
  }
}

TEST(Collider, RaysHitTheNearSide) {
  auto* object = new SceneObject("Wall");
  object->SetPosition({0, 0, 10});
  object->SetLocalScale({4, 2, 2});
  object->SetLocalEuler({0, 180, 0});
  auto* collider = object->Add<Collider>();
  collider->Surface = Mesh::UnitCube();
  for (const ColliderShape shape : {ColliderShape::Box, ColliderShape::Mesh, ColliderShape::Sphere}) {
    collider->Shape = shape;
    // The direction has length 2, but distances are in world units: 9, not 4.5. A round surface of
    // radius 1 is met at 10 - sqrt(0.99), about 9.005, hence the tolerance.
    const std::optional<RayHit> hit = collider->Hit({{0.1f, 0, 0}, {0, 0, 2}});
    ASSERT_TRUE(hit) << EnumName(shape);
    EXPECT_NEAR(hit->Distance, 9, 0.01f);
    EXPECT_LT(glm::distance(hit->Point, Vector3(0.1f, 0, 9)), 0.01f);
    EXPECT_LT(hit->Normal.z, -0.99f);
    EXPECT_FALSE(collider->Hit({{0, 0, 0}, {0, 0, 1}}, 8.5f)) << "out of reach";
    EXPECT_FALSE(collider->Hit({{0, 0, 0}, {0, 0, -1}})) << "behind";
    EXPECT_FALSE(collider->Hit({{0, 1.2f, 0}, {0, 0, 1}})) << "above";
    if (shape != ColliderShape::Mesh) EXPECT_FALSE(collider->Hit({{0, 0, 10}, {0, 0, 1}})) << "inside";
  }
}

TEST(Particles, PlayPauseStopAndEmit) {
  auto* particles = (new SceneObject("Smoke"))->Add<ParticleSystem>();
  particles->Rate = 10;
  particles->Lifetime = {1, 1};
  // Ten a second for 0.55 seconds makes 5, and the half that is left over counts towards the next
  // one: 0.06 seconds more bring the sum to 6.1.
  particles->Advance(0.55f);
  EXPECT_EQ(particles->Count(), 5);
  particles->Pause();
  particles->Advance(5);
  EXPECT_FALSE(particles->IsPlaying());
  EXPECT_EQ(particles->Count(), 5);
  particles->Play();
  particles->Advance(0.06f);
  EXPECT_EQ(particles->Count(), 6);
  particles->Stop();
  particles->Emit(3);
  particles->Advance(0.95f);
  // The first five have passed their lifetime of 1 second. The sixth and the three emitted by hand
  // are still just below it.
  EXPECT_EQ(particles->Count(), 4);
  particles->Advance(1);
  EXPECT_EQ(particles->Count(), 0);

  // One round, with a burst at its start, plays until the last one is gone.
  particles->Loop = false;
  particles->Duration = 0.5f;
  particles->Rate = 0;
  particles->Bursts = {{0, 20}};
  particles->Play();
  particles->Advance(0.4f);
  EXPECT_EQ(particles->Count(), 20);
  // The time is now 0.8, past the round of 0.5, and the count stays at 20 because without Loop the
  // burst doesn't come again.
  particles->Advance(0.4f);
  EXPECT_EQ(particles->Count(), 20);
  EXPECT_TRUE(particles->IsPlaying());
  particles->Advance(0.7f);
  particles->Advance(0.1f);
  EXPECT_FALSE(particles->IsPlaying());

  // An object that shrinks to nothing still has a place.
  particles->Emit(1);
  particles->Owner()->SetLocalPosition(7, 0, 0);
  particles->Owner()->SetLocalScale(0);
  EXPECT_EQ(particles->WorldBounds().Centre(), Vector3(7, 0, 0));
  particles->Owner()->SetLocalScale(1);

  // By themselves they play anew whenever they come, and a paused game holds them in the air.
  particles->Owner()->SetActive(false);
  particles->Owner()->SetActive(true);
  EXPECT_TRUE(particles->IsPlaying());
  Frame::Run(0.1);
  // Exactly the burst: the particle emitted above went when the object was switched off.
  EXPECT_EQ(particles->Count(), 20);
  Time::SetScale(0);
  // Two seconds of frames, twice the lifetime, would remove them all if time were running.
  for (int i = 0; i < 20; ++i) Frame::Run(0.1);
  EXPECT_EQ(particles->Count(), 20);
  particles->Owner()->SetActive(false);
  EXPECT_EQ(particles->Count(), 0);
}

TEST(Particles, ThoseBelowGoAlongAndTimeAndSpeedCanBeSet) {
  auto* blast = (new SceneObject("Blast"))->Add<ParticleSystem>();
  auto* sparks = (new SceneObject("Sparks", blast->Owner()))->Add<ParticleSystem>();
  blast->Stop();
  EXPECT_FALSE(sparks->IsPlaying());
  sparks->Loop = false;
  sparks->Bursts = {{4, 100}};
  blast->Play();
  blast->SetPlaybackSpeed(2);
  Frame::Run(0.25);
  // A quarter of a second at double speed is 0.5 seconds, worth 5 particles at ten a second. Play
  // and the speed were set on the parent only.
  EXPECT_EQ(sparks->Count(), 5);
  sparks->SetTimeInRound(3.75f);
  Frame::Run(0.25);
  // The round goes from 3.75 to 4.25 and passes the burst at 4: 5 from before, 5 new ones and 100
  // from the burst.
  EXPECT_EQ(sparks->Count(), 110);
}
