#include "widgets/title/movie_poster.h"

#include <algorithm>

#include "engine/app/screen.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(MoviePoster)

void MoviePoster::OnCreate() {
  Screen::Resized.Add(this, &MoviePoster::SetScale);
  SetScale();
}

// As wide as the screen, and in proportion as far as that fills its height.
void MoviePoster::SetScale() {
  const float width = GUICamera::ScreenWorldWidth() / 5.12f;
  const float height = GUICamera::ScreenWorldHeight() / 3.84f;
  Owner()->SetLocalScale({width, std::clamp(width, 0.78f * height, 1.3f * height), 1});
}

void MoviePoster::AdjustPosition() {
  if (GUICamera::ScreenWorldWidth() / GUICamera::ScreenWorldHeight() > 1.33334f)
    Owner()->SetLocalPosition(0, -0.1f, 0);
}
