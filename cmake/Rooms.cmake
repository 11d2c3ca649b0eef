# A room is a folder of src/ and becomes one object library. Object libraries, because classes and patch
# points register themselves in static initialisers, which the linker would drop from an archive.

add_library(common INTERFACE)
target_include_directories(common INTERFACE ${CMAKE_BINARY_DIR}/woven ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
target_link_libraries(common INTERFACE libraries)

set(built_rooms "")  # those that have sources, lowest first

# Precompiled headers are shared: one for the engine, one for the rooms that the game stands on, and one for those
# with its screens, which nearly all include the same. Each is there once more for tests. The ids of messages are
# left out: they change often.
function(add_precompiled_headers)
  set(engine <engine/pch.h>)
  set(game <framework/Prelude.h> <engine/anim.h> <engine/assets.h> <engine/data.h> <engine/input.h> <engine/net.h>
    <engine/ui.h> <engine/core/class_tables.h>
    <engine/script/patch.h> <engine/script/calls.h>)  # the last two for woven copies
  set(screens ${game} <config/GameConfigMgr.h> <core/AccountModel.h>
    <framework/messages/NotifyHelper.h> <ui/common.h>)
  foreach(kind engine game screens)
    add_precompiled(pch_${kind} ${${kind}})
    add_precompiled(pch_${kind}_tests ${${kind}} <gmock/gmock.h> <gtest/gtest.h>)
  endforeach()
endfunction()

function(precompiled_for room out)
  if(room STREQUAL engine)
    set(${out} pch_engine PARENT_SCOPE)
  elseif(room MATCHES "^(framework|config|net|core|assets)$")
    set(${out} pch_game PARENT_SCOPE)
  else()
    set(${out} pch_screens PARENT_SCOPE)
  endif()
endfunction()

function(add_precompiled name)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/stubs/${name}.cpp CONTENT "")
  add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/stubs/${name}.cpp)
  target_precompile_headers(${name} PRIVATE ${ARGN})
  use_common(${name})
endfunction()

function(use_common target)
  target_link_libraries(${target} PRIVATE common)
  if(TARGET weave)
    add_dependencies(${target} weave)
  endif()
endfunction()

function(add_room room)
  room_sources(${room} sources)
  if(NOT sources)
    return()
  endif()
  add_library(${room} OBJECT ${sources})
  use_common(${room})
  # The slowest files by far use nothing of the engine: without its precompiled header a change there does not
  # reach them.
  foreach(file network exchange socket_line boost_parts)
    set_source_files_properties(${CMAKE_SOURCE_DIR}/src/engine/net/${file}.cpp PROPERTIES SKIP_PRECOMPILE_HEADERS ON)
  endforeach()
  precompiled_for(${room} precompiled)
  target_precompile_headers(${room} REUSE_FROM ${precompiled})
  list(APPEND built_rooms ${room})
  set(built_rooms ${built_rooms} PARENT_SCOPE)
endfunction()

# A program from a file or a folder, linked with the given rooms.
function(add_program name from precompiled)
  if(IS_DIRECTORY ${CMAKE_SOURCE_DIR}/${from})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${from}/*.cpp)
  else()
    file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${from})
  endif()
  use_woven_copies(sources)
  if(NOT sources)
    return()
  endif()
  add_executable(${name} ${sources})
  use_common(${name})
  target_precompile_headers(${name} REUSE_FROM ${precompiled})
  target_link_libraries(${name} PRIVATE ${ARGN})
endfunction()

# The game server of the demo world is a program, and runs inside the tests of every room that talks to it.
function(add_demo_server)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/server/*.cpp)
  list(REMOVE_ITEM sources ${CMAKE_SOURCE_DIR}/demo/server/main.cpp)
  add_library(demo OBJECT ${sources})
  use_common(demo)
  target_precompile_headers(demo REUSE_FROM pch_engine)
  add_program(demo_server demo/server/main.cpp pch_engine demo ${built_rooms})
endfunction()

# What plays the whole client, for its tests and for the measures.
function(add_client_fixture)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/support/client/*.cpp)
  add_library(client_fixture OBJECT ${sources})
  use_common(client_fixture)
  target_precompile_headers(client_fixture REUSE_FROM pch_screens_tests)
  target_link_libraries(client_fixture PUBLIC $<LINK_ONLY:GTest::gtest>)
endfunction()

# test_<room> from tests/<room>/, linked with the room and those below it; "client" stands above them all. Helpers in
# tests/support/ go into every test program, those in tests/support/<room>/ into the tests of that room and above.
function(add_room_tests room)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${room}/*.cpp)
  if(NOT sources)
    return()
  endif()
  file(GLOB support CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/support/*.cpp)
  set(linked "")
  foreach(lower IN LISTS all_rooms ITEMS client)
    if(lower IN_LIST built_rooms)
      list(APPEND linked ${lower})
    endif()
    if(lower STREQUAL client)
      list(APPEND linked client_fixture)
      break()
    endif()
    file(GLOB_RECURSE more CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/support/${lower}/*.cpp)
    if(lower STREQUAL engine)  # system headers there know another UI than the game's namespace
      set_source_files_properties(${more} PROPERTIES SKIP_PRECOMPILE_HEADERS ON)
    endif()
    list(APPEND support ${more})
    if(lower STREQUAL net)
      list(APPEND linked demo)
    endif()
    if(lower STREQUAL room)
      break()
    endif()
  endforeach()

  if(room STREQUAL startup AND DEVELOPER)  # its table of scenes has their rows
    list(APPEND linked devtools)
  endif()

  add_executable(test_${room} ${sources} ${support})
  use_common(test_${room})
  precompiled_for(${room} precompiled)
  target_precompile_headers(test_${room} REUSE_FROM ${precompiled}_tests)
  target_link_libraries(test_${room} PRIVATE ${linked} $<LINK_ONLY:GTest::gmock_main>)
  add_test_shards(test_${room})
endfunction()

# A test program runs as several ctest entries side by side, each bounded in time.
function(add_test_shards program)
  add_dependencies(tests ${program})
  set(shards 4)
  if(program STREQUAL test_client)
    set(shards 24)
  endif()
  foreach(shard RANGE 1 ${shards})
    math(EXPR index "${shard} - 1")
    add_test(NAME ${program}.${shard} COMMAND ${program} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(${program}.${shard} PROPERTIES TIMEOUT 1800
      ENVIRONMENT "GTEST_TOTAL_SHARDS=${shards};GTEST_SHARD_INDEX=${index}")
  endforeach()
endfunction()
