# Everything that a client of the demo world is delivered with, in one folder: the project file and its content. Beside
# it stands the newer content that the demo server offers.

add_program(sign_content tools/sign_content.cpp pch_game engine)
set(demo_world ${CMAKE_BINARY_DIR}/demo/world)
set(world_folders ${demo_art} ${demo_tables})
foreach(folder texts layouts content)  # the last one has the project file
  if(EXISTS ${CMAKE_SOURCE_DIR}/demo/${folder})
    list(APPEND world_folders ${CMAKE_SOURCE_DIR}/demo/${folder})
    file(GLOB_RECURSE files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/${folder}/*)
    list(APPEND world_files ${files})
  endif()
endforeach()
file(GLOB_RECURSE news CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/news/*)

add_custom_command(OUTPUT ${demo_world}/content/catalogue.json
  COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/join_content ${demo_world} ${world_folders}
          --news ${CMAKE_SOURCE_DIR}/demo/news
  COMMAND sign_content ${CMAKE_BINARY_DIR}/demo/content_key ${demo_world}/news/index.json ${demo_world}/content/content_key.xml
  DEPENDS ${world_files} ${news} ${demo_tables}/gameconfig.json ${demo_art}/catalogue.json sign_content ${CMAKE_SOURCE_DIR}/tools/join_content
  COMMENT "Joining the demo world" VERBATIM)
add_custom_target(demo_world ALL DEPENDS ${demo_world}/content/catalogue.json)
foreach(player test_startup test_features test_battle bench)
  if(TARGET ${player})
    add_dependencies(${player} demo_world)
  endif()
endforeach()
