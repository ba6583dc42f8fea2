# Language, warnings, sanitizers, and the tools that make a build quick.
option(SANITIZE "address and undefined-behaviour sanitizers" OFF)
option(STRICT "warnings are errors" OFF)
option(QUICK "pages and servers are compiled without optimisation" OFF)

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Work)
endif()
set(CMAKE_CXX_FLAGS_WORK "-O1 -g1")

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

add_compile_options(-Wall -Wextra -Wpedantic -Wconversion -Wnon-virtual-dtor -Woverloaded-virtual)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  add_compile_options(-Wshadow=local)
else()
  add_compile_options(-Wno-sign-conversion)  # only clang counts it among -Wconversion
  add_compile_options(-Wno-unknown-warning-option)  # some files switch off a warning of gcc
  add_compile_options(-Wno-deprecated-declarations)  # libstdc++ 12 calls a deprecated function in stable_sort
endif()
if(STRICT)
  add_compile_options(-Werror)
endif()
if(SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer -D_GLIBCXX_ASSERTIONS)
  add_compile_definitions(SANITIZED)
  add_link_options(-fsanitize=address,undefined -no-pie)  # relocating the sanitizers' tables costs a second at every start
endif()
