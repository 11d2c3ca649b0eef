-- The home panel has a button for entering an invitation code, and leaves it to scripts when that shows: here
-- in a player's first days, until he has named his inviter.

local DAY = 86400
local DAYS_TO_ENTER = 3

local function isLeap(year)
  return year % 4 == 0 and (year % 100 ~= 0 or year % 400 == 0)
end

-- Seconds since 1970 as the game reads dates. The server of this world stands in UTC.
local function dateOf(seconds)
  local day, year, month = seconds // DAY, 1970, 1
  while true do
    local length = ({31, isLeap(year) and 29 or 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31})[month]
    if day < length then break end
    day, year, month = day - length, year + month // 12, month % 12 + 1
  end
  return string.format("%04d-%02d-%02d %02d:%02d:%02d", year, month, day + 1,
    seconds // 3600 % 24, seconds // 60 % 60, seconds % 60)
end

local setAccount
setAccount = patch("Kiv.UI.HomePanel", "SetGameAccount", function(panel, account)
  setAccount(panel, account)
  local days = account.flags.isInvited == 0 and DAYS_TO_ENTER or 0
  panel.invitedFinishTime = dateOf(account.registerTime // 1000 + days * DAY)
  panel.showInvitedTime = true
end)
