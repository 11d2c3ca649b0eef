# The models, pictures and sounds of the demo world, made by a program of ours into a content folder of their own.

# Optimised in every preset, which rules out the shared precompiled header: else it paints for minutes.
file(GLOB_RECURSE art_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/art/*.cpp)
add_executable(make_art ${art_sources})
use_common(make_art)
target_compile_options(make_art PRIVATE -O2 -fno-sanitize=all)
target_precompile_headers(make_art PRIVATE <engine/pch.h>)
target_link_libraries(make_art PRIVATE engine)

set(demo_art ${CMAKE_BINARY_DIR}/demo/art)
set(demo_theme ${CMAKE_SOURCE_DIR}/demo/content/UI/Theme.json)
add_custom_command(OUTPUT ${demo_art}/catalogue.json
  COMMAND make_art ${demo_art} ${demo_theme}
  DEPENDS make_art ${demo_theme}
  COMMENT "Making the demo world's art" VERBATIM)
add_custom_target(demo_art ALL DEPENDS ${demo_art}/catalogue.json)

add_program(check_content tools/check_content.cpp pch_game ${built_rooms})
add_test(NAME demo_art COMMAND check_content ${demo_art} ${CMAKE_BINARY_DIR}/demo/tables/gameconfig.json)
