-- Replaces methods of the game before anything of it is shown.

-- The season stands beside the versions on the splash screen.
local versions
versions = patch("Kiv.UI.SlashPanel", "VersionText", function(panel)
  local texts = class("LumoEngine.UI.Extensions.LanguageMgr").Instance()
  return versions(panel) .. "   -   " .. texts:GetLangText("TEXT_SEASON_HARVEST")
end)
