-- Takes part in every frame.

Frames = 0

function Update(seconds, realSeconds)
  Frames = Frames + 1
end
