# The tables of the demo world, joined into the document that the client reads: a content folder of their own,
# which a test checks.

set(demo_tables ${CMAKE_BINARY_DIR}/demo/tables)
file(GLOB tables CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/demo/tables/*.json ${CMAKE_SOURCE_DIR}/demo/tables/*.py)
file(CONFIGURE OUTPUT ${demo_tables}/catalogue.json CONTENT
  [[{"entries": [{"address": "Export/Config/gameconfig", "kind": "text", "file": "gameconfig.json"}]}
]] @ONLY)
add_custom_command(OUTPUT ${demo_tables}/gameconfig.json
  COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/join_tables ${CMAKE_SOURCE_DIR}/demo/tables ${demo_tables}/gameconfig.json
  DEPENDS ${tables} ${CMAKE_SOURCE_DIR}/tools/join_tables
  COMMENT "Joining the demo tables" VERBATIM)
add_custom_target(demo_tables ALL DEPENDS ${demo_tables}/gameconfig.json)

add_program(check_tables tools/check_tables.cpp pch_game ${built_rooms})
add_test(NAME demo_tables COMMAND check_tables ${demo_tables}/gameconfig.json)
add_dependencies(demo demo_tables)  # the demo server reads them too
