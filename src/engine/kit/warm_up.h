// Drawing at no size: it hands meshes and pictures to the graphics driver and has their shaders compiled, so that the
// frame in which they are first seen needn't. Behind a loading screen. It does nothing while nobody watches.
#pragma once

#include <string_view>
#include <vector>

#include "engine/object/asset.h"

class Material;
class Renderer;
class Template;
class Texture;

void DrawAtNoSize(const std::vector<Renderer*>& renderers);
void DrawAtNoSize(const Material& ofQuads);
void HandOver(const Texture& texture);  // one that no material names yet
// Loads a template and does so with it; it is ready for as long as the answer is kept. None while nobody watches.
Asset<Template> LoadWarmedUp(std::string_view path);
