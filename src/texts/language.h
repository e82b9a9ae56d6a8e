// The languages that texts and numbers know.
#pragma once

#include "engine/base/reflect.h"

ENUM(ISO6391, NONE, EN, FR, DE, ES, IT, RU, JA, ZH, PT_BR, KO)
