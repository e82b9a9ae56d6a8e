// More of what text_gauges.h has, for content to come: no template uses them yet.
#pragma once

#include <optional>
#include "engine/object/component.h"
#include "race_scene/hud/gauges/text_gauges.h"

class GearDisplay : public WholeNumberGauge {};
