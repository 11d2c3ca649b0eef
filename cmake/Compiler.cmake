# How everything is compiled: the language, the warnings and the cached compiler calls.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_SCAN_FOR_MODULES OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

option(STRICT "A warning fails the build" OFF)
option(DEVELOPER "With the developer tools and the choice of the server" OFF)
set(SANITIZE "" CACHE STRING "Sanitizers, such as address,undefined")

add_compile_options(
  -Wall -Wextra
  -Wno-invalid-offsetof            # the member tables of registered classes are made with it
  -Wno-unused-parameter            # handlers keep the signature of their message
  -Wno-missing-field-initializers  # records name only what they set
  -Wno-sign-compare
  -Xclang -fno-pch-timestamp
  -fdebug-compilation-dir=.)
add_link_options(-fuse-ld=lld)

# What is delivered reads files and replies of others: let a slip there end the process instead of steering it.
if(CMAKE_CXX_FLAGS MATCHES "-DNDEBUG")
  add_compile_options(-fstack-protector-strong -D_FORTIFY_SOURCE=2)
  add_link_options(-Wl,-z,relro,-z,now)
endif()

if(DEVELOPER)
  add_compile_definitions(DEVELOPER_BUILD SELECT_SERVER)
endif()

if(SANITIZE)
  add_compile_options(-fsanitize=${SANITIZE} -fno-sanitize-recover=all -fno-omit-frame-pointer)
  add_link_options(-fsanitize=${SANITIZE})
endif()

# tools/compile makes all paths relative, so that clones and worktrees share one compiler cache.
file(RELATIVE_PATH root_from_build ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR})
string(REGEX REPLACE "/$" "" root_from_build "${root_from_build}")
add_compile_options(-fmacro-prefix-map=${root_from_build}/=)
set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/compile ${CMAKE_SOURCE_DIR} ${root_from_build})
if(STRICT)
  list(APPEND CMAKE_CXX_COMPILER_LAUNCHER --strict)
endif()
