#pragma once

/// For tests that are not about a new player: until the client ends, both guides are switched off, and dramas
/// and the news of opened functions are tapped away as they come.
void keepTheOpeningAway();
