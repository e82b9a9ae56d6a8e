/*
 * Checks render targets and blits, smooth edges, pictures in files and on the graphics card, and
 * the order in which cameras and queued work run. Tests on the Drawing fixture mostly draw
 * something and compare the pixels they read back. Those without a window build their own cameras
 * and look at calls and sizes instead of colours.
 */
#include "engine/draw/drawing.h"
#include "engine/draw/render_target.h"

TEST_F(Drawing, BorrowedTargetsComeBack) {
  // A plain pointer, so that it doesn't keep the target borrowed. It is only compared, not
  // followed.
  const RenderTarget* first;
  {
    const Asset<RenderTarget> target = RenderTarget::Borrow(32, 16);
    first = target.Get();
    // The second target goes back at the end of this statement, so two of this size are free
    // afterwards. That is why two are borrowed below and either may be the first.
    EXPECT_NE(RenderTarget::Borrow(32, 16).Get(), first);
  }
  const Asset<RenderTarget> other = RenderTarget::Borrow(32, 16, {PixelFormat::Rgba8, true});
  EXPECT_NE(other.Get(), first);
  const Asset<RenderTarget> one = RenderTarget::Borrow(32, 16), two = RenderTarget::Borrow(32, 16);
  EXPECT_TRUE(one.Get() == first || two.Get() == first);
}

TEST_F(Drawing, BlitsCopyScaleAndRunMaterials) {
  Image checks(4, 4);
  for (int y = 0; y < 4; ++y)
    for (int x = 0; x < 4; ++x) checks.Set(x, y, x % 2 == y % 2 ? Colours::White : Colours::Black);
  checks.Set(0, 0, Colours::Red);
  const auto source = std::make_shared<Texture>(checks);
  RenderTarget same(4, 4), half(2, 2);
  Draw::Blit(source, &same);
  EXPECT_EQ(same.Read().Pixels, checks.Pixels);
  // Half as large, each pixel is the mean of four.
  Draw::Blit(source, &half);
  EXPECT_TRUE(Same(half.Read().At(1, 1), Colours::Grey));
  // The four pixels are red, white and two black ones: red is 2/4 and green and blue are 1/4.
  EXPECT_TRUE(Same(half.Read().At(0, 0), {0.5f, 0.25f, 0.25f}));
  const Asset<Material> red = Plain(Colours::Red);
  Draw::Blit(source, &same, red.Get());
  EXPECT_TRUE(Same(same.Read().At(3, 3), Colours::Red));
  EXPECT_FALSE(red->MainTexture());  // it doesn't hold on to the source
  // A blit into a target has to leave the current target as it was, here none.
  EXPECT_EQ(Draw::Target(), nullptr);
}

TEST_F(Drawing, SamplesSmoothEdges) {
  for (const int samples : {0, 4}) {
    Draw::SetSamples(samples);
    AddSquare({0, 0, 0}, Colours::White)->Owner()->SetLocalEuler({0, 0, 30});
    const Image picture = DrawFrame();
    // Counts pixels whose red lies between 0.1 and 0.9. Without samples an edge pixel is either 0
    // or 1, and both are 0.5 away from the middle.
    int between = 0;
    for (int x = 0; x < picture.Width; ++x)
      for (int y = 0; y < picture.Height; ++y) between += std::abs(picture.At(x, y).R - 0.5f) < 0.4f;
    EXPECT_EQ(between > 10, samples > 0);
    EXPECT_EQ(picture.At(160, 90), Colours::White);
  }
}

TEST_F(Drawing, WhatFollowsAPauseOfSamplesLiesOverTheSmoothPictureForOneFrame) {
  Draw::SetSamples(4);
  AddSquare({0, 0, 0}, Colours::White)->Owner()->SetLocalEuler({0, 0, 30});
  const Image smooth = DrawFrame();
  Draw::ScreenTarget()->PauseSamples();
  EXPECT_EQ(Draw::Capture().Pixels, smooth.Pixels);
  // The quad fills the screen from -1 to 1 just before the far end of the depth range. So it shows
  // in the corner but stays behind the square, which proves that the depth was kept over the
  // pause.
  Draw::NowUnprojected(*Mesh::UnitQuad(), MatrixOf({0, 0, 0.9999f}, Quaternion(1, 0, 0, 0), {2, 2, 1}),
                       *Plain(Colours::Blue));
  EXPECT_EQ(Draw::Capture().At(0, 0), Colours::Blue);
  EXPECT_EQ(Draw::Capture().At(160, 90), Colours::White) << "what stands in front still does";
  Draw::Full(*Plain(Colours::Red));
  EXPECT_EQ(Draw::Capture().At(160, 90), Colours::Red);
  // The pause has to end with its frame, or the edges would be rough here.
  EXPECT_EQ(DrawFrame().Pixels, smooth.Pixels);
}

TEST_F(Drawing, PicturesSurviveTheirFiles) {
  Image image(3, 2, {0.2f, 0.4f, 0.6f, 0.8f});
  image.Set(0, 0, Colours::Red);
  image.Set(2, 1, Colours::Clear);
  const std::optional<Image> png = Image::Decode(image.ToPng());
  ASSERT_TRUE(png);
  EXPECT_EQ(png->Width, 3);
  EXPECT_EQ(png->Pixels, image.Pixels);
  const std::optional<Image> jpeg = Image::Decode(Image(16, 16, Colours::Green).ToJpeg());
  ASSERT_TRUE(jpeg);
  EXPECT_TRUE(Same(jpeg->At(8, 8), Colours::Green, 0.05f));
  EXPECT_FALSE(Image::Decode("not a picture"));
  for (const std::string& file : {Image(20, 30).ToPng(), Image(20, 30).ToJpeg()}) {
    // The second argument limits the longer side: 30 lets a picture of 20 by 30 through, 29
    // refuses it.
    EXPECT_TRUE(Image::Decode(file, 30));
    EXPECT_FALSE(Image::Decode(file, 29));
  }
  EXPECT_FALSE(Image::Decode(image.ToPng().substr(0, 40)));

  // Up to the graphics card and back, in parts, and as alpha alone.
  Texture texture(image);
  // Puts the picture on the card first, so that SetPixels has to change a part of it there.
  texture.Handle();
  texture.SetPixels(Image(1, 1, Colours::Blue), 1, 1);
  image.Set(1, 1, Colours::Blue);
  EXPECT_EQ(texture.Read().Pixels, image.Pixels);
  Texture alpha(Image(3, 3, {0, 0, 0, 0.4f}), "", PixelFormat::Alpha8);
  alpha.Handle();
  // The source was black, but with alpha alone the colour reads back as white.
  EXPECT_TRUE(Same(alpha.Read().At(1, 1), Colours::White));
  EXPECT_NEAR(alpha.Read().At(1, 1).A, 0.4f, 0.01f);
}

TEST_F(Drawing, WorkAfterTheDrawingRunsOnceWhateverTheCamerasDo) {
  std::vector<std::string> done;
  const auto note = [&](std::string what) {
    return Callback<>(nullptr, [&done, what] { done.push_back(what); });
  };
  Draw::AddWork("bake", note("first"));
  // A name that is already waiting keeps its first work, so "second" is dropped.
  Draw::AddWork("bake", note("second"));
  Draw::AddWork("plate", Callback<>(Eye, [&] {
                  done.push_back("plate");
                  // Work added under its own name while it runs waits for a later frame, hence
                  // HasWork below. It has no owner, so it outlives World::Clear, which takes Eye
                  // away.
                  Draw::AddWork("plate", note("again"));
                }));
  Eye->SetEnabled(false);
  Frame::Run(0.02);
  EXPECT_EQ(done, (std::vector<std::string>{"first", "plate"}));
  EXPECT_TRUE(Draw::HasWork("plate"));
  World::Clear();
  Frame::Run(0.02);
  Frame::Run(0.02);
  EXPECT_EQ(done, (std::vector<std::string>{"first", "plate", "again"}));
}

// Notes which cameras are about to draw.
class SeenBy : public Component {
 public:
  std::string Cameras;
  std::function<void()> WhenDrawn;

 private:
  void OnDraw(Camera& camera) override {
    Cameras += camera.Owner()->Name() + " ";
    // The function is taken out before it is called. The mirror's drawing comes back to this hook,
    // and would otherwise start itself again without end.
    if (const auto then = std::exchange(WhenDrawn, nullptr)) then();
  }
};
COMPONENT(SeenBy)

TEST(DrawingWithoutAWindow, EveryCameraAsksOnceAlsoInsideAnother) {
  const auto make = [](const char* name) { return (new SceneObject(name))->Add<SeenBy>(); };
  SeenBy *late = make("late"), *car = make("car"), *rival = make("rival");
  late->SetEnabled(false);
  Frame::Run(0.02);
  (new SceneObject("Eye"))->Add<Camera>();
  auto* mirror = (new SceneObject("Mirror"))->Add<Camera>();
  mirror->SetEnabled(false);
  car->WhenDrawn = [&] {
    late->SetEnabled(true);
    mirror->Draw();
  };
  // Eye asks car first, which draws the mirror on the spot. The mirror asks car and rival, and
  // only then does Eye get to rival, hence "Mirror Eye ". The late one, enabled in the middle of
  // this, has to wait for the next frame.
  Frame::Run(0.02);
  EXPECT_EQ(car->Cameras, "Eye Mirror ");
  EXPECT_EQ(rival->Cameras, "Mirror Eye ");
  EXPECT_EQ(late->Cameras, "");
  Frame::Run(0.02);
  EXPECT_EQ(late->Cameras, "Eye ");
}

// Rules and layouts run without a window, too.
TEST(DrawingWithoutAWindow, CamerasStillCallTheirHandlers) {
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  int calls = 0;
  camera->BeforeDraw.Add(Callback<Camera&>(camera, [&](Camera&) { ++calls; }));
  camera->AfterDraw.Add(Callback<Camera&>(camera, [&](Camera&) { ++calls; }));
  Frame::Run(0.02);
  EXPECT_EQ(calls, 2);
  RenderTarget target(4, 4);
  const TargetScope scope(&target);
  Draw::Clear(Colours::Red);
  Draw::Blit(Texture::Named("white"), &target);
  EXPECT_EQ(target.Read().Width, 4);
  EXPECT_EQ(Draw::Capture().Height, 720);
}

TEST_F(Drawing, ATargetsMipmapsFollowWhatIsDrawnIntoIt) {
  const Asset<RenderTarget> large = std::make_shared<RenderTarget>(256, 256);
  large->SetFilter(TextureFilter::Mipmaps);
  RenderTarget small(4, 4);
  // The second colour matters: levels made once and kept would still show red. From 256 down to 4,
  // the blit reads far below the full size.
  for (const Colour colour : {Colours::Red, Colours::Green}) {
    {
      const TargetScope scope(large.Get());
      Draw::Clear(colour);
    }
    Draw::Blit(large, &small);
    EXPECT_TRUE(Same(small.Read().At(1, 1), colour));
  }
}
