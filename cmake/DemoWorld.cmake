# Everything that a client of the demo world is delivered with, in one folder: the project file and its content. Beside
# it stands the newer content that the demo server offers.

add_program(sign_content tools/sign_content.cpp pch_engine engine)
set(demo_world ${CMAKE_BINARY_DIR}/demo/world)
set(demo_texts ${CMAKE_BINARY_DIR}/demo/texts)
set(world_folders ${demo_art} ${demo_tables} ${demo_texts} ${CMAKE_SOURCE_DIR}/demo/content)  # the last has the project file
file(GLOB_RECURSE world_files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/content/*)
file(GLOB_RECURSE texts CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/texts/*)
file(GLOB_RECURSE news CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/news/*)

add_custom_command(OUTPUT ${demo_texts}/catalogue.json
  COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/join_texts ${CMAKE_SOURCE_DIR}/demo/texts ${demo_texts}
  DEPENDS ${texts} ${CMAKE_SOURCE_DIR}/tools/join_texts
  COMMENT "Joining the demo texts" VERBATIM)
add_test(NAME demo_texts COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/check_texts ${CMAKE_SOURCE_DIR}/demo/texts
         ${demo_tables}/gameconfig.json ${CMAKE_SOURCE_DIR}/demo/content ${CMAKE_SOURCE_DIR}/demo/server
         ${CMAKE_SOURCE_DIR}/src)

add_custom_command(OUTPUT ${demo_world}/content/catalogue.json
  COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/join_content ${demo_world} ${world_folders}
          --news ${CMAKE_SOURCE_DIR}/demo/news
  COMMAND sign_content --new-key ${CMAKE_BINARY_DIR}/demo/content_key ${demo_world}/news/index.json ${demo_world}/content/content_key.xml
  DEPENDS ${world_files} ${news} ${demo_tables}/gameconfig.json ${demo_art}/catalogue.json ${demo_texts}/catalogue.json
          sign_content ${CMAKE_SOURCE_DIR}/tools/join_content
  COMMENT "Joining the demo world" VERBATIM)
add_custom_target(demo_world ALL DEPENDS ${demo_world}/content/catalogue.json)
foreach(player test_core test_assets test_ui test_battle test_features test_startup test_client bench)
  add_dependencies(${player} demo_world)
endforeach()
