-- Takes part in every frame.

require "Banter"
require "Battle"
require "Invitations"
require "Jewels"

Frames = 0

function Update(seconds, realSeconds)
  Frames = Frames + 1
end
