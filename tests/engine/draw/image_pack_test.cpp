/*
 * Checks that a packed image unpacks to the same pixels, that damaged data is refused, and that a
 * texture can be read from a packed file.
 */
#include <gtest/gtest.h>

#include "engine/draw/pictures/texture.h"
#include "engine/object/content.h"

namespace {

TEST(ImagePack, ReadsBackAsItWas) {
  for (const int width : {1, 2, 7}) {
    Image image(width, 5);
    // Even rows get their own colours and odd rows stay as they were made, so the packer meets
    // both changing pixels and uniform stretches.
    for (int y = 0; y < image.Height; ++y)
      for (int x = 0; x < width; ++x)
        if (y % 2 == 0) image.Set(x, y, Colour(static_cast<float>(x * y) / 32, 1, 0, 0.5f));
    const std::optional<Image> read = Image::Unpack(image.Pack());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Width, width);
    EXPECT_EQ(read->Pixels, image.Pixels);
  }
}

TEST(ImagePack, DamageIsNoticed) {
  Image image(8, 8, Colours::Red);
  image.Set(3, 3, Colours::Green);
  image.Set(4, 3, Colours::Blue);
  const std::string file = image.Pack();
  // Each shorter beginning of the file has to be refused, the empty one included.
  for (size_t length = 0; length < file.size(); ++length)
    EXPECT_FALSE(Image::Unpack(file.substr(0, length))) << length;
  std::string tooLong = file;
  tooLong[12] = 127;  // the first stretch would reach beyond the picture
  EXPECT_FALSE(Image::Unpack(tooLong));
  EXPECT_FALSE(Image::Unpack(image.ToPng()));
}

// No Drawing fixture here: size and pixels must be available without a graphics context.
TEST(ImagePack, WithoutAWindowAPictureIsReadOnceSomebodyWantsItsPixels) {
  const Image image(9, 5, Colours::Green);
  const auto files = std::make_shared<Content::Files>(Content::Files{{"textures/Tile.pixels", image.Pack()}});
  Content::LayOver(files);
  const Asset<Texture> tile = Texture::Load("Tile");
  EXPECT_EQ(tile->Width(), 9);
  EXPECT_EQ(tile->PixelHeight(), 5);
  EXPECT_EQ(tile->Read().Pixels, image.Pixels);
}

}  // namespace
