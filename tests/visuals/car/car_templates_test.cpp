// The car's visuals find nodes and materials by their names, so every car must have them.
#include <gtest/gtest.h>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/collider.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/content.h"
#include "engine/object/template.h"
#include "platform/car_quality_settings.h"
#include "visuals/car/car_visuals.h"

namespace {

// A missing node, renderer or material gives an empty name, so the comparison fails with a message
// instead of a null being followed.
std::string ShaderOf(const SceneObject* node) {
  const Ref renderer = node ? node->Get<MeshRenderer>() : nullptr;
  return renderer && renderer->SharedMaterial() ? renderer->SharedMaterial()->GetShader()->Name() : "";
}

// Counts what is shown at the level set last. The image in the road is left out, as it has a limit
// of its own.
size_t TrianglesOf(const SceneObject& car) {
  size_t triangles = 0;
  for (const MeshRenderer* part : car.GetAllBelow<MeshRenderer>())
    if (part->IsShown() && part->Shape && part->Owner()->Name() != "ImageInRoad")
      triangles += part->Shape->Data().TriangleCount();
  return triangles;
}

TEST(CarTemplates, EveryCarHasTheNodesThatItsVisualsLookFor) {
  const JsonValue records = ReadJson(*Content::Read("data/CarMetadata.json"));
  const JsonListPtr& list = *records.As<JsonListPtr>();
  // Keeps a short or empty list from passing because the loop had little or nothing to check.
  ASSERT_GT(list->Count(), 30);
  // Opened before the first car is built, so that errors logged while building are caught too.
  const LogCapture log;
  for (int i = 0; i < list->Count(); ++i) {
    const std::string key = list->GetJsonDict(i)->GetString("ModelTemplateString");
    SCOPED_TRACE(key);
    EXPECT_TRUE(Content::Exists("AssetBundles/High/" + ToLower(key) + ".High.1"));
    const Ref<SceneObject> car = BuildTemplate("Cars/" + key);
    // The lines below follow this pointer. An ASSERT ends the whole test, so the cars after a
    // failing one are not looked at.
    ASSERT_TRUE(car);

    const Ref<SceneObject> shell = car->Child("Body/BodyShell");
    ASSERT_TRUE(shell);
    const Ref visuals = car->Get<CarVisuals>();
    ASSERT_TRUE(visuals);
    EXPECT_EQ(visuals->BodyMeshNode(), shell);
    EXPECT_EQ(visuals->LiveryTargets().size(), 1u);
    EXPECT_EQ(visuals->HeadlightFlares().size(), 4u);
    EXPECT_TRUE(visuals->RustTexture && visuals->ManufacturerWheelTexture && visuals->NumberPlateMaterial);
    // Paints without FlipPaint come first in the list, those with it last.
    EXPECT_TRUE(std::ranges::is_sorted(visuals->CarColors, {}, &CarColorSet::FlipPaint));
    // A car's front points towards +z, so the headlights lie ahead of its origin and the tail
    // lights behind.
    EXPECT_GT(car->Child("Body/HeadlightFlareRight")->Position().z, 1.0f);
    EXPECT_LT(car->Child("Body/TailLightFlareRight")->Position().z, -1.0f);
    EXPECT_EQ(ShaderOf(shell), "Vexa/CarBody");
    EXPECT_TRUE(ToLower(shell->Get<MeshRenderer>()->Shape->Name()).ends_with("body"));
    EXPECT_EQ(ShaderOf(car->Child("Body/Glass")), "Vexa/CarGlassTransparent");
    EXPECT_EQ(ShaderOf(car->Child("Body/Lamps")), "Vexa/CarLights");
    EXPECT_EQ(ShaderOf(car->Child("Body/Interior")), "Vexa/CarInterior");
    EXPECT_EQ(ShaderOf(car->Child("CarShadow")), "Vexa/CarShadow");
    EXPECT_TRUE(car->Child("Collider")->Get<Collider>());
    EXPECT_TRUE(car->Child("Body/HeadlightFlareRight") && car->Child("Body/TailLightFlareLeft"));
    EXPECT_TRUE(car->Child("CarLightSetup/HeadlightFlaresGround"));

    for (const char* name :
         {"3DWheelFrontRight", "3DWheelFrontLeft", "3DWheelRearRight", "3DWheelRearLeft"}) {
      const Ref<SceneObject> wheel = car->Child(name);
      ASSERT_TRUE(wheel);
      EXPECT_EQ(ShaderOf(wheel), "Vexa/CarWheels");
      ASSERT_FALSE(wheel->Children().empty());
      EXPECT_EQ(ShaderOf(wheel->Children()[0]), "Vexa/CarWheelSpokes");
      // The outside faces away from the car, and wheels of the left side are turned round.
      const bool isLeft = wheel->LocalPosition().x < 0;
      EXPECT_EQ(isLeft, std::string(name).ends_with("Left"));
      EXPECT_EQ(isLeft, wheel->Right().x < 0);
      // The tyre touches the ground at y = 0, so the height of a wheel's centre is also its
      // radius.
      EXPECT_NEAR(wheel->Get<MeshRenderer>()->WorldBounds().Min.y, 0, 1e-3f);
    }
    // SetShaderLod changes what the renderers show in place, so a count belongs to the level set
    // just before it. The image in the road is therefore measured at RaceLow.
    visuals->SetShaderLod(CarShaderLod::FrontendSuper);
    EXPECT_LT(TrianglesOf(*car), 70000u);
    visuals->SetShaderLod(CarShaderLod::RaceLow);
    EXPECT_LT(TrianglesOf(*car), 16000u);
    EXPECT_LT(car->Child("ImageInRoad")->Get<MeshRenderer>()->Shape->Data().TriangleCount(), 3500u);
    // Destroyed at once, so that the cars of the whole list don't pile up in memory.
    DestroyNow(car);
  }
  // The trace with the key ended with the loop, so only the error's own text can tell which car it
  // was.
  for (const LogCapture::Line& line : log.Lines()) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;
}

}  // namespace
