set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})
if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE Release)
endif()
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1")

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
    add_compile_options($<$<CXX_COMPILER_ID:GNU>:-fpch-preprocess>
        "$<$<CXX_COMPILER_ID:Clang>:SHELL:-Xclang -fno-pch-timestamp>")
endif()
find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()
add_link_options(LINKER:--as-needed)

# Table rows name only the fields that differ from the defaults.
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND CMAKE_CXX_COMPILER_VERSION VERSION_LESS 13)
    add_compile_options(-Wno-restrict) # fires inside std::string's own operator+
endif()
if(VURO_WARNINGS_ARE_ERRORS)
    add_compile_options(-Werror)
endif()

# Linked by everything but the build tools, which stay fast in every kind of build.
add_library(vuro_checks INTERFACE)
if(VURO_SANITIZE)
    target_compile_options(vuro_checks INTERFACE
        -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer -fPIC)
    target_link_options(vuro_checks INTERFACE
        -fsanitize=address,undefined LINKER:-z,defs LINKER:-Bsymbolic-functions)
    target_compile_definitions(vuro_checks INTERFACE _GLIBCXX_ASSERTIONS)
    if(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
        # The checks that stand at every pointer stop without a text: their records would be most of the program.
        target_compile_options(vuro_checks INTERFACE
            -fsanitize-trap=null,alignment,pointer-overflow -fno-semantic-interposition)
        execute_process(COMMAND ${CMAKE_CXX_COMPILER} --print-runtime-dir
            OUTPUT_VARIABLE runtime_folder OUTPUT_STRIP_TRAILING_WHITESPACE)
        target_link_options(vuro_checks INTERFACE -shared-libasan LINKER:-rpath,${runtime_folder})
    endif()

    # The many test programs share the libraries, and a change in one links nothing else again.
    set(BUILD_SHARED_LIBS ON)
    set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
    set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)
endif()

# A target whose only content is a precompiled header, for others to reuse.
function(add_precompiled name header)
    file(CONFIGURE OUTPUT ${name}.cpp CONTENT "")
    add_library(${name} OBJECT ${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp)
    target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR}/src)
    target_link_libraries(${name} PRIVATE vuro_checks ${ARGN})
    target_precompile_headers(${name} PRIVATE ${PROJECT_SOURCE_DIR}/cmake/precompiled/${header})
endfunction()

# add_layer(NAME PRECOMPILED SOURCE...)
function(add_layer name precompiled)
    add_library(${name} ${ARGN})
    target_precompile_headers(${name} REUSE_FROM ${precompiled})
endfunction()

# All sources below the given folders: a new file needs no line in a CMakeLists.txt.
function(sources_below result)
    list(TRANSFORM ARGN APPEND "/*.cpp" OUTPUT_VARIABLE patterns)
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${patterns})
    set(${result} ${found} PARENT_SCOPE)
endfunction()
