# Patch points: all rooms but the engine are compiled from copies that tools/weave keeps up to date in the build
# folder. `common` finds the woven headers first.

find_program(PYTHON python3 REQUIRED)
file(GLOB weave_tool CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/weave/*.py)

# The sources that the weaver adds for headers without one: one for each room, and one for each feature.
function(added_sources out)
  set(added "")
  foreach(file IN LISTS ARGN)
    if(file MATCHES "^(features/[^/]+|[^/]+)/")
      list(APPEND added ${CMAKE_MATCH_1}/woven_calls.cpp)
    endif()
  endforeach()
  list(REMOVE_DUPLICATES added)
  set(${out} ${added} PARENT_SCOPE)
endfunction()

# A target that weaves the given files, named as seen from the root folder. Only what changed is read again, and
# copies that stay the same are left alone, so nothing else is compiled.
function(add_weaving target root output)
  set(sources ${ARGN})
  list(TRANSFORM sources PREPEND ${root}/)
  added_sources(added ${ARGN})
  set(copies ${ARGN} ${added})
  list(TRANSFORM copies PREPEND ${output}/)

  string(REPLACE ";" "\n" names "${ARGN}")
  file(CONFIGURE OUTPUT ${output}.txt CONTENT "${names}\n" @ONLY)
  file(RELATIVE_PATH line ${CMAKE_BINARY_DIR} ${root})
  add_custom_command(OUTPUT ${copies}
    COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/weave --root ${root} --output ${output} --line ${line}/ --files ${output}.txt
    DEPENDS ${sources} ${weave_tool} ${output}.txt
    COMMENT "Weaving patch points" VERBATIM)
  add_custom_target(${target} DEPENDS ${copies})
endfunction()

set(woven_rooms ${all_rooms})
list(REMOVE_ITEM woven_rooms engine)
set(woven_patterns ${woven_rooms})
list(TRANSFORM woven_patterns PREPEND ${CMAKE_SOURCE_DIR}/src/)
set(woven_headers ${woven_patterns})
list(TRANSFORM woven_patterns APPEND /*.cpp)
list(TRANSFORM woven_headers APPEND /*.h)
file(GLOB_RECURSE woven_files RELATIVE ${CMAKE_SOURCE_DIR}/src CONFIGURE_DEPENDS ${woven_headers} ${woven_patterns})
file(GLOB main RELATIVE ${CMAKE_SOURCE_DIR}/src CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/main.cpp)
list(APPEND woven_files ${main})
if(woven_files)
  add_weaving(weave ${CMAKE_SOURCE_DIR}/src ${CMAKE_BINARY_DIR}/woven ${woven_files})
endif()

# Scripts use what is public in these headers of the engine, but cannot replace it.
set(open_headers anim/animator.h assets/asset.h input/pointer.h loop/operation.h render/camera.h
  scene/collider.h scene/component.h scene/node.h scene/template.h
  ui/canvas.h ui/clicks.h ui/dropdown.h ui/image.h ui/input_field.h ui/layout.h ui/rect.h ui/scroll_view.h
  ui/slider.h ui/text.h ui/toggle.h ui/view.h)
list(TRANSFORM open_headers PREPEND engine/)
string(REPLACE ";" "\n" names "${open_headers}")
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/open.txt CONTENT "${names}\n" @ONLY)
list(TRANSFORM open_headers PREPEND ${CMAKE_SOURCE_DIR}/src/)
set(open_engine ${CMAKE_BINARY_DIR}/woven/open_engine.cpp)
add_custom_command(OUTPUT ${open_engine}
  COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/weave --root ${CMAKE_SOURCE_DIR}/src --output ${CMAKE_BINARY_DIR}/woven
    --files ${CMAKE_BINARY_DIR}/open.txt --open open_engine.cpp
  DEPENDS ${open_headers} ${weave_tool} ${CMAKE_BINARY_DIR}/open.txt
  COMMENT "Opening the engine to scripts" VERBATIM)

# Editors shall open the sources, not their copies.
add_custom_command(OUTPUT ${CMAKE_SOURCE_DIR}/compile_commands.json
  COMMAND ${CMAKE_SOURCE_DIR}/tools/editor_commands ${CMAKE_BINARY_DIR}
  DEPENDS ${CMAKE_BINARY_DIR}/compile_commands.json ${CMAKE_SOURCE_DIR}/tools/editor_commands
  COMMENT "Telling editors how the sources are compiled" VERBATIM)
add_custom_target(editor_commands DEPENDS ${CMAKE_SOURCE_DIR}/compile_commands.json)
add_dependencies(weave editor_commands)

# The files to compile for a room.
function(room_sources room out)
  if(room STREQUAL engine)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${room}/*.cpp)
    list(APPEND sources ${open_engine})
  else()
    set(sources ${woven_files})
    list(FILTER sources INCLUDE REGEX "^${room}/")
    added_sources(added ${sources})
    list(FILTER sources INCLUDE REGEX "\\.cpp$")
    if(sources)
      list(APPEND sources ${added})
      list(TRANSFORM sources PREPEND ${CMAKE_BINARY_DIR}/woven/)
    endif()
  endif()
  set(${out} ${sources} PARENT_SCOPE)
endfunction()

# Replaces sources in a list by their woven copies, where they have one.
function(use_woven_copies list)
  set(copies "")
  foreach(source IN LISTS ${list})
    file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR}/src ${source})
    if(name IN_LIST woven_files)
      set(source ${CMAKE_BINARY_DIR}/woven/${name})
    endif()
    list(APPEND copies ${source})
  endforeach()
  set(${list} ${copies} PARENT_SCOPE)
endfunction()

# test_weave: small samples of C++, woven as a room is, and the tests that replace and call their methods.
function(add_weave_tests)
  set(tests ${CMAKE_SOURCE_DIR}/tests)
  file(GLOB_RECURSE samples RELATIVE ${tests} CONFIGURE_DEPENDS ${tests}/weave/samples/*.h ${tests}/weave/samples/*.cpp)
  file(GLOB sources CONFIGURE_DEPENDS ${tests}/weave/*.cpp)
  set(output ${CMAKE_BINARY_DIR}/woven_tests)
  add_weaving(weave_tests ${tests} ${output} ${samples})

  list(FILTER samples INCLUDE REGEX "\\.cpp$")
  list(APPEND samples weave/woven_calls.cpp)
  list(TRANSFORM samples PREPEND ${output}/)
  add_executable(test_weave ${samples} ${sources})
  target_include_directories(test_weave PRIVATE ${output})
  use_common(test_weave)
  add_dependencies(test_weave weave_tests)
  target_precompile_headers(test_weave REUSE_FROM pch_engine_tests)
  target_link_libraries(test_weave PRIVATE engine $<LINK_ONLY:GTest::gmock_main>)
  add_test_shards(test_weave)
  add_test(NAME weave_tool COMMAND ${PYTHON} ${tests}/weave/tool_test.py)
endfunction()
