// Draws a recording:   sound_picture RACE.wav OUT.png
#include "engine/base/file.h"
#include "sound_picture/sound_picture.h"

int main(int count, char** arguments) {
  if (count != 3) {
    std::fputs("sound_picture RACE.wav OUT.png\n", stderr);
    return 2;
  }
  // A file that can't be read goes to ReadWave as empty text. Zero frames are turned away below,
  // since DrawSound spreads the frames over the columns of its picture.
  const std::optional<Wave> wave = ReadWave(ReadFile(arguments[1]).value_or(""));
  if (!wave || wave->Frames == 0) {
    std::fprintf(stderr, "%s holds no 16-bit sound\n", arguments[1]);
    return 1;
  }
  const FileResult written = WriteFile(arguments[2], DrawSound(*wave).ToPng());
  if (!written) std::fprintf(stderr, "%s\n", written.Error().c_str());
  return written ? 0 : 1;
}
