#pragma once

// What the frame asks of the other parts of this module.
namespace engine::loop {

void stepTasks();
void endFrameTasks();
void endAllTasks();

void stepTimers();
void endAllTimers();

void deliverResults();
void endAllWork();

}  // namespace engine::loop
