#include "engine/app/showcase.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "engine/app/app.h"
#include "engine/base/background.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/asset.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "engine/object/world.h"

namespace {

namespace fs = std::filesystem;

std::vector<Showcase::Shower>& Kinds() {
  static std::vector<Showcase::Shower> kinds;
  return kinds;
}

bool ShowAny(const std::string& path) {
  return std::ranges::any_of(Kinds(), [&](Showcase::Shower show) { return show(path); });
}

// When the newest of the files that people write was saved, and how many there are, since one may have gone.
struct SavedState {
  fs::file_time_type Newest = fs::file_time_type::min();
  int Files = 0;

  explicit SavedState(const fs::path& folder) {
    std::error_code error;
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
      Newest = std::max(Newest, fs::last_write_time(*entry, error));
      ++Files;
    }
  }
  bool operator==(const SavedState&) const = default;
};

// The tree in which people write the content: the build folder, with the program and what it loads, stands
// there.
fs::path SourceTree() {
  return fs::path(Content::Folder()).parent_path().parent_path();
}

void BuildContent() {
  const std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "content";
  const char* arguments[] = {program.c_str(), "--out", Content::Folder().c_str(), nullptr};
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_addchdir_np(&actions, SourceTree().c_str());
  pid_t process;
  if (posix_spawn(&process, program.c_str(), &actions, nullptr, const_cast<char**>(arguments), environ) == 0)
    waitpid(process, nullptr, 0);
  posix_spawn_file_actions_destroy(&actions);
}

// Waits until the content is no longer as it was, builds, and shows it. What is saved during a build makes
// another one. The builder itself prints what is wrong with the content.
void ShowAgainWhenSaved(const std::string& path, const SavedState& before) {
  const Background<SavedState> build([before] {
    const fs::path folder = SourceTree() / "content";
    SavedState now(folder);
    while (now == before && !IsProgramEnding()) {
      std::this_thread::sleep_for(std::chrono::milliseconds(200));
      now = SavedState(folder);
    }
    if (!IsProgramEnding()) BuildContent();
    return now;
  });
  WhenDone(build, Callback<SavedState>(static_cast<Object*>(nullptr), [path](const SavedState& built) {
             Showcase::Leaving();
             World::Clear();
             Time::SetScale(1);  // it may have been paused
             Assets::ForgetAll();
             Showcase::ContentChanged();
             if (!ShowAny(path)) LogWarning("there is nothing to show at {0} any more", path);
             ShowAgainWhenSaved(path, built);
           }));
}

// The first template that plays this clip; empty when none does.
std::string TemplateWith(const std::string& clip) {
  const std::string folder = Content::Folder() + "/templates";
  for (const std::string& file : ListFiles(folder, true))
    if (const auto text = ReadFile(folder + "/" + file); text && text->find('"' + clip + '"') != text->npos)
      return fs::path(file).replace_extension();
  return "";
}

// A clip moves what it was made for, again and again.
SHOWN_IN_SHOWCASE(Clip, [](const std::string& path) {
  if (!Content::Exists("clips/" + path + ".json")) return false;
  const std::string moved = TemplateWith(path);
  if (moved.empty() || !ShowAny(moved)) return false;
  for (Animation* animation : World::FindAll<Animation>(true))
    for (const Animation::State& state : animation->States()) {
      if (state.Source->Path() != path) continue;
      for (SceneObject* object = animation->Owner(); object; object = object->Parent())
        object->SetActive(true);
      Animation::State* shown = animation->Find(state.Name);
      if (shown->Wrap != ClipWrap::PingPong) shown->Wrap = ClipWrap::Loop;
      animation->Play(state.Name);
    }
  return true;
})

SHOWN_IN_SHOWCASE(Scene, [](const std::string& path) {
  if (!Scenes::Exists(path)) return false;
  Scenes::Open(path);
  return true;
})

// From a little above, and so far away that all of it is seen.
void LookAt(const SceneObject& object) {
  const std::vector<MeshRenderer*> meshes = object.GetAllBelow<MeshRenderer>();
  if (meshes.empty() || Camera::All().empty()) return;
  Bounds all = meshes.front()->WorldBounds();
  for (const MeshRenderer* mesh : meshes) all.Include(mesh->WorldBounds());
  Camera& camera = *Camera::All().front();
  const float size = glm::length(all.Size());
  const Vector3 from = all.Centre() + Vector3(0.4f, 0.35f, -1) * size;
  camera.Orthographic = false;
  camera.FieldOfView = 50;
  camera.Near = size / 100;
  camera.Far = size * 10;
  camera.Owner()->SetPosition(from);
  camera.Owner()->SetRotation(LookRotation(all.Centre() - from));
}

SHOWN_IN_SHOWCASE(Template, [](const std::string& path) {
  if (!Content::Exists("templates/" + path + ".json")) return false;
  BuildTemplate("Showcase");
  const Ref shown = BuildTemplate(path);
  if (shown) LookAt(*shown);
  return shown != nullptr;
})

}  // namespace

bool Showcase::AddKind(Shower shower) {
  Kinds().insert(Kinds().begin(), shower);  // the game knows its things better than the engine does
  return true;
}

void Showcase::Show(const std::string& path) {
  if (!ShowAny(path)) throw std::runtime_error("there is nothing to show at " + path);
  if (!App::IsHeadless()) ShowAgainWhenSaved(path, SavedState(SourceTree() / "content"));
}
