/*
 * Replaces the running scene by another in two steps: a request is noted in gOpening, and
 * ReplaceWhenReady carries it out, over several calls if it is in the background. The old scene
 * stays until the new one is read completely, and also when reading fails.
 */
#include "engine/object/scenes.h"

#include "engine/base/log.h"
#include "engine/object/content.h"
#include "engine/object/template_reader.h"
#include "engine/object/world.h"

namespace {

// Components whose values are read in one frame while a scene loads in the background.
constexpr int kReadPerFrame = 24;

// The reader goes on filling Problems, so an Opening stays at one address; only the pointer to it
// is moved.
struct Opening {
  std::string Name;
  bool InBackground;
  std::vector<Template::Problem> Problems;
  std::unique_ptr<TemplateReader> Reader;
  std::shared_ptr<Template> Scene;
};
std::unique_ptr<Opening> gOpening;
std::string gCurrent;

// A new request drops one that is still loading.
void Begin(std::string name, bool inBackground) {
  gOpening = std::make_unique<Opening>(Opening{std::move(name), inBackground, {}, nullptr, nullptr});
}

void LogProblems(const std::vector<Template::Problem>& problems) {
  for (const Template::Problem& problem : problems)
    LogErrorOnce("{0}:{1}: {2}", problem.File, problem.Line, problem.Text);
}

}  // namespace

void Scenes::Open(std::string name) {
  Begin(std::move(name), false);
}
void Scenes::OpenInBackground(std::string name) {
  Begin(std::move(name), true);
}
bool Scenes::IsLoading() {
  return gOpening != nullptr;
}
const std::string& Scenes::Current() {
  return gCurrent;
}
bool Scenes::Exists(const std::string& name) {
  return Content::Exists("scenes/" + name + ".json");
}

void Scenes::ReplaceWhenReady() {
  if (!gOpening) return;
  Opening& opening = *gOpening;
  if (!opening.Reader) {
    opening.Reader = std::make_unique<TemplateReader>("scenes", opening.Problems);
    opening.Scene = opening.Reader->Begin(opening.Name);
    if (!opening.Scene || opening.Reader->HasUnreadableFile()) {
      // Taken out first, so nothing counts as loading when Unreadable is called.
      const std::unique_ptr<Opening> failed = std::move(gOpening);
      if (!failed->Scene) LogError("there is no scene {0}", failed->Name);
      LogProblems(failed->Problems);
      return Unreadable(failed->Scene ? failed->Problems.front().File : "scenes/" + failed->Name + ".json");
    }
  }
  // In the background a call stops after 24: 60 components take calls of 24, 24 and 12, and the
  // last goes on to the change of scene. Otherwise one call reads everything.
  for (int read = 0; opening.Reader->Continue();)
    if (opening.InBackground && ++read == kReadPerFrame) return;
  LogProblems(opening.Problems);

  const std::unique_ptr<Opening> done = std::move(gOpening);  // hooks may ask for the next one already
  World::Clear();
  // Set before the roots are made, so that their hooks already see the new name.
  gCurrent = done->Name;
  done->Scene->mModel->BecomeRoots();
}
