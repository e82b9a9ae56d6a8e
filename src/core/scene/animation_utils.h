// Plays a clip from its start, or lets it rest on its first or last frame. Without a name it is the default
// clip.
#pragma once

#include <string_view>

class Animation;

namespace AnimationUtils {

void PlayAnim(Animation* animation, std::string_view name = {});
void PlayFirstFrame(Animation* animation, std::string_view name = {});
void PlayLastFrame(Animation* animation, std::string_view name = {});

}  // namespace AnimationUtils
