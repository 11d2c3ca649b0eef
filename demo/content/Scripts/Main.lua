-- Takes part in every frame.

require "Battle"

Frames = 0

function Update(seconds, realSeconds)
  Frames = Frames + 1
end
