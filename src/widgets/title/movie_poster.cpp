#include "widgets/title/movie_poster.h"

#include <algorithm>

#include "engine/app/screen.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(MoviePoster)

void MoviePoster::OnCreate() {
  Screen::Resized.Add(this, &MoviePoster::SetScale);
  SetScale();
}

// As wide as the screen, and in proportion as far as that fills its height. On the widest screens it hangs in the
// middle, since cars twice as long as they are don't look like cars.
void MoviePoster::SetScale() {
  constexpr float kMostStretched = 1.39f;  // at 12:5, the widest of the displays that are called 21:9
  const float width = GUICamera::ScreenWorldWidth() / 5.12f;
  const float height = GUICamera::ScreenWorldHeight() / 3.84f;
  const float up = std::clamp(width, 0.78f * height, 1.3f * height);
  Owner()->SetLocalScale({std::min(width, kMostStretched * up), up, 1});
}

void MoviePoster::AdjustPosition() {
  if (GUICamera::ScreenWorldWidth() / GUICamera::ScreenWorldHeight() > 1.33334f)
    Owner()->SetLocalPosition(0, -0.1f, 0);
}
