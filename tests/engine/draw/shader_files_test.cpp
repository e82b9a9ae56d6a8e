#include "engine/base/file.h"
#include "engine/draw/drawing.h"
#include "engine/object/content.h"

// All that the game has, in every form that it can take.
TEST_F(Drawing, TheShadersOfTheGameCompile) {
  const std::vector<std::string> files = ListFiles(Content::Folder() + "/shaders", true);
  EXPECT_FALSE(files.empty());
  for (const std::string& file : files) {
    if (file.starts_with("Common/")) continue;
    const Asset<Shader> shader = Shader::Load(file.substr(0, file.rfind('.')));
    ASSERT_TRUE(shader) << file;
    if (shader->PassCount() == 0) continue;  // there to be included
    EXPECT_THAT(shader->CompileAll(), testing::IsEmpty());
  }
}
