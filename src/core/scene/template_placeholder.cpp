/*
 * Builds the chosen template below its owner at creation, at the start or on first request,
 * whichever comes first and is allowed.
 */
#include "core/scene/template_placeholder.h"

#include "engine/base/text.h"
#include "engine/kit/screen_anchor.h"

COMPONENT(TemplatePlaceholder)

void TemplatePlaceholder::OnCreate() {
  if (!DelayCreationUntilStart) Create();
}

void TemplatePlaceholder::OnStart() {
  mStarted = true;
  Create();
}

void TemplatePlaceholder::Create() {
  // Marked before the work, so a load that throws isn't tried again.
  if (std::exchange(mTried, true)) return;
  Asset<Template> wanted = TemplateToCreate;
  if (!PathOfTemplateToCreate.empty()) {
    wanted = Assets::Load<Template>(PathOfTemplateToCreate);
    if (!wanted)
      throw std::runtime_error(
          Format("Failed to load template {0} referenced by {1}", PathOfTemplateToCreate, Owner()->Name()));
  }
  // With neither template nor path set, mBuilt stays null.
  if (!wanted) return;
  mBuilt = wanted->Build(Owner());
  if (!mBuilt->Get<ScreenAnchor>()) mBuilt->SetLocalPosition(TemplateOffset);
}
