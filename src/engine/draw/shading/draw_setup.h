// Drivers compile at the first draw, and those that draw in software do so anew for each sort of texture and of target.
// A setup is one line that names all that this depends on, so that it can be drawn once before it is needed:
//
//   UI 0 0 +CLIP quads _MainTex=Rgba8,Clamp,Linear,4,4 >Rgba8,depth,0
//
// These are shader, pass, detail, features, vertices, textures (any size stands for all that are, or aren't, a power
// of two), and the target with its samples.
#pragma once

#include <set>
#include <string>
#include <string_view>

class DrawSetup {
 public:
  // Draws it at no size, with stand-ins. What names a shader that is gone does nothing.
  static void Rehearse(std::string_view line);

  // From now on the setup of every draw goes in there, but for rehearsals; null ends that.
  static void NoteInto(std::set<std::string>* setups);
};
