// What is clear in a picture has a colour, too, which shows at the edges when the picture is drawn larger or smaller.
#pragma once

#include "engine/draw/pictures/image.h"

// Gives clear pixels the colour of their neighbours. For pictures whose alpha is their shape; masks are left alone.
void SpreadEdges(Image& image);
