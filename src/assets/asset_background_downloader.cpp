/*
 * Holds only the component's macro line; its methods are defined in the header.
 */
#include "assets/asset_background_downloader.h"

COMPONENT(AssetBackgroundDownloader)
