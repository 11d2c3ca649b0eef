-- Replaces methods of the game before anything of it is shown.

-- The season stands beside the versions on the splash screen.
local versions
versions = patch("Kiv.UI.SlashPanel", "VersionText", function(panel)
  return versions(panel) .. "   -   Season of the long evenings"
end)
