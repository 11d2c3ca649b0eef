-- Texts to tables and back. Objects and arrays are both tables; an empty one is written as an array.

local Json = {}

local escapes = { ['"'] = '\\"', ["\\"] = "\\\\", ["\n"] = "\\n", ["\r"] = "\\r", ["\t"] = "\\t" }

local function quote(text)
  return '"' .. text:gsub('[%c"\\]', function(c) return escapes[c] or ("\\u%04x"):format(c:byte()) end) .. '"'
end

function Json.write(value)
  if type(value) == "string" then return quote(value) end
  if type(value) ~= "table" then return tostring(value) end
  local parts = {}
  if #value > 0 or next(value) == nil then
    for i, each in ipairs(value) do parts[i] = Json.write(each) end
    return "[" .. table.concat(parts, ",") .. "]"
  end
  for name, each in pairs(value) do parts[#parts + 1] = quote(name) .. ":" .. Json.write(each) end
  table.sort(parts)  -- the same table always gives the same text
  return "{" .. table.concat(parts, ",") .. "}"
end

local letters = { n = "\n", r = "\r", t = "\t", b = "\b", f = "\f" }
local words = { ["true"] = true, ["false"] = false }

local readValue

local function skip(text, at) return text:find("%S", at) or #text + 1 end

local function readText(text, at)
  local parts = {}
  while true do
    local stop = assert(text:find('["\\]', at), "a text has no end")
    parts[#parts + 1] = text:sub(at, stop - 1)
    if text:sub(stop, stop) == '"' then return table.concat(parts), stop + 1 end
    local letter = text:sub(stop + 1, stop + 1)
    if letter == "u" then
      parts[#parts + 1] = utf8.char(tonumber(text:sub(stop + 2, stop + 5), 16))
      at = stop + 6
    else
      parts[#parts + 1] = letters[letter] or letter
      at = stop + 2
    end
  end
end

-- Calls `each` at the begin of every element; it answers where the element ends.
local function readMany(text, at, close, each)
  at = skip(text, at)
  if text:sub(at, at) == close then return at + 1 end
  while true do
    at = skip(text, each(skip(text, at)))
    local mark = text:sub(at, at)
    if mark == close then return at + 1 end
    assert(mark == ",", "a comma is missing")
    at = at + 1
  end
end

function readValue(text, at)
  local first = text:sub(at, at)
  if first == '"' then return readText(text, at + 1) end
  local result = {}
  if first == "[" then
    return result, readMany(text, at + 1, "]", function(from)
      result[#result + 1], from = readValue(text, from)
      return from
    end)
  end
  if first == "{" then
    return result, readMany(text, at + 1, "}", function(from)
      local name, colon = readText(text, from + 1)
      result[name], from = readValue(text, skip(text, skip(text, colon) + 1))
      return from
    end)
  end
  local _, stop, word = text:find("^([%w%.%+%-]+)", at)
  assert(word, "a value is missing")
  if words[word] ~= nil then return words[word], stop + 1 end
  return tonumber(word), stop + 1  -- null is nil
end

function Json.read(text) return (readValue(text, skip(text, 1))) end

return Json
