# Libraries of the system, gathered in the target `libraries`.

find_package(PkgConfig REQUIRED)
pkg_check_modules(SYSTEM REQUIRED IMPORTED_TARGET
  sdl2 SDL2_image epoxy
  libavformat libavcodec libavutil libswscale libswresample
  zlib liblzma libzip openssl lua5.4 freetype2 harfbuzz fribidi)
find_package(Boost 1.81 REQUIRED COMPONENTS json)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::SYSTEM Boost::json Threads::Threads)
# Vectors begin at zero, rotations at none.
target_compile_definitions(libraries INTERFACE GLM_FORCE_CTOR_INIT)
# Compiled once, in engine/net/boost_parts.cpp.
target_compile_definitions(libraries INTERFACE BOOST_ASIO_SEPARATE_COMPILATION BOOST_BEAST_SEPARATE_COMPILATION)
