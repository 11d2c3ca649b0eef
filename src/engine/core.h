#pragma once
// The vocabulary of all other code: objects and references, checked containers, values, callbacks, text.
#include "engine/core/action.h"
#include "engine/core/classes.h"
#include "engine/core/containers.h"
#include "engine/core/dates.h"
#include "engine/core/log.h"
#include "engine/core/numbers.h"
#include "engine/core/object.h"
#include "engine/core/random.h"
#include "engine/core/signal.h"
#include "engine/core/text.h"
#include "engine/core/value.h"
