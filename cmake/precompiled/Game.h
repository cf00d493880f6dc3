// What nearly every file above the engine reads, compiled once.
#pragma once

#include "Standard.h"
#include "base/Log.h"
#include "base/Signal.h"
#include "base/Text.h"
#include "base/Value.h"
#include "engine/widget/Widget.h"
