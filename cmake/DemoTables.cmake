# The tables of the demo world, joined into the document that the client reads, and checked as a test.

set(demo_tables ${CMAKE_BINARY_DIR}/demo/gameconfig.json)
file(GLOB tables CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/tables/*.json)
add_custom_command(OUTPUT ${demo_tables}
  COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/join_tables ${CMAKE_SOURCE_DIR}/demo/tables ${demo_tables}
  DEPENDS ${tables} ${CMAKE_SOURCE_DIR}/tools/join_tables
  COMMENT "Joining the demo tables" VERBATIM)
add_custom_target(demo_tables ALL DEPENDS ${demo_tables})

add_program(check_tables tools/check_tables.cpp pch_game ${built_rooms})
add_test(NAME demo_tables COMMAND check_tables ${demo_tables})
