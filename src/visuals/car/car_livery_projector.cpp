/*
 * Brings a projector's list of pictures to its fixed length, and works out the flip and matrix for
 * projecting them.
 */
#include "visuals/car/car_livery_projector.h"

#include "visuals/car/car_visuals_data.h"

COMPONENT(CarLiveryProjector)

void CarLiveryProjector::OnCreate() {
  constexpr size_t kPictures = CarVisualsData::NumRestorationStages / 2;
  // A list of another length is emptied, not cut or filled up.
  if (liveryTextures.size() != kPictures) liveryTextures.assign(kPictures, nullptr);
  if (liveryTextures[1] && liveryTextures[1] == liveryTextures[0]) liveryTextures[1] = liveryTextures[2];
}

Vector2 CarLiveryProjector::TextureFlip() const {
  const Vector3 scale = Owner()->LocalScale();
  return {scale.x < 0 ? -1 : 1, scale.y < 0 ? -1 : 1};
}

Matrix4 CarLiveryProjector::WorldToPicture() const {
  const Vector3 scale = glm::abs(Owner()->LocalScale());
  // The smaller side gives the height and the ratio the width: 2 by 1 stays so, 1 by 2 becomes 0.5
  // by 1.
  const float halfHeight = std::min(scale.x, scale.y), halfWidth = halfHeight * scale.x / scale.y;
  return glm::inverse(MatrixOf(Owner()->Position(), Owner()->Rotation(), {halfWidth, halfHeight, scale.z}));
}
