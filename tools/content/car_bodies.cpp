// The look of cars. What a car's file says under "Body" becomes its meshes, the picture of its paint and the
// template "Cars/<key>". Numbers that it leaves out come from a style of car_styles.json, fitted to the size
// in its record:
//
//   "Body": { "Style": "Muscle", "NoseHeight": 0.8, "Grille": { "Width": 1.2 } }
//
// A car that starts from another one has that one's body, and says only what differs.
#include "content/car_colours.h"
#include "content/car_model.h"
#include "content/kind.h"

namespace {

constexpr const char* kStyles = "car_styles.json";

// A style is drawn for one size. For another, heights follow the height and places across follow the width.
void Fit(CarShape& shape, float width, float height) {
  // Both factors come from the old size, so they have to be taken before the new one overwrites
  // it. With a style 1.4 high and a car 1.26 high, higher is 0.9 and a NoseHeight of 0.8 becomes
  // 0.72.
  const float wider = width / shape.Width, higher = height / shape.Height;
  shape.Width = width;
  shape.Height = height;
  for (float* value : {&shape.NoseHeight, &shape.FenderHeight, &shape.BeltHeight, &shape.HaunchHeight,
                       &shape.TailHeight, &shape.HoodHeight, &shape.DeckHeight, &shape.PlateHeight})
    *value *= higher;
  for (CarOpening* opening : {&shape.Grille, &shape.Intake, &shape.NosePanel, &shape.TailPanel,
                              &shape.HeadLamp, &shape.TailLamp, &shape.Scoop}) {
    opening->Y *= higher;
    // The scoop's X is measured along the car, back from the front axle, and its Width along the
    // side as well, so the car's width has no say in them.
    if (opening == &shape.Scoop) continue;
    opening->X *= wider;
    opening->Width *= wider;
  }
}

// Read lays the sources of numbers over one another into one shape; WriteModel and MakeTemplate
// have to agree on the names of the parts.
class CarBodies : public Kind {
 public:
  std::string Name() const override { return "car bodies"; }
  Strings Sources() const override { return {"cars/*.json"}; }
  Strings Code() const override {
    return {"tools/content/car_*", "tools/content/shell.*", "tools/content/smooth_surface.*",
            "src/engine/draw/mesh.*"};
  }

  // The size is checked before the first file is written. The car is built twice: at three steps
  // with a paint picture, and at two steps for the Simple mesh.
  void Make(Item& item) override {
    CarShape shape;
    Read(item, item.Path(), shape);
    for (const auto& [name, metres] :
         {std::pair("Length", shape.Length), std::pair("Width", shape.Width),
          std::pair("Height", shape.Height), std::pair("Wheelbase", shape.Wheelbase),
          std::pair("WheelRadius", shape.WheelRadius)})
      if (metres <= 0) throw Mistake{item.Path(), 0, std::string("a car's ") + name + " must be above 0"};
    const std::string name = "Cars/" + item.Name();
    WriteModel(item, name, MakeCar(shape, 3, 1024), ReadPaints(item, shape));
    item.Write("meshes/" + name + "/Simple.mesh", MakeSimple(MakeCar(shape, 2)).ToBytes());
    item.Define("mesh", name + "/Simple");
  }

 private:
  // Numbers are laid down in this order, later ones winning: the car it starts from, the style,
  // the size in the record, its own "Body". The inner call for the other car runs through the same
  // steps with that car's record, and fills the same shape.
  static void Read(Item& item, const std::string& path, CarShape& shape) {
    const JsonValue json = ReadJson(item.Read(path), true);
    const JsonDict& car = ObjectOf(json);
    const JsonDictPtr body = car.GetJsonDict("Body");
    const std::string from = car.GetString("From"), style = body ? body->GetString("Style") : "";
    const auto read = [&](const JsonDict& fields, const std::string& file) {
      ReadRecord(fields, shape, [report = item.Problems(file)](const JsonProblem& problem) {
        // "Style" names a starting point and is no number of the shape, so a problem with it is
        // dropped; the rest are reported under the file that the fields came from.
        if (problem.Field != "Style") report(problem);
      });
    };
    // That one doesn't start from yet another: the car's record tells of it.
    if (!from.empty() && path == item.Path() && from != item.Name())
      Read(item, "cars/" + from + ".json", shape);
    // A car that names a style gets it even on top of another car's body. Without a name, "Coupe"
    // is used only if there is no other car to start from; otherwise it would go over that car's
    // numbers.
    if (!style.empty() || from.empty()) {
      const JsonValue styles = ReadJson(item.Read(kStyles), true);
      const JsonDictPtr found = ObjectOf(styles).GetJsonDict(style.empty() ? "Coupe" : style);
      if (!found && style.empty())
        throw Mistake{kStyles, 0, "lacks the style \"Coupe\" of cars that name none"};
      if (!found) throw JsonError("there is no style \"" + style + "\"", body->Find("Style")->Line());
      read(*found, kStyles);
    }
    // What the record leaves out falls back to the number given, here the shape's present one, so
    // Fit then multiplies by 1 and changes nothing.
    const auto size = [&](const char* section, const char* name, float otherwise) {
      const JsonDictPtr record = car.GetJsonDict(section);
      const JsonValue* value = record ? record->Find(name) : nullptr;
      return value ? static_cast<float>(value->Number()) : otherwise;
    };
    // Fit goes before the car's own "Body", whose numbers are final and aren't scaled. Numbers
    // taken from another car are: if that one is 1.4 high and this one 1.26, its NoseHeight of 0.8
    // arrives as 0.72.
    Fit(shape, size("BaseChassisData", "Width", shape.Width),
        size("BaseChassisData", "Height", shape.Height));
    shape.WheelRadius = size("BaseTyreData", "WheelRadius", shape.WheelRadius);
    if (body) read(*body, path);
  }

  // All of the car in one coarse mesh, for its image in a wet road. Texture coordinates below 0 stand for
  // what is no paint: -1 dark, -2 headlamps, -3 tail lamps.
  static MeshData MakeSimple(const CarModel& car) {
    // The body keeps its texture coordinates, for it shows the paint; the parts added below get
    // the marks below 0. Interior and rims are left out.
    MeshData all = car.Body;
    const auto add = [&](const MeshData& mesh, Vector3 at = Vector3(0)) {
      MeshData part = mesh;
      for (size_t i = 0; i < part.Uv.size(); ++i) {
        // A lamp's alpha tells how much it shines. The lights have 1 and pass; the mirror of a
        // tail lamp has 0.3 and counts as dark.
        const bool shines = !part.Colours.empty() && part.Colours[i].A > 0.5f;
        part.Uv[i] = {!shines ? -1 : part.Positions[i].z > 0 ? -2 : -3, 0};
      }
      part.Colours.clear();
      all.Add(part, MatrixOf(at, Quaternion(1, 0, 0, 0), Vector3(1)), 0);
    };
    add(car.Glass);
    add(car.Details);
    add(car.Lamps);
    for (const auto& [axle, wheel] :
         {std::pair(car.FrontAxle, &car.FrontWheel), std::pair(car.RearAxle, &car.RearWheel)}) {
      add(*wheel, axle);
      // Only the place changes sides; the tyre itself is moved and not mirrored.
      add(*wheel, axle * Vector3(-1, 1, 1));
    }
    return all;
  }

  static void WriteModel(Item& item, const std::string& name, const CarModel& model, JsonList paints) {
    // Writes and defines under one name, which MakeTemplate's nodes spell out again. A part
    // renamed here has to be renamed there too.
    const auto write = [&](const char* part, const MeshData& mesh) {
      item.Write("meshes/" + name + "/" + part + ".mesh", mesh.ToBytes());
      item.Define("mesh", name + "/" + part);
    };
    write("Body", model.Body);
    write("Details", model.Details);
    write("Glass", model.Glass);
    write("Lamps", model.Lamps);
    write("Interior", model.Interior);
    write("FrontWheel", model.FrontWheel);
    write("FrontSpokes", model.FrontRim);
    write("RearWheel", model.RearWheel);
    write("RearSpokes", model.RearRim);
    item.Write("textures/" + name + "/Paint.pixels", model.Paint.Pack());
    item.Write("textures/" + name + "/Paint.json", R"({"filter":"Mipmaps"})");
    item.Define("texture", name + "/Paint");
    item.Write("materials/" + name + "/Paint.json",
               R"({"shader":"Vexa/CarBody","values":{"_MainTex":")" + name + R"(/Paint"}})");
    item.Define("material", name + "/Paint");
    JsonDict root = MakeTemplate(name, model), data, component;
    data.Set("CarColors", std::move(paints));
    component.Set("CarVisualsData", std::move(data));
    JsonList components;
    components.Add(std::move(component));
    root.Set("components", std::move(components));
    item.Write("templates/" + name + ".json", root.ToString());
    item.Define("template", name);
  }

  // Everything that all cars have in common stands in the template "Cars/Common/Car".
  static JsonDict MakeTemplate(const std::string& name, const CarModel& model) {
    const auto list = [](std::initializer_list<JsonValue> values) {
      JsonList list;
      for (const JsonValue& value : values) list.Add(value);
      return list;
    };
    const auto place = [&](JsonDict& object, Vector3 at) {
      object.Set("position", list({at.x, at.y, at.z}));
    };
    // Puts the car's name before mesh and material: node("BodyShell", "Body", "Paint") shows the
    // mesh Cars/Falcon/Body with the material Cars/Falcon/Paint. Without a material, "Materials"
    // stays out altogether.
    const auto node = [&](const char* of, const std::string& mesh, const char* material = nullptr) {
      JsonDict renderer, component, object;
      renderer.Set("Shape", name + "/" + mesh);
      if (material) renderer.Set("Materials", list({JsonValue(name + "/" + material)}));
      component.Set("MeshRenderer", std::move(renderer));
      object.Set("name", of);
      object.Set("components", list({std::move(component)}));
      return object;
    };

    JsonList body, all;
    body.Add(node("BodyShell", "Body", "Paint"));
    for (const char* part : {"Details", "Glass", "Lamps", "Interior"}) body.Add(node(part, part));
    JsonDict plate;
    plate.Set("name", "NumberPlate");
    place(plate, model.PlatePlace);
    body.Add(std::move(plate));
    // The model knows only the lamps' places on the right; the left ones have x turned round.
    for (const auto& [lamp, at] :
         {std::pair("HeadlightFlare", model.HeadLamp), std::pair("TailLightFlare", model.TailLamp)})
      for (const auto& [side, mirror] : {std::pair("Right", 1.0f), std::pair("Left", -1.0f)}) {
        JsonDict flare;
        flare.Set("name", std::string(lamp) + side);
        place(flare, {at.x * mirror, at.y, at.z});
        body.Add(std::move(flare));
      }
    JsonDict bodyNode;
    bodyNode.Set("name", "Body");
    bodyNode.Set("children", std::move(body));
    all.Add(std::move(bodyNode));
    for (const auto& [end, axle] : {std::pair("Front", model.FrontAxle), std::pair("Rear", model.RearAxle)})
      for (const auto& [side, mirror] : {std::pair("Right", 1.0f), std::pair("Left", -1.0f)}) {
        // Gives names such as "3DWheelFrontRight". Both sides show the same mesh, and the spokes
        // hang below the wheel so that they follow it.
        JsonDict wheel = node(("3DWheel" + std::string(end) + side).c_str(), std::string(end) + "Wheel");
        place(wheel, {axle.x * mirror, axle.y, axle.z});
        wheel.Set("children", list({node("Spokes", std::string(end) + "Spokes")}));
        all.Add(std::move(wheel));
      }
    all.Add(node("ImageInRoad", "Simple"));
    AddGround(all, model, place, list);
    JsonDict root;
    root.Set("from", "Cars/Common/Car");
    root.Set("children", std::move(all));
    return root;
  }

  // What depends on the car's size alone: shadow, collider, and the lamps' glow.
  static void AddGround(JsonList& all, const CarModel& model, const auto& place, const auto& list) {
    const Bounds bounds = model.Body.GetBounds();
    const Vector3 size = bounds.Size(), middle = bounds.Centre();
    JsonDict shadow;
    shadow.Set("name", "CarShadow");
    place(shadow, {0, 0.004f, middle.z});
    // Wider and longer than the body, so that it shows around it: a body of 2 by 4.5 gets a shadow
    // of 3 by 5.58.
    shadow.Set("scale", list({size.x * 1.5f, 1.0f, size.z * 1.24f}));
    all.Add(std::move(shadow));

    JsonDict box, component, collider;
    box.Set("Centre", list({middle.x, middle.y, middle.z}));
    box.Set("Size", list({size.x, size.y, size.z}));
    component.Set("Collider", std::move(box));
    collider.Set("name", "Collider");
    collider.Set("components", list({std::move(component)}));
    all.Add(std::move(collider));

    JsonDict setup;
    setup.Set("name", "CarLightSetup");
    JsonList glows;
    // Front is towards +z, so the foremost point of the body carries the head glows and the
    // hindmost the tail glows.
    for (const auto& [name, z] : {std::pair("HeadGlow", bounds.Max.z), std::pair("TailGlow", bounds.Min.z)})
      for (const auto& [side, mirror] : {std::pair("Right", 1.0f), std::pair("Left", -1.0f)}) {
        JsonDict glow;
        glow.Set("name", std::string(name) + side);
        place(glow, {model.HeadLamp.x * mirror, 0.01f, z});
        glows.Add(std::move(glow));
      }
    setup.Set("children", std::move(glows));
    all.Add(std::move(setup));
  }
};
const AddKind<CarBodies> kCarBodies;

}  // namespace
