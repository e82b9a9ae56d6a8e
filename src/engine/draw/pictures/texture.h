// A picture that shaders read. Loaded by path ("Icons/Play" is textures/Icons/Play.pixels, .png or .jpg) or
// made by code; cubemaps and render targets are textures, too.
//
// Beside the picture may stand a file of the same name that ends in .json and says what the picture can't:
//   { "width": 64, "height": 64, "wrap": "Repeat", "filter": "Mipmaps" }
// width and height are the picture's size to the game when it is stored more finely, or more coarsely, than
// that.
#pragma once

#include "engine/draw/pictures/image.h"
#include "engine/object/asset.h"

ENUM(TextureWrap, Clamp, Repeat, Mirror)
ENUM(TextureFilter, Nearest, Linear, Mipmaps)
ENUM(PixelFormat, Rgba8, Rgb8, Alpha8)  // Alpha8 reads as white with that alpha

struct AtlasPlace;

class Texture : public Resource {
 public:
  explicit Texture(Image image, std::string name = {}, PixelFormat format = PixelFormat::Rgba8);
  ~Texture() override;
  static Asset<Texture> Load(std::string_view path) { return Assets::Load<Texture>(path); }
  // From a PNG or JPEG file in memory; none when it is neither.
  static Asset<Texture> Decode(std::string_view file, std::string name = {});
  // One pixel that is "white", "black", "grey" or a flat "normal"; none for another name.
  static Asset<Texture> Named(std::string_view name);
  // What shows where a picture should be and isn't.
  static const Asset<Texture>& Missing();
  static Image MissingPicture();

  const std::string& Name() const { return mName.empty() ? Path() : mName; }
  void SetName(std::string name) { mName = std::move(name); }

  // To the game, and as stored.
  int Width() const { return mWidth; }
  int Height() const { return mHeight; }
  void SetSize(int width, int height) { mWidth = width, mHeight = height; }
  int PixelWidth() const { return mPixelWidth; }
  int PixelHeight() const { return mPixelHeight; }
  PixelFormat Format() const { return mFormat; }
  virtual bool IsPicture() const { return true; }  // neither a cubemap nor a render target

  TextureWrap Wrap() const { return mWrap; }
  void SetWrap(TextureWrap wrap);
  TextureFilter Filter() const { return mFilter; }
  void SetFilter(TextureFilter filter);

  void SetPixels(Image image);                      // of any size
  void SetPixels(const Image& part, int x, int y);  // a part of it, from this lower left corner on
  virtual Image Read() const;                       // empty for a cubemap
  uint32_t Version() const { return mVersion; }     // goes up when its pixels change

  // ---- For the drawing layer
  virtual unsigned Target() const;  // OpenGL's kind of texture
  virtual unsigned Handle() const;  // ready to be read by shaders; 0 without a window

 protected:
  Texture() = default;
  virtual void Upload() const;

  std::string mName;
  int mWidth = 0, mHeight = 0, mPixelWidth = 0, mPixelHeight = 0;
  PixelFormat mFormat = PixelFormat::Rgba8;
  TextureWrap mWrap = TextureWrap::Clamp;
  TextureFilter mFilter = TextureFilter::Linear;
  mutable unsigned mHandle = 0;
  mutable bool mWaiting = true;  // to be uploaded

 private:
  friend class Atlas;
  void Settle() const;

  mutable Image mImage;  // until it is uploaded, or lies in the atlas
  mutable bool mSettled = false;
  uint32_t mVersion = 0;                    // goes up when its pixels change
  std::shared_ptr<AtlasPlace> mAtlasPlace;  // when it was ever asked for
};
