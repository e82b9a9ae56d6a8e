/*
 * Collects what the renderers show, sorts it and draws it with few calls. Collect asks each
 * visible renderer to submit itself, which comes back through AddMesh and AddQuads and ends as one
 * item for each pass. Draw then sorts the items, joins quads into batches, writes their corners
 * into one buffer and draws the batches in order. Items refer to quads and objects by number and
 * batches point at items, so the lists must stay unchanged until Draw is done. The view in
 * DrawState has to be set before collecting, since culling and depths are taken from it.
 */
#include "engine/draw/draw_list.h"

#include <algorithm>
#include <bit>
#include <span>

#include "engine/draw/current_target.h"
#include "engine/draw/frustum.h"
#include "engine/draw/quad_buffer.h"
#include "engine/draw/renderer_list.h"
#include "engine/draw/same_picture.h"
#include "engine/object/time.h"

namespace {

constexpr float kFarApart = 1.0f / 8192;  // depths nearer than this count as the same

// Grows with the value, also for negative ones.
uint32_t InOrder(float value) {
  // The bits of a positive float grow with it, those of a negative one the other way. Flipping all
  // bits of the negative and setting the top bit of the others puts them in one row: -1 becomes
  // 0x407fffff, 0 becomes 0x80000000 and 1 becomes 0xbf800000.
  const uint32_t bits = std::bit_cast<uint32_t>(value);
  return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}

}  // namespace

// ---- Collecting

void DrawList::Collect(const Camera& camera, uint32_t layers, const Shader* replacement,
                       std::string_view tag) {
  mCamera = &camera;
  mReplacement = replacement;
  // A tag is kept only along with a replacement, and AddPasses relies on that when it finds one.
  mTag = replacement ? tag : std::string_view();
  mItems.clear();
  mObjects.clear();
  mQuads.clear();
  const Frustum frustum(DrawState::View().ViewProjection);
  // By number: refreshing one may switch others on and off.
  const std::vector<Renderer*>& all = AllRenderers();
  for (size_t i = 0; i < all.size(); ++i) {
    Renderer* renderer = all[i];
    if (!renderer->Shown || !(layers >> renderer->Owner()->Layer() & 1u)) continue;
    try {
      // Before the bounds are read, so that culling goes by where the object is now.
      renderer->Refresh();
      if (!frustum.Sees(renderer->WorldBounds())) continue;
      // AddMesh and AddPasses read the bounds, order and birth from here while Submit runs.
      mRenderer = renderer;
      renderer->Submit(*this);
    } catch (...) {
      ReportError(renderer, "drawing");
    }
  }
}

// Uses the path of collecting to learn the materials of one renderer, so the items collected
// before are lost. A material with several passes comes up once for each.
std::vector<const Material*> DrawList::LooksOf(Renderer& renderer) {
  mItems.clear();
  mRenderer = &renderer;
  renderer.Refresh();
  renderer.Submit(*this);
  std::vector<const Material*> looks;
  for (const Item& item : mItems) looks.push_back(item.Look);
  return looks;
}

void DrawList::AddMesh(const Mesh& mesh, size_t part, const Material& material) {
  AddPasses(material, mRenderer->WorldBounds(), &mesh, part);
}

void DrawList::AddQuads(const std::vector<QuadVertex>& quads, const Material& material, const Matrix4& place,
                        const Bounds& worldBounds, uint64_t version) {
  if (quads.size() < 4) return;
  // Only the address of the corners is kept: the vector must stay alive and unmoved until Draw has
  // finished.
  mQuads.push_back({quads.data(), quads.size() / 4, place, worldBounds, version});
  AddPasses(material, worldBounds, nullptr, mQuads.size() - 1);
}

void DrawList::AddPasses(const Material& material, const Bounds& bounds, const Mesh* mesh, size_t part) {
  const Shader& shader = mReplacement ? *mReplacement : *material.GetShader();
  int pass = 0, end = shader.PassCount();
  if (!mTag.empty()) {
    // The replacement's pass is picked by what the material's own shader says under the tag.
    // Without a match the item is left out.
    pass = mReplacement->FindPass(material.GetShader()->Tag(mTag));
    if (pass < 0) return;
    end = pass + 1;
  }
  const int queue = material.Queue();
  const ViewValues& view = DrawState::View();
  float depth = glm::dot(Vector3(view.CameraForward), bounds.Centre() - Vector3(view.CameraPlace));
  // Rounded so that tiny differences don't decide the order: 5.00001 and 5.00002 both become 5,
  // and the birth decides instead.
  depth = std::round(depth / kFarApart) * kFarApart;
  // From the top: 16 bits of queue, 16 of order, and 32 that are filled in below. The order is
  // shifted to stay positive, so -1 is stored as 32767 and sorts before 0.
  const uint64_t key = static_cast<uint64_t>(Clamp(queue, 0, 0xffff)) << 48 |
                       static_cast<uint64_t>(Clamp(mRenderer->Order + 0x8000, 0, 0xffff)) << 32;
  // A shader without passes still gets one item, for pass 0.
  for (; pass < std::max(end, 1); ++pass) {
    Item item{key, 0, &material, pass, mesh, part};
    // Settles equal depths by renderer, then part, then pass. The sort isn't stable, so without
    // this such things could change places between frames.
    const uint64_t birth = static_cast<uint64_t>(mRenderer->mBirth) << 24 | (part & 0xffff) << 8 |
                           (static_cast<uint64_t>(pass) & 0xff);
    if (queue >= DrawQueue::Transparent) {
      item.Key |= static_cast<uint32_t>(~InOrder(depth));  // far before near
      item.SubKey = birth;
    } else {
      // Roughly near before far, which spares hidden pixels; then by what they look like.
      const auto zone =
          static_cast<uint64_t>(Clamp(std::log2(std::max(depth, 0.0f) + 1.0f) * 2.0f, 0.0f, 63.0f));
      // The zone takes the top 6 bits and the shader's number the other 26. Zones widen with
      // distance: a depth of 3 is in zone 4, one of 15 in zone 8.
      item.Key |= zone << 26 | (shader.Number() & 0x3ffffffu);
      item.SubKey = material.Version() << 32 | InOrder(depth);
    }
    mItems.push_back(item);
    // The object's number goes above the 16 bits of the part, so the renderer must have added its
    // object before its meshes. Part 2 of the third object is stored as 2 << 16 | 2.
    if (mesh) mItems.back().Part |= (mObjects.size() - 1) << 16;
  }
}

// ---- Batches

bool DrawList::Cells::Overlap(const Cells& other) const {
  for (int row = std::max(First, other.First), end = std::min(Last, other.Last); row <= end; ++row)
    if (Rows[row] & other.Rows[row]) return true;
  return false;
}

void DrawList::Cells::Add(const Cells& other) {
  for (int row = other.First; row <= other.Last; ++row) Rows[row] |= other.Rows[row];
  // Last lies below First while there are no cells yet, and then the other's First is taken as it
  // is.
  First = Last < First ? other.First : std::min(First, other.First);
  Last = std::max(Last, other.Last);
}

// The part of the view that it lies in, from 0 to 1 each way.
static Rect SeenIn(const Bounds& bounds) {
  const Matrix4& matrix = DrawState::View().ViewProjection;
  Vector2 low(1e9f), high(-1e9f);
  for (int corner = 0; corner < 8; ++corner) {
    const Vector4 point =
        matrix * Vector4(corner & 1 ? bounds.Max.x : bounds.Min.x, corner & 2 ? bounds.Max.y : bounds.Min.y,
                         corner & 4 ? bounds.Max.z : bounds.Min.z, 1);
    if (point.w <= 0) return {0, 0, 1, 1};  // it reaches behind the camera
    // From -1 to 1 into 0 to 1: -0.5 becomes 0.25.
    const Vector2 place = (Vector2(point) / point.w + 1.0f) * 0.5f;
    low = glm::min(low, place);
    high = glm::max(high, place);
  }
  low = glm::clamp(low, 0.0f, 1.0f);
  high = glm::clamp(high, 0.0f, 1.0f);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

DrawList::Cells DrawList::CellsOf(const Bounds& bounds) const {
  const Rect seen = SeenIn(bounds);
  const auto cell = [](float place) {
    return Clamp(static_cast<int>(place * Cells::kSide), 0, Cells::kSide - 1);
  };
  Cells cells;
  cells.First = cell(seen.Y);
  cells.Last = cell(seen.Y + seen.Height);
  // One bit for each column from the left edge to the right. With 32 columns, 2 to 5 give 0x3f &
  // ~0x3 = 0x3c.
  const uint32_t row = (~0u >> (Cells::kSide - 1 - cell(seen.X + seen.Width))) & (~0u << cell(seen.X));
  for (int y = cells.First; y <= cells.Last; ++y) cells.Rows[y] = row;
  return cells;
}

// Quads join the earliest batch that looks the same and since which nothing was drawn where they are.
void DrawList::FindBatches() {
  constexpr size_t kLookBack = 24;
  mBatchCount = 0;
  for (const Item& item : mItems) {
    const QuadEntry* quads = item.Shape ? nullptr : &mQuads[item.Part];
    const bool layered = quads || item.Look->Queue() >= DrawQueue::Transparent;
    const Cells cells = layered ? CellsOf(quads ? quads->Area : mObjects[item.Part >> 16].Area) : Cells();
    Batch* joined = nullptr;
    // Goes back from the newest batch, over 24 at most, and only for quads; a mesh gets a batch of
    // its own.
    for (size_t i = mBatchCount; quads && i-- > 0 && mBatchCount - i <= kLookBack;) {
      Batch& batch = mBatches[i];
      // Solid meshes don't record the cells they cover, so nothing can be moved to before one.
      if (batch.First->Shape && batch.First->Look->Queue() < DrawQueue::Transparent) break;
      const bool alike =
          !batch.First->Shape && batch.First->Pass == item.Pass && batch.First->Look->LooksLike(*item.Look);
      // Asked before the overlap, because a quad may join a batch that it lies on: it is still
      // drawn after it. With batches A and B and a quad that looks like A, it joins A unless B
      // overlaps it; then it opens a third.
      if (alike) joined = &batch;
      if (batch.Covered.Overlap(cells)) break;
    }
    if (!joined) {
      // Old batches are used again, which keeps the memory of their entries.
      if (mBatches.size() == mBatchCount) mBatches.emplace_back();
      joined = &mBatches[mBatchCount++];
      joined->First = &item;
      joined->Covered = {};
      joined->Entries.clear();
      joined->Quads = 0;
    }
    if (layered) joined->Covered.Add(cells);
    if (!quads) continue;
    // Adds up over the passes of these quads, and Draw adds to it once more. With the key in it, a
    // change of order counts as a change too.
    quads->Look += SamePicture::SumOf(&item.Key, sizeof item.Key);
    joined->Entries.push_back(quads);
    joined->Quads += quads->Count;
  }
}

// Each by itself, however they were put together. Letters and sparks may reach beyond their bounds, so that these
// don't tell where they are.
void DrawList::SumSprites() const {
  for (const QuadEntry& entry : mQuads) {
    const std::span<const QuadVertex> corners(entry.Corners, entry.Count * 4);
    // There is at least one quad here, since AddQuads turns away fewer than four corners, so the
    // first corner can be read.
    Bounds reach{corners[0].Position, corners[0].Position};
    for (const QuadVertex& corner : corners) reach.Include(corner.Position);
    const Rect seen = SeenIn(Moved(reach, entry.Place)), view = CurrentTarget::Area();
    const uint64_t contents =
        entry.Version ? entry.Version : SamePicture::SumOf(corners.data(), corners.size_bytes());
    // Only the screen is divided into places, so for another target the sum goes in without one.
    if (CurrentTarget::Get())
      SamePicture::Takes(contents ^ entry.Look);
    else
      SamePicture::TakesSprites(contents ^ entry.Look,
                                {view.X + seen.X * view.Width, view.Y + seen.Y * view.Height,
                                 seen.Width * view.Width, seen.Height * view.Height});
  }
}

void DrawList::FillBuffer(QuadBuffer& buffer, uint64_t& contents) {
  size_t quads = 0;
  uint64_t sum = 1469598103934665603u;
  bool changes = false;
  for (size_t i = 0; i < mBatchCount; ++i)
    for (const QuadEntry* entry : mBatches[i].Entries) {
      quads += entry->Count;
      // Version 0 means that the corners may differ each time, and then the buffer is always
      // written. Otherwise versions alone are compared, so a version has to change with the
      // corners and with the place.
      changes |= entry->Version == 0;
      sum = (sum ^ entry->Version) * 1099511628211u;
    }
  // Leaves contents as it was, so that the real drawing afterwards still sees that the buffer is
  // out of date.
  if (SamePicture::IsReckoning()) return;
  if (!quads || (sum == contents && !changes)) return;  // as in the frame before
  contents = changes ? 0 : sum;
  QuadVertex* to = buffer.Open(quads * 4);
  if (!to) return;
  for (size_t i = 0; i < mBatchCount; ++i)
    for (const QuadEntry* entry : mBatches[i].Entries) {
      // The places are worked into the corners here, which lets quads of different objects share
      // one draw call with a single set of object values.
      const Vector3 x(entry->Place[0]), y(entry->Place[1]), z(entry->Place[2]), origin(entry->Place[3]);
      for (size_t corner = 0; corner < entry->Count * 4; ++corner, ++to) {
        QuadVertex moved = entry->Corners[corner];
        moved.Position = x * moved.Position.x + y * moved.Position.y + z * moved.Position.z + origin;
        *to = moved;
      }
    }
  buffer.Close();
}

void DrawList::Draw(QuadBuffer& buffer, uint64_t& contents) {
  std::sort(mItems.begin(), mItems.end(), [](const Item& a, const Item& b) {
    return a.Key != b.Key ? a.Key < b.Key : a.SubKey < b.SubKey;
  });
  FindBatches();
  FillBuffer(buffer, contents);
  static const ObjectValues kInWorld;
  size_t quad = 0;
  for (size_t i = 0; i < mBatchCount; ++i) {
    const Batch& batch = mBatches[i];
    const Item& item = *batch.First;
    const size_t firstQuad = quad;
    // Counted before anything can skip the batch, because FillBuffer wrote its quads in any case.
    // Batches of 3, 0 and 5 quads start at 0, 3 and 3.
    quad += batch.Quads;
    if (item.Shape) {
      if (!DrawState::Use(*item.Look, item.Pass, mReplacement)) continue;
      DrawState::SetObject(mObjects[item.Part >> 16]);
      DrawState::DrawPart(*item.Shape, item.Part & 0xffff);
      continue;
    }
    const SamePicture::Apart look;
    if (!DrawState::Use(*item.Look, item.Pass, mReplacement)) continue;
    DrawState::SetObject(kInWorld);
    buffer.Draw(firstQuad, batch.Quads);
    for (const QuadEntry* entry : batch.Entries) entry->Look += look.Sum();
  }
  // Comes last, when each entry's Look holds the sums of all its passes.
  if (SamePicture::IsOn()) SumSprites();
}
