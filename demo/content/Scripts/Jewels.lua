-- The screen on which jewels are set into equipment. The client has only its widgets and its requests; the bag
-- leads here by a jump point.

local SCREEN = "UI.View.UIJewelSocketPanel"
local SOCKETS, SOCKET_PRICE = 3, 500 -- as the server has them; each socket costs that much more than the last
local WEAPON = 11 -- the category of the first slot

class("LumoSDK.Mvc.ScriptViews").Declare(SCREEN, "UI/Equipment", "JewelSocketPanel")

local function tables() return class("Kiv.Config.GameConfigMgr").Instance() end
local function find(name) return class("LumoSDK.Core.Framework").Instance().mvc:Find(name) end
local function say(key) return class("LumoEngine.UI.Extensions.LanguageMgr").Instance():GetLangText(key) end

-- Tells what is missing, and where it can be had.
local function offer(lack)
  local missing = class("Kiv.Model.Domain.CombineNeedItemData")(lack)
  find("Kiv.Models.ArmoryModel").notifier:SendNotify("SHOW_LACK_ITEM", { missing })
end

-- Widgets that the bindings don't name

local function write(node, text) node:component("engine.Text").text = text end
local function showIcon(node, icon) node:component("Kiv.UI.ImageLoader"):Load("Icon/" .. icon) end
local function onTap(node, action) node:component("engine.Button").clicked:set(action) end

-- The layout has the rows "Row1", "Row2" and so on; those without an entry are hidden.
local function fillRows(place, entries, show)
  for number = 1, place:childCount() do
    local row = place:child("Row" .. number)
    if not row then return end
    row:setActive(entries[number] ~= nil)
    if entries[number] then show(row, entries[number]) end
  end
end

local function jewelIn(socket) return socket and socket.item > 0 and tables():FindItem(socket.item) or nil end

local function effectOf(jewel) return "+" .. jewel.attrValue .. " " .. jewel.AttrNickName end

-- A socket that is still closed may lie before an open one, so their list can have gaps.
local function emptySocket(piece)
  for number = 1, SOCKETS do
    local socket = piece.sockets[number]
    if socket and not jewelIn(socket) then return number end
  end
end

local function openSockets(piece)
  local count = 0
  for _ in pairs(piece.sockets) do count = count + 1 end
  return count
end

local Screen = {}
Screen.__index = Screen

-- The list of pieces

function Screen:list(tab)
  local model = find("Kiv.Models.EquipmentModel")
  local pieces = {}
  for _, piece in ipairs(model:bagEquipments()) do
    local row = piece:Config()
    if row and not piece:isFashion() and (tab == 0 or row.type == WEAPON + tab - 1) then pieces[#pieces + 1] = piece end
  end
  local order = class("Kiv.Models.EquipmentModel").SortForJewel
  table.sort(pieces, function(a, b) return order(a, b) < 0 end)
  for index, toggle in ipairs(self.view.EquipFilterPanel) do toggle:Checked(index - 1 == tab, false) end
  self.piece = pieces[1]
  self.view.Scroller:ClearItems(false)
  self.view.Scroller:SetData(pieces, false, false)
  self:refresh()
end

function Screen:showCell(cell)
  local piece = cell:Data()
  local row = piece:Config()
  cell.Text.text = row.name
  showIcon(cell.ImgIcon:node(), row.icon)
  cell.ItemBg:ChangeClipByIndex(row.bgColor - 1)
  cell.Frame:ChangeClipByIndex(row.frameColor - 1)
  cell.ImgEnhance:setActive(piece.enhanceLevel > 0)
  cell.TxtEnhance.text = "+" .. piece.enhanceLevel
  cell.ImgWear:setActive(piece.forEquip)
  cell.ImgNew:setActive(piece.IsNew and not piece.forEquip)
  cell.ImgHalo:setActive(piece.id == self.piece.id)
  for number = 1, SOCKETS do
    local place, socket = cell.JewePanel:child("Socket" .. number), piece.sockets[number]
    place:setActive(socket ~= nil)
    place:child("Jewel"):setActive(jewelIn(socket) ~= nil)
    if jewelIn(socket) then showIcon(place:child("Jewel"), jewelIn(socket).icon) end
  end
  onTap(cell.ImgBg:node(), function() self:choose(piece) end)
end

function Screen:choose(piece)
  self.piece = piece
  self:refresh()
end

-- The chosen piece

function Screen:refresh()
  local view, piece = self.view, self.piece
  if not alive(view) then return end
  write(view:node():child("Coin/Amount"), tostring(find("Kiv.Models.AccountModel").GameAccount.coin))
  view.EmptyPanel:setActive(piece == nil)
  if not piece then return end
  for _, cell in ipairs(view.Scroller:GetItems()) do self:showCell(cell) end
  write(view.MainPanel:child("Name"), piece:Config().name)
  showIcon(view.ImgEquipment:node(), piece:Config().icon)
  for number, cell in ipairs(self.sockets) do
    cell:SetData(piece.sockets[number])
    cell.Add:node():setActive(piece.sockets[number] ~= nil and not jewelIn(piece.sockets[number]))
  end
  local hint = openSockets(piece) < SOCKETS and "TEXT_JEWEL_HINT_OPEN" or "TEXT_JEWEL_HINT_FULL"
  write(view.MainPanel:child("Hint"), emptySocket(piece) and "TEXT_JEWEL_HINT_SET" or hint)
  self:showAttributes()
  self:showKinds()
  if self.kind then self:showGrades() end
end

function Screen:showAttributes()
  local piece, jewels = self.piece, {}
  fillRows(self.view.ShortAttrs, piece:FixedAttrs(), function(row, attribute)
    local name = tables():FindAttrName(attribute.id)
    local value = attribute.value + piece:GetAttrEnhanceAdd(piece.enhanceLevel, attribute.id)
    write(row:child("Name"), name.nickName)
    write(row:child("Value"), class("Kiv.Config.ConfigExtentions").ToNumString(name, value))
  end)
  for _, socket in pairs(piece.sockets) do jewels[#jewels + 1] = jewelIn(socket) end
  fillRows(self.view.LongAttrs, jewels, function(row, jewel)
    write(row:child("Name"), jewel.name)
    write(row:child("Value"), effectOf(jewel))
  end)
end

function Screen:showJewels(wanted)
  self.view.JewelPanel:setActive(wanted)
  self.view.InfoPanel:setActive(not wanted)
  write(self.view.BtnSwitch:node():child("Label"), wanted and "TEXT_SHOW_ATTRIBUTES" or "TEXT_SHOW_JEWELS")
end

-- Sockets

function Screen:request(question, message, ...)
  local values = { ... }
  class("Kiv.UI.Ask").Confirm(question, function()
    find("Kiv.Models.ArmoryModel").notifier:SendNotify(message, function() self:refresh() end, table.unpack(values))
  end)
end

function Screen:socketTapped(number)
  local piece = self.piece
  local socket = piece.sockets[number]
  if not socket then
    local price, coins = SOCKET_PRICE * (openSockets(piece) + 1), find("Kiv.Models.AccountModel").GameAccount.coin
    if coins < price then return offer { resource = "COIN", num = price, ownedNum = coins } end
    self:request((say("TEXT_OPEN_SOCKET"):gsub("{0}", tostring(price))), "C2S_AddSlot", piece.id)
  elseif jewelIn(socket) then
    self:request("TEXT_TAKE_OUT_JEWEL", "C2S_ResetSlot", piece.id, number - 1)
  else
    self:showJewels(true)
  end
end

-- Jewels: first the kind, then the grade

local function showJewel(row, jewel, owned, action)
  showIcon(row:child("Icon"), jewel.icon)
  write(row:child("Name"), jewel.name)
  write(row:child("Value"), effectOf(jewel))
  write(row:child("Owned"), "x" .. owned)
  onTap(row, action)
end

local function grades(kind) return tables():FindItems(kind.type, kind.subType, kind.attr, 0) end

-- A kind shows as the best jewel of it in the bag.
function Screen:showKinds()
  local bag = find("Kiv.Models.InventoryModel")
  local kinds = find("Kiv.Models.EquipmentModel"):GetEquipmentJewelTypes(self.piece:Config())
  fillRows(self.view.JewelTypePanel, kinds, function(row, kind)
    local best = bag:FindBestRuneInBag(kind)
    local jewel = best and best:Config() or grades(kind)[1]
    showJewel(row, jewel, bag:FindItemAmountByConfig(jewel.id), function() self:chooseKind(kind) end)
  end)
end

function Screen:chooseKind(kind)
  if not emptySocket(self.piece) then return class("Kiv.UI.Ask").Tell("TEXT_NO_EMPTY_SOCKET") end
  self.kind = kind
  self:showGrades()
  self.view.JewelLevelPanel:node():setActive(true)
end

function Screen:showGrades()
  fillRows(self.view.JewelLevelsContent, grades(self.kind), function(row, jewel)
    local owned = find("Kiv.Models.InventoryModel"):FindItemAmountByConfig(jewel.id)
    showJewel(row, jewel, owned, function() self:set(jewel, owned) end)
  end)
end

function Screen:set(jewel, owned)
  if owned == 0 then return offer { itemId = jewel.id, num = 1 } end
  self.view.JewelLevelPanel:node():setActive(false)
  find("Kiv.Models.ArmoryModel").notifier:SendNotify("C2S_AddRune", function() self:refresh() end,
    self.piece.id, jewel.id, emptySocket(self.piece) - 1)
end

-- Opening

function Screen:wire()
  local view = self.view
  onTap(view:node():child("BtnClose"), function() view:viewManager():CloseView(view) end)
  onTap(view.JewelLevelPanel:node(), function() view.JewelLevelPanel:node():setActive(false) end)
  view.BtnSwitch.clicked:set(function() self:showJewels(not view.JewelPanel:active()) end)
  view.Scroller:ItemPrototype("UI.View.UIJewelSocketEquipItem")
  view.Scroller.OnItemInit:set(function(cell) self:showCell(cell) end)
  for index, toggle in ipairs(view.EquipFilterPanel) do
    toggle.OnChange = function() self:list(index - 1) end
  end
  for number = 1, SOCKETS do
    local place = view.MainPanel:child("Sockets/Socket" .. number)
    self.sockets[number] = view:viewManager():Bind("Kiv.UI.ArmorySocketItem", place)
    onTap(place, function() self:socketTapped(number) end)
  end
end

local opening, open
for _, news in ipairs { "C2S_Sync_Item", "C2S_Sync_Basic" } do -- as when the shop above has sold something
  class("Kiv.Notify.NotifyHelper").ReceiveByName(news, function() if open then open:refresh() end end)
end
class("Kiv.Notify.NotifyHelper").ReceiveByName("SHOW_JEWEL_SOCKET", function()
  if opening and not opening.isDone then return end
  opening = find("Kiv.Utils.MVCViewManager"):ShowView(SCREEN)
  opening.onStart = function(view)
    open = setmetatable({ view = view, sockets = {} }, Screen)
    open:wire()
    open:list(0)
    opening = nil
  end
end)
