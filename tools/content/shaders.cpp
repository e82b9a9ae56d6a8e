// Shaders. When one of them changes, all are compiled as the graphics card would, with each of their
// features.
#include <SDL.h>

#include "content/engine_files.h"
#include "engine/draw/draw.h"
#include "engine/draw/shading/shader.h"

namespace {

// OpenGL without anything to see; not on every machine.
class HiddenWindow {
 public:
  static constexpr int kSize = 16;

  HiddenWindow() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_Init(SDL_INIT_VIDEO) != 0) return;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    mWindow = SDL_CreateWindow("content", 0, 0, kSize, kSize, SDL_WINDOW_OPENGL);
    mContext = mWindow ? SDL_GL_CreateContext(mWindow) : nullptr;
  }
  ~HiddenWindow() {
    if (mContext) SDL_GL_DeleteContext(mContext);
    if (mWindow) SDL_DestroyWindow(mWindow);
    SDL_Quit();
  }
  HiddenWindow(const HiddenWindow&) = delete;
  HiddenWindow& operator=(const HiddenWindow&) = delete;
  bool CanDraw() const { return mContext != nullptr; }

 private:
  SDL_Window* mWindow = nullptr;
  SDL_GLContext mContext = nullptr;
};

class ShaderKind : public AssetFileKind<Shader> {
 public:
  std::string Name() const override { return "shaders"; }
  Strings Sources() const override { return {"shaders/*.glsl"}; }
  Strings Code() const override { return {"tools/content/shaders.cpp", "src/engine/draw/shading/*"}; }

  void Finish(Item& all, const Strings& paths) override {
    if (paths.empty()) return;
    const HiddenWindow window;
    if (!window.CanDraw()) return;
    CheckWithEngine(all, [&] {
      Draw::Start();
      for (const std::string& path : paths)
        if (IsWhole(all.Read(path))) Shader::Load(Item::NameOf(path))->CompileAll();
      Draw::Stop();
    });
  }
  void Check(Item& item) override {
    if (IsWhole(item.Text())) AssetFileKind::Check(item);
  }

 private:
  // Those without a pass are there for others to include.
  static bool IsWhole(const std::string& text) { return text.find("@pass") != std::string::npos; }
};
const AddKind<ShaderKind> kShaders;

}  // namespace
