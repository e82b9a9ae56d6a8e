// Room in the atlas, made ahead of need: a new page takes several frames' time where memory is slow to come.
#pragma once

void MakeAllAtlasPages();  // as many as it usually comes to; the driver gets them, too
