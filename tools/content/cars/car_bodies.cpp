// The look of cars. What a car's file says under "Body" becomes its meshes, the pictures of its paint and the
// template "Cars/<key>". Everything that all cars have in common stands in the template "Cars/Common/Car".
#include "content/cars/car_colours.h"
#include "content/cars/car_model.h"
#include "content/cars/car_paint.h"
#include "content/cars/car_pin.h"
#include "content/cars/car_shape_reading.h"
#include "content/mesh_making.h"
#include "content/template_node.h"

namespace {

using Node = TemplateNode;
// The factor is for x: a place multiplied by it lies on that side of the car.
constexpr std::pair<const char*, float> kSides[] = {{"Right", 1.0f}, {"Left", -1.0f}};

// All of the car in one small mesh, for its image in a floor or a wet road. Texture coordinates below 0 stand for
// what is no paint: -1 dark, -2 headlamps, -3 tail lamps, and -4 wheels, whose y is how bright they are.
MeshData MakeImage(const CarModel& car) {
  // The body keeps its own texture coordinates; what is appended gets the marks instead.
  MeshData all = car.Body;
  const auto add = [&](MeshData part, const std::function<Vector2(size_t)>& uv) {
    for (size_t i = 0; i < part.Uv.size(); ++i) part.Uv[i] = uv(i);
    part.Colours.clear();
    all.Add(part);
  };
  const auto dark = [](size_t) { return Vector2(-1, 0); };
  add(car.Glass, dark);
  add(car.Details, dark);
  add(car.Lamps, [&](size_t i) {
    // An alpha below 0.2 means no lamp; the others are told apart by the sign of z, as the front
    // lies at positive z.
    return Vector2(car.Lamps.Colours[i].A < 0.2f ? -1 : car.Lamps.Positions[i].z > 0 ? -2 : -3, 0);
  });
  for (const CarModel::Wheel* wheel : {&car.Front, &car.Rear})
    for (const auto& [side, x] : kSides) {
      const auto placed = [&](const MeshData& part) {
        return Placed(part, wheel->Place * Vector3(x, 1, 1), {}, {x, 1, 1});
      };
      add(placed(wheel->Tyre), [](size_t) { return Vector2(-4, 0.1f); });
      // Between the spokes it is dark, and they lie closest at the hub.
      add(placed(wheel->Dish), [&](size_t i) {
        // Read from the model's dish, not from the placed one, as only there the hub's middle has
        // y and z of exactly 0. This relies on Placed keeping the order of the corners. A G of 0.5
        // gives 0.15 at the hub and 0.35 further out.
        const Vector3& at = wheel->Dish.Positions[i];
        return Vector2(-4, wheel->Dish.Colours[i].G * (at.y == 0 && at.z == 0 ? 0.3f : 0.7f));
      });
    }
  return all;
}

// What liveries are projected on.
MeshData MakeCanvas(const CarSkin& skin) {
  MeshData right = skin.Hemmed(CarDetail::Coarse);
  right.Normals.clear();
  right.Uv2.clear();
  // Must be made before anything is added to right, or the copy would hold both halves. Its
  // picture is flipped upwards: 0.2 becomes 0.8.
  MeshData left = Placed(right, Vector3(0), {}, {-1, 1, 1});
  for (Vector2& uv : left.Uv) uv.y = 1 - uv.y;
  right.Add(left);
  return right;
}

// Makes everything for one car. The constructor reads the shape and the paints and builds the fine
// and the coarse model; Write then hangs nodes into a tree. The helpers write a mesh, picture or
// material at once and return the name under which it is defined, so a node can refer to it
// directly.
class CarWriter {
 public:
  explicit CarWriter(Item& item)
      : mItem(item),
        mName("Cars/" + item.Name()),
        mShape(ReadCarShape(item)),
        mPaints(ReadPaints(item, mShape)),
        mSkin(mShape),
        mFine(MakeCar(mSkin, CarDetail::Fine)),
        mCoarse(MakeCar(mSkin, CarDetail::Coarse)) {}

  // The template is written last, when the tree is complete. The outline model serves the image in
  // the road alone, so it is made on the spot and not kept.
  void Write() {
    Node root;
    root.Set("from", "Cars/Common/Car");
    root.With("CarVisualsData",
              {{"CarColors", mPaints}, {"RustTexture", Picture("Rust", MakeRustPicture(mSkin))}});
    root.Add(BodyNode());
    AddWheels(root, "Front", mFine.Front, mCoarse.Front);
    AddWheels(root, "Rear", mFine.Rear, mCoarse.Rear);
    root.Add(Drawn("Canvas", Mesh("Canvas", MakeCanvas(mSkin))));
    root.Add(Drawn("ImageInRoad", Mesh("Image", MakeImage(MakeCar(mSkin, CarDetail::Outline)))));
    AddGround(root);
    File("texture", "textures/", "Career/HighResPins/Cars/pin_" + mItem.Name(), ".pixels",
         MakeCarPin(mCoarse).Pack());
    File("template", "templates/", mName, ".json", root.Json().ToString());
  }

 private:
  // The name that is defined and returned has neither folder nor ending. For a car named
  // "roadster", Mesh("Body", ...) writes meshes/Cars/roadster/Body.mesh and returns
  // "Cars/roadster/Body".
  std::string File(const char* sort, const char* folder, const std::string& name, const char* ending,
                   std::string_view bytes) {
    mItem.Write(folder + name + ending, bytes);
    mItem.Define(sort, name);
    return name;
  }
  std::string Mesh(const std::string& part, const MeshData& mesh) {
    return File("mesh", "meshes/", mName + "/" + part, ".mesh", mesh.ToBytes());
  }
  std::string Picture(const std::string& part, const Image& image) {
    return File("texture", "textures/", mName + "/" + part, ".pixels", image.Pack());
  }
  static Node Drawn(const std::string& name, const std::string& mesh) {
    return Node(name).With("MeshRenderer", {{"Shape", mesh}});
  }

  Node BodyNode() {
    // The JSON is put together by hand and the picture's name goes in unescaped, so a car's name
    // must hold no quotes or backslashes. Picture writes the texture before the material that
    // names it.
    const std::string paint = File("material", "materials/", mName + "/Paint", ".json",
                                   R"({"shader":"Vexa/CarBody","values":{"_MainTex":")" +
                                       Picture("Paint", MakePaintMask(mSkin)) + R"("}})");
    Node body("Body");
    body.Add(
        Node("BodyShell")
            .With("MeshRenderer", {{"Shape", Mesh("Body", mFine.Body)}, {"Materials", Node::List(paint)}})
            .With("CoarseMesh", {{"Shape", Mesh("CoarseBody", mCoarse.Body)}}));
    for (const auto& [part, mesh] :
         {std::pair("Details", &CarModel::Details), std::pair("Glass", &CarModel::Glass),
          std::pair("Lamps", &CarModel::Lamps), std::pair("Interior", &CarModel::Interior)})
      body.Add(Drawn(part, Mesh(part, mFine.*mesh))
                   .With("CoarseMesh", {{"Shape", Mesh(std::string("Coarse") + part, mCoarse.*mesh)}}));
    for (const auto& [name, spot] :
         {std::pair("NumberPlate", mFine.Plate), std::pair("ForSaleSign", mFine.ForSale)})
      body.Add(Node(name).At(spot.Place).Turned(ToEuler(LookRotation(-spot.Normal))));
    for (const auto& [side, x] : kSides) {
      body.Add(Node(std::string("HeadlightFlare") + side).At(mFine.HeadLamp * Vector3(x, 1, 1)));
      body.Add(Node(std::string("TailLightFlare") + side).At(mFine.TailLamp * Vector3(x, 1, 1)));
      if (mShape.Exhausts > 0)
        body.Add(Node(std::string("Exhaust") + side).At(mFine.Exhaust * Vector3(x, 1, 1)));
    }
    return body;
  }

  // Each mesh is written once for an end of the car and used on both sides; only the place is
  // mirrored. The spokes are a child of the wheel's node and go where it goes, while the calliper
  // hangs on the root beside it and has no coarse mesh.
  void AddWheels(Node& root, const std::string& end, const CarModel::Wheel& fine,
                 const CarModel::Wheel& coarse) {
    const std::string tyre = Mesh(end + "Wheel", fine.Tyre),
                      coarseTyre = Mesh("Coarse" + end + "Wheel", coarse.Tyre);
    const std::string calliper = Mesh(end + "Calliper", fine.Calliper);
    const auto rim = [](const CarModel::Wheel& wheel) {
      MeshData both = wheel.Rim;
      both.Add(wheel.Dish);
      return both;
    };
    const Node spokes = Drawn("Spokes", Mesh(end + "Spokes", rim(fine)))
                            .With("CoarseMesh", {{"Shape", Mesh("Coarse" + end + "Spokes", rim(coarse))}});
    for (const auto& [side, x] : kSides) {
      const Vector3 place = fine.Place * Vector3(x, 1, 1);
      root.Add(Drawn("3DWheel" + end + side, tyre)
                   .With("CoarseMesh", {{"Shape", coarseTyre}})
                   .At(place)
                   .Add(spokes));
      root.Add(Drawn("Brake" + end + side, calliper).At(place));
    }
  }

  // What depends on the car's size alone: shadow, collider, and the lamps' glow.
  void AddGround(Node& root) const {
    // Only body and glass count, so mounted details such as mirrors do not widen the collider.
    Bounds bounds = mFine.Body.GetBounds();
    bounds.Include(mFine.Glass.GetBounds());
    const Vector3 middle = bounds.Centre(), shadow(mShape.Width + 1.1f, 1, mShape.Length + 1.1f);
    // From metres to a share of the shadow's half length, with 0 in its middle: for a car 4.5 long
    // the shadow is 5.6, and a z 1.4 ahead of the middle gives 0.5. The tint carries these places
    // of the wheels, not a colour.
    const auto along = [&](float z) { return (z - middle.z) / (shadow.z / 2); };
    const JsonList tyres =
        Node::List(along(mShape.Axle()), along(-mShape.Axle()), mFine.Rear.Place.x / (shadow.x / 2), 1.0f);
    root.Add(
        Node("CarShadow").At({0, 0.004f, middle.z}).Scaled(shadow).With("MeshRenderer", {{"Tint", tyres}}));
    root.Add(Node("Collider")
                 .With("Collider", {{"Centre", Node::List(middle)}, {"Size", Node::List(bounds.Size())}}));
    Node glows("CarLightSetup");
    for (const auto& [side, x] : kSides) {
      glows.Add(Node(std::string("HeadGlow") + side).At({mFine.HeadLamp.x * x, 0.01f, bounds.Max.z}));
      glows.Add(Node(std::string("TailGlow") + side).At({mFine.TailLamp.x * x, 0.01f, bounds.Min.z}));
    }
    root.Add(glows);
  }

  // Members are initialised in the order in which they stand here, whatever the constructor's list
  // says. The paints need the shape, the skin needs the shape and both models need the skin, so do
  // not rearrange them.
  Item& mItem;
  const std::string mName;
  const CarShape mShape;
  const JsonList mPaints;
  const CarSkin mSkin;
  const CarModel mFine, mCoarse;
};

class CarBodies : public Kind {
 public:
  std::string Name() const override { return "car bodies"; }
  Strings Sources() const override { return {"cars/*.json"}; }
  Strings Code() const override { return {"tools/content/cars/car_bodies.cpp"}; }
  void Make(Item& item) override { CarWriter(item).Write(); }
};
// Not used by name here: it is there for what its constructor does.
const AddKind<CarBodies> kCarBodies;

}  // namespace
