# The models and pictures of the demo world, made by a program of ours into a content folder of their own.

add_program(make_art demo/art pch_game engine)
set(demo_art ${CMAKE_BINARY_DIR}/demo/art)
add_custom_command(OUTPUT ${demo_art}/catalogue.json
  COMMAND make_art ${demo_art}
  DEPENDS make_art
  COMMENT "Making the demo world's art" VERBATIM)
add_custom_target(demo_art ALL DEPENDS ${demo_art}/catalogue.json)
