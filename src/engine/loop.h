#pragma once
// When things run: the frame, its clocks, tasks that wait, operations, timers, work on other threads.
#include "engine/loop/clock.h"
#include "engine/loop/frame.h"
#include "engine/loop/operation.h"
#include "engine/loop/task.h"
#include "engine/loop/timer.h"
#include "engine/loop/workers.h"
