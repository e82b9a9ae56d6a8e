// What one camera is about to draw: collected, put in order, and sent off in as few calls as the order
// allows.
#pragma once

#include <vector>

#include "engine/draw/draw_state.h"
#include "engine/draw/quad_renderer.h"

class Camera;
class QuadBuffer;

class DrawList {
 public:
  // ---- For renderers
  const Camera& GetCamera() const { return *mCamera; }
  void SetObject(const ObjectValues& object) { mObjects.push_back(object); }  // for the meshes that follow
  void AddMesh(const Mesh& mesh, size_t part, const Material& material);
  // Corners are moved by `place`. `version` names their contents and place; 0 when they differ every time.
  // They must stay as they are until the list is drawn.
  void AddQuads(const std::vector<QuadVertex>& quads, const Material& material, const Matrix4& place,
                const Bounds& worldBounds, uint64_t version);

  // Lays out one that may not be seen yet, and answers what it will be drawn with.
  std::vector<const Material*> LooksOf(Renderer& renderer);

 private:
  friend class Camera;
  friend class Renderer;

  // The squares of a grid over the view that something covers.
  struct Cells {
    static constexpr int kSide = 32;
    uint32_t Rows[kSide] = {};
    int First = 0, Last = -1;

    bool Overlap(const Cells& other) const;
    void Add(const Cells& other);
  };
  struct Item {
    uint64_t Key, SubKey;
    const Material* Look;
    int Pass;
    const Mesh* Shape;  // null: quads
    size_t Part;        // of the mesh, or the number of the quads' entry
  };
  struct QuadEntry {
    const QuadVertex* Corners;
    size_t Count;
    Matrix4 Place;
    Bounds Area;
    uint64_t Version;
    mutable uint64_t Look = 0;  // what sums up its place in the order, and all that it is drawn with
  };
  struct Batch {
    const Item* First;
    Cells Covered;
    std::vector<const QuadEntry*> Entries;
    size_t Quads = 0;
  };

  // Whatever the camera sees, through the replacement where there is one.
  void Collect(const Camera& camera, uint32_t layers, const Shader* replacement, std::string_view tag);
  void Draw(QuadBuffer& buffer, uint64_t& contents);

  void AddPasses(const Material& material, const Bounds& bounds, const Mesh* mesh, size_t part);
  Cells CellsOf(const Bounds& bounds) const;
  void FindBatches();
  void SumSprites() const;
  void FillBuffer(QuadBuffer& buffer, uint64_t& contents);

  const Camera* mCamera = nullptr;
  const Renderer* mRenderer = nullptr;  // the one that hands over
  const Shader* mReplacement = nullptr;
  std::string_view mTag;
  std::vector<Item> mItems;
  std::vector<ObjectValues> mObjects;
  std::vector<QuadEntry> mQuads;
  std::vector<Batch> mBatches;
  size_t mBatchCount = 0;
};
