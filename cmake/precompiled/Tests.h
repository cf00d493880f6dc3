// What nearly every test reads, compiled once.
#pragma once

#include <gmock/gmock.h>

#include "Game.h"
