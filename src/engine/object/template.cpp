/*
 * Ties the reading of templates to the asset system. Loading by path runs a TemplateReader to its
 * end and logs the problems that it collected; building copies the finished model, which the
 * Template owns. BuildTemplate also holds the asset for a while, so that it outlives the single
 * call.
 */
#include "engine/object/template.h"

#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/template_reader.h"

Template::~Template() {
  if (mModel) SceneObject::DiscardModel(mModel);
}

std::shared_ptr<Template> Template::Read(const std::string& folder, const std::string& path,
                                         std::vector<Problem>& problems) {
  TemplateReader reader(folder, problems);
  std::shared_ptr<Template> result = reader.Begin(path);
  // Continue reads the values of one component each time, so an empty body is enough to read them
  // all in one go.
  while (result && reader.Continue()) {
  }
  return result;
}

SceneObject* Template::Build(SceneObject* parent) const {
  return mModel->Copy(parent);
}

namespace {

std::shared_ptr<Resource> LoadTemplate(const std::string& path) {
  std::vector<Template::Problem> problems;
  std::shared_ptr<Template> result = Template::Read("templates", path, problems);
  for (const Template::Problem& problem : problems)
    LogErrorOnce("{0}:{1}: {2}", problem.File, problem.Line, problem.Text);
  return result;
}

// Lists build the same one again and again: until the next frame it isn't read anew.
void HoldForThisFrame(const Asset<Template>& used) {
  static auto* held = new std::vector<Asset<Template>>;
  if (held->empty()) RunInFrame([] { held->clear(); });
  // Only the last one is compared: A, A, B, A is held as A, B, A.
  if (held->empty() || held->back() != used) held->push_back(used);
}

}  // namespace

ASSET_KIND(Template, "template", LoadTemplate)

Ref<SceneObject> BuildTemplate(std::string_view path, SceneObject* parent) {
  const Asset<Template> found = Assets::Load<Template>(path);
  if (!found) {
    LogError("there is no template {0}", path);
    return Ref<SceneObject>::Missing(path);
  }
  HoldForThisFrame(found);
  return found->Build(parent);
}
