find_package(Threads REQUIRED)
find_package(PkgConfig REQUIRED)

find_package(simdjson REQUIRED)
pkg_check_modules(Drawing REQUIRED IMPORTED_TARGET sdl2 epoxy freetype2 stb)
pkg_check_modules(Sound REQUIRED IMPORTED_TARGET openal sndfile)
pkg_check_modules(Network REQUIRED IMPORTED_TARGET libcurl zlib libcrypto)
find_library(TINYGLTF tinygltf REQUIRED)
