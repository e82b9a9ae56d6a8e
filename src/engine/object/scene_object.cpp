/*
 * Keeps the tree of scene objects: who is below whom, which are active, where they stand and which
 * components they carry. A change of place marks the matrices below it as invalid, and WorldMatrix
 * makes them again when somebody asks. SetParent, SetActive and Copy lead to UpdateActive, which
 * sets the flags of a whole branch before it tells a component, so hooks meet a finished tree.
 * Copy goes in passes: build the tree, turn its references, forget the links from original to
 * copy, then activate. Objects whose mAlive is false are models: they are never activated and
 * serve as the source of copies.
 */
#include "engine/object/scene_object.h"

#include "engine/object/component.h"
#include "engine/object/smooth_motion.h"
#include "engine/object/world.h"

// ---- Layers

namespace {

std::vector<std::string>& LayerNames() {
  static std::vector<std::string> names = {"Default"};
  return names;
}

}  // namespace

// The position in the list is the layer's number, and names are never removed, so a number stays
// good while the program runs. "Default" is 0, the first new name gets 1, and the last that fits
// gets 31.
int Layers::Named(std::string_view name) {
  std::vector<std::string>& names = LayerNames();
  for (size_t i = 0; i < names.size(); ++i)
    if (names[i] == name) return static_cast<int>(i);
  if (names.size() == 32)
    throw std::runtime_error("there are 32 layers already; no room for " + std::string(name));
  names.emplace_back(name);
  return static_cast<int>(names.size()) - 1;
}

// ---- Names and the tree

SceneObject::SceneObject(std::string name, SceneObject* parent) : mName(std::move(name)) {
  if (parent && parent->IsDestroyed())
    throw std::logic_error(parent->Path() + " was destroyed: nothing can be added");
  // Runs while mAlive still has its default of true, so an object without a parent enters the list
  // of roots. Below a model it becomes part of the model afterwards and can't be active.
  Link(parent);
  mActiveInTree = !parent || parent->mActiveInTree;
  if (parent) mAlive = parent->mAlive;
  if (!mAlive) mActiveInTree = false;
}

// mAlive is false before Link runs, so a model without a parent enters no list.
SceneObject::SceneObject(Unborn, std::string name, SceneObject* parent)
    : mName(std::move(name)), mAlive(false) {
  Link(parent);
}

SceneObject::~SceneObject() {
  if (IsDestroyed()) return;
  // A model that was never alive goes with all its parts.
  for (Component* component : mComponents) delete component;
  for (SceneObject* child : mChildren) {
    child->mParent = nullptr;
    delete child;
  }
}

// A negative index, or one past the end, appends; with three siblings, index 1 makes the object
// the second of four. An object that is in a list already must go through Unlink first, or it
// would stand in two.
void SceneObject::Link(SceneObject* parent, int index) {
  mParent = parent;
  if (!parent && !mAlive) return;
  std::vector<SceneObject*>& siblings = World::Siblings(parent);
  const auto place =
      index < 0 || index > static_cast<int>(siblings.size()) ? siblings.end() : siblings.begin() + index;
  siblings.insert(place, this);
}

// Searches the list of the present parent, so it has to run before mParent changes.
void SceneObject::Unlink() {
  std::erase(World::Siblings(mParent), this);
}

int SceneObject::Index() const {
  const std::vector<SceneObject*>& siblings = World::Siblings(mParent);
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

std::string SceneObject::Path() const {
  std::string path = "/" + mName;
  for (const SceneObject* above = mParent; above; above = above->mParent) path = "/" + above->mName + path;
  return path;
}

void SceneObject::SetLayerOfAll(int layer) {
  mLayer = layer;
  for (SceneObject* child : mChildren) child->SetLayerOfAll(layer);
}

// The walk starts at the object itself. SetParent relies on that to refuse the object as its own
// parent as well as anything under it.
bool SceneObject::IsBelow(const SceneObject* other) const {
  for (const SceneObject* above = this; above; above = above->mParent)
    if (above == other) return true;
  return false;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace) {
  if (parent == mParent) return;
  if (IsDestroyed() || (parent && parent->IsDestroyed()))
    throw std::logic_error(Path() + " can't be moved: it was destroyed, or its new parent");
  if (parent && parent->IsBelow(this)) throw std::logic_error(Path() + " can't be put below itself");
  // Read before the object changes lists, because the world place is worked out through the old
  // parent.
  const Vector3 position = Position(), scale = Scale();
  const Quaternion rotation = Rotation();
  Unlink();
  Link(parent);
  PlaceChanged();
  if (keepWorldPlace) {
    const Vector3 above = parent ? parent->Scale() : Vector3(1);
    // A world scale of 2 below a parent of scale 4 becomes 0.5. Where the parent's scale is 0, no
    // value could bring the size back, so the world scale is taken over undivided.
    const auto divide = [](float a, float b) { return b == 0.0f ? a : a / b; };
    // Can be written without another PlaceChanged: the matrix was made invalid above, and only the
    // parent's has been asked for since.
    mScale = {divide(scale.x, above.x), divide(scale.y, above.y), divide(scale.z, above.z)};
    SetPosition(position);
    SetRotation(rotation);
  }
  if (mSmoothIndex >= 0) SmoothMotion::Jump(this);
  // Comes last, because hooks may run here and must find the new parent and the final place.
  UpdateActive();
}

ChildList::ChildList(const SceneObject* parent)
    : mParent(parent), mChildren(parent->mChildren.begin(), parent->mChildren.end()) {}

// The reference to a destroyed child reads null, and a child that was moved has another parent.
// One that was moved away and is back by its turn still counts.
bool ChildList::IsStillThere(size_t index) const {
  return mChildren[index] && mChildren[index]->Parent() == mParent;
}

Ref<SceneObject> SceneObject::Child(std::string_view path) const {
  return World::Named(World::FindAt(mChildren, path, true), path);
}

Ref<SceneObject> SceneObject::FindBelow(std::string_view name) const {
  return World::Named(FindIf(mChildren, true, [&](SceneObject* object) { return object->mName == name; }),
                      name);
}

void SceneObject::SetActive(bool active) {
  if (mActive == active) return;
  mActive = active;
  // A model only keeps the flag. CopyTree hands it on, and UpdateActive on the copy acts on it.
  if (mAlive) UpdateActive();
}

// Sets the flags of the whole tree first, then tells the components, parents before children.
void SceneObject::UpdateActive() {
  const bool active = mAlive && !mEnding && mActive && (!mParent || mParent->mActiveInTree);
  if (active == mActiveInTree) return;
  std::vector<SceneObject*> changed;
  const auto update = [&](auto& self, SceneObject* object) -> void {
    const bool now = object->mActive && (object == this ? active : object->mParent->mActiveInTree);
    // Where nothing changes the walk can stop, since everything below was in step with this object
    // already. When a parent is switched on, a child whose own flag is off stays inactive with its
    // whole branch.
    if (now == object->mActiveInTree) return;
    object->mActiveInTree = now;
    changed.push_back(object);
    for (SceneObject* child : object->mChildren) self(self, child);
  };
  update(update, this);
  for (SceneObject* object : changed) {
    // A copy, since hooks may add or remove components during the walk. One that is added
    // meanwhile is activated by Add.
    const std::vector<Component*> components = object->mComponents;
    for (Component* component : components) {
      if (component->IsDestroyed() || object->mActiveInTree != active)
        continue;  // a hook turned it round again
      if (active) {
        World::Activate(component);
      } else {
        World::Deactivate(component);
        // After Deactivate, so that a routine started in the course of it is stopped too.
        RoutineRun::StopAll(component);
      }
    }
  }
}

void SceneObject::KeepAcrossScenes() {
  SetParent(nullptr);
  mKept = true;
}

// ---- Components

Component* SceneObject::Attach(const ClassInfo& type) {
  if (!type.Create) throw std::logic_error(type.Name + " is abstract");
  // One count for all objects: mOrder tells which of two components was attached first, even on
  // different objects.
  static uint64_t sCount = 0;
  Component* component = type.Create();
  component->mClass = &type;
  component->mOwner = this;
  component->mOrder = ++sCount;
  // Without a start hook it counts as started from the beginning.
  component->mStarted = !type.Has(Hook::Start);
  mComponents.push_back(component);
  return component;
}

Component* SceneObject::Add(const ClassInfo& type) {
  if (IsDestroyed()) throw std::logic_error(mName + " was destroyed: nothing can be added");
  Component* component = Attach(type);
  // In a model the component is only attached; its copies are activated along with the tree they
  // belong to.
  if (mAlive) World::Activate(component);
  return component;
}

Component* SceneObject::Add(std::string_view className) {
  const ClassInfo* type = ClassInfo::Find(className);
  if (!type) throw std::runtime_error("there is no component class " + std::string(className));
  return Add(*type);
}

Ref<Component> SceneObject::Get(std::string_view className, int index) const {
  const ClassInfo* type = ClassInfo::Find(className);
  // The index drops only at a match. With index 1 the first match lowers it to 0 and the second is
  // returned. An unknown class matches nothing and ends in Missing.
  for (Component* component : mComponents)
    if (type && type->IsInstance(component) && index-- == 0) return component;
  return Ref<Component>::Missing(className);
}

bool SceneObject::Send(std::string_view method, const Argument& argument) {
  bool heard = false;
  // The called methods may change the list, so a copy is walked. Every component in it that isn't
  // destroyed by its turn gets the call, also after one has answered.
  const std::vector<Component*> components = mComponents;
  for (Component* component : components)
    if (!component->IsDestroyed()) heard |= component->Call(method, argument);
  return heard;
}

// ---- Place

void SceneObject::PlaceChanged() {
  // Rises even when the matrix is invalid already, so that whoever compares versions doesn't miss
  // a second move.
  ++mPlaceVersion;
  // Whoever has no valid matrix has told those below already; their versions went up then.
  if (!mMatrixValid) return;
  mMatrixValid = false;
  for (SceneObject* child : mChildren) child->PlaceChanged();
}

const Matrix4& SceneObject::WorldMatrix() const {
  if (!mMatrixValid) {
    const Matrix4 local = MatrixOf(mPosition, mRotation, mScale);
    // Makes the parent's matrix valid first. A valid matrix therefore means valid ones all the way
    // up, and PlaceChanged may stop at an invalid one.
    mWorldMatrix = mParent ? mParent->WorldMatrix() * local : local;
    mMatrixValid = true;
  }
  return mWorldMatrix;
}

void SceneObject::SetLocalPosition(Vector3 position) {
  // Told before the comparison, so it also hears of a position equal to the present one.
  if (mSmoothIndex >= 0) SmoothMotion::PositionSet(this, position);
  if (position == mPosition) return;
  mPosition = position;
  PlaceChanged();
}

void SceneObject::SetLocalRotation(const Quaternion& rotation) {
  if (mSmoothIndex >= 0) SmoothMotion::RotationSet(this, rotation);
  if (rotation == mRotation) return;
  mRotation = rotation;
  PlaceChanged();
}

void SceneObject::SetLocalScale(Vector3 scale) {
  if (scale == mScale) return;
  mScale = scale;
  PlaceChanged();
}

Vector3 SceneObject::LocalEuler() const {
  return ToEuler(mRotation);
}
void SceneObject::SetLocalEuler(Vector3 degrees) {
  SetLocalRotation(FromEuler(degrees));
}

// Multiplies the turns alone, up to the root, so scales above don't get into the result.
Quaternion SceneObject::Rotation() const {
  return mParent ? mParent->Rotation() * mRotation : mRotation;
}
Vector3 SceneObject::Euler() const {
  return ToEuler(Rotation());
}

Vector3 SceneObject::Scale() const {
  const Matrix4& m = WorldMatrix();
  // A mirrored object keeps the signs of its own scale.
  const auto along = [&](int axis) {
    // A length has no sign, so the negative scales up the tree are counted. Without turns, -2
    // below a parent of 3 gives length 6 and one flip, so -6; below a parent of -3 the two flips
    // cancel and it is 6.
    float sign = 1;
    for (const SceneObject* object = this; object; object = object->mParent)
      if (object->mScale[axis] < 0) sign = -sign;
    return glm::length(Vector3(m[axis])) * sign;
  };
  return {along(0), along(1), along(2)};
}

void SceneObject::SetPosition(Vector3 position) {
  SetLocalPosition(mParent ? mParent->ToLocal(position) : position);
}

// Undoes the parent's part of Rotation(): with the parent at 30 degrees about an axis, a wanted 90
// about the same axis leaves 60 for the object.
void SceneObject::SetRotation(const Quaternion& rotation) {
  SetLocalRotation(mParent ? glm::inverse(mParent->Rotation()) * rotation : rotation);
}

void SceneObject::LookAt(Vector3 point, Vector3 up) {
  SetRotation(LookRotation(point - Position(), up));
}

Vector3 SceneObject::ToLocal(Vector3 worldPoint) const {
  const Matrix4& place = WorldMatrix();
  // A determinant of zero means that the matrix has no inverse.
  if (glm::determinant(glm::mat3(place)) != 0.0f)
    return Vector3(glm::inverse(place) * Vector4(worldPoint, 1));
  // Something here is scaled to nothing: along that axis every point is in the middle.
  const Vector3 above = mParent ? mParent->ToLocal(worldPoint) : worldPoint;
  // Takes off the object's own position, turn and scale one after the other. Unturned, at 5 with
  // scale 2, a point at 11 under the parent becomes (11 - 5) / 2 = 3.
  Vector3 point = glm::inverse(mRotation) * (above - mPosition);
  for (int axis = 0; axis < 3; ++axis) point[axis] = mScale[axis] == 0.0f ? 0 : point[axis] / mScale[axis];
  return point;
}

void SceneObject::SetSmooth(bool smooth) {
  if (smooth == (mSmoothIndex >= 0) || IsDestroyed()) return;
  if (smooth)
    SmoothMotion::Add(this);
  else
    SmoothMotion::Remove(this);
}

// ---- Copies

SceneObject* SceneObject::Copy(SceneObject* parent) const {
  if (parent && parent->IsDestroyed())
    throw std::logic_error(parent->Path() + " was destroyed: nothing can be added");
  // Without a parent the copy is alive even when its source is a model; below a model it becomes
  // part of that model.
  SceneObject* copy = CopyTree(parent, !parent || parent->mAlive);
  // The ending is added once: "Tree" gives "Tree(Clone)", and a copy of that has the same name.
  copy->mName = mName.ends_with("(Clone)") ? mName : mName + "(Clone)";
  copy->TurnReferences();
  // Must happen before hooks run: one of them may copy something else, and a link left here would
  // turn its references to the wrong object.
  ForgetCopies();
  if (!mAlive && parent) copy->TakeLayer(parent->mLayer);
  // CopyTree leaves every part inactive, so this finds the whole change at once and activates the
  // components with all parts and references in place.
  copy->UpdateActive();
  return copy;
}

// A template without a layer has that of the object below which it is built, as in a file.
void SceneObject::TakeLayer(int layer) {
  // Each level passes on its own result. Under layer 3 an object with 0 takes 3, while a child
  // with 5 keeps it and gives 5 to those below that have 0.
  if (mLayer == 0) mLayer = layer;
  for (SceneObject* child : mChildren) child->TakeLayer(mLayer);
}

void SceneObject::BecomeRoots() const {
  std::vector<SceneObject*> roots;
  for (const SceneObject* child : mChildren) roots.push_back(child->CopyTree(nullptr, true));
  // Waits until all roots are copied, because an object under one root may refer to something
  // under another.
  for (SceneObject* root : roots) root->TurnReferences();
  ForgetCopies();
  for (SceneObject* root : roots) root->UpdateActive();
}

// Everything but the references, which may point ahead.
SceneObject* SceneObject::CopyTree(SceneObject* parent, bool alive) const {
  // Without a parent and not yet alive, it enters no list until the Link at the end.
  auto* copy = new SceneObject(Unborn{}, mName, nullptr);
  copy->mAlive = alive;
  copy->mTag = mTag;
  copy->mLayer = mLayer;
  copy->mActive = mActive;
  copy->mPosition = mPosition;
  copy->mRotation = mRotation;
  copy->mScale = mScale;
  // The link from original to copy, by which TurnReferences finds the new target.
  const_cast<SceneObject*>(this)->mCopy = copy;
  copy->mComponents.reserve(mComponents.size());
  for (Component* component : mComponents) {
    Component* twin = copy->Attach(*component->mClass);
    twin->mEnabled = component->mEnabled;
    // References are copied as they are and point at the originals until TurnReferences runs.
    for (const FieldInfo& field : component->mClass->Fields().Fields())
      field.Type->Assign(field.In(twin), field.In(component));
    component->mCopy = twin;
  }
  copy->mChildren.reserve(mChildren.size());
  for (const SceneObject* child : mChildren) child->CopyTree(copy, alive);
  // Linked earlier, a copy placed below its own source would turn up among the children walked
  // above and be copied again.
  copy->Link(parent);  // last: it may go below the object that is being copied
  return copy;
}

namespace {

// Goes down through lists and records, so a reference in a record in a list is found as well.
template <class F>
void ForEachReference(const FieldType& type, void* data, F call) {
  switch (type.Kind) {
    case FieldKind::Reference:
      call(*static_cast<RefBase*>(data));
      break;
    case FieldKind::List:
      for (size_t i = 0; i < type.Size(data); ++i) ForEachReference(type.Item(), type.At(data, i), call);
      break;
    case FieldKind::Record:
      for (const FieldInfo& field : type.Record().Fields())
        ForEachReference(*field.Type, field.In(data), call);
      break;
    default:
      break;
  }
}

}  // namespace

void SceneObject::TurnReferences() {
  for (Component* component : mComponents)
    for (const FieldInfo* field : component->mClass->ReferenceFields())
      ForEachReference(*field->Type, field->In(component), [](RefBase& reference) {
        // Runs on the copy, whose references still name originals. A target without a link lies
        // outside the copied tree and is kept.
        const Object* target = reference.Target();
        if (target && target->mCopy) reference.SetTarget(target->mCopy);
      });
  for (SceneObject* child : mChildren) child->TurnReferences();
}

// Runs on the source, where the links are, and not on the copy.
void SceneObject::ForgetCopies() const {
  const_cast<SceneObject*>(this)->mCopy = nullptr;
  for (Component* component : mComponents) component->mCopy = nullptr;
  for (const SceneObject* child : mChildren) child->ForgetCopies();
}
