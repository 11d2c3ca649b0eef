# The models, pictures and sounds of the demo world, made by a program of ours into a content folder of their own.

add_program(make_art demo/art pch_engine engine)
set(demo_art ${CMAKE_BINARY_DIR}/demo/art)
add_custom_command(OUTPUT ${demo_art}/catalogue.json
  COMMAND make_art ${demo_art}
  DEPENDS make_art
  COMMENT "Making the demo world's art" VERBATIM)
add_custom_target(demo_art ALL DEPENDS ${demo_art}/catalogue.json)

add_program(check_content tools/check_content.cpp pch_game ${built_rooms})
add_test(NAME demo_art COMMAND check_content ${demo_art} ${CMAKE_BINARY_DIR}/demo/tables/gameconfig.json)
