# Layers and programs. Layers are object libraries, because pages and desks announce themselves and nothing else names them.
set(LAYERS_FILE ${CMAKE_BINARY_DIR}/../share/qinglan/layers.txt)
file(WRITE ${LAYERS_FILE} "")

# Sets `result` to the given layers and all that lie under them.
function(layers_under result)
  set(all ${ARGN})
  foreach(layer ${ARGN})
    get_property(under TARGET ${layer} PROPERTY UNDER)
    list(APPEND all ${under})
  endforeach()
  list(REMOVE_DUPLICATES all)
  set(${result} ${all} PARENT_SCOPE)
endfunction()

# house(NAME [FOLDERS folder...] [USES layer...] [LIBS library...]); without FOLDERS, the folder NAME.
function(house name)
  cmake_parse_arguments(ITS "" "" "FOLDERS;USES;LIBS" ${ARGN})
  if(NOT ITS_FOLDERS)
    set(ITS_FOLDERS ${name})
  endif()
  list(TRANSFORM ITS_FOLDERS APPEND /*.cpp OUTPUT_VARIABLE patterns)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
  add_library(${name} OBJECT ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ${ITS_USES} PRIVATE ${ITS_LIBS})

  layers_under(under ${ITS_USES})
  set_target_properties(${name} PROPERTIES UNDER "${under}" FOLDERS "${ITS_FOLDERS}")
  set(allowed ${ITS_FOLDERS})
  foreach(layer ${under})
    get_property(folders TARGET ${layer} PROPERTY FOLDERS)
    list(APPEND allowed ${folders})
  endforeach()
  list(JOIN allowed " " allowed)
  foreach(folder ${ITS_FOLDERS})
    file(APPEND ${LAYERS_FILE} "${folder} ${allowed}\n")  # a folder, then all that it may include
  endforeach()
endfunction()

# program(NAME SOURCE USES layer...) links these layers and those under them, and no other.
function(program name source)
  cmake_parse_arguments(ITS "" "" "USES" ${ARGN})
  layers_under(layers ${ITS_USES})
  list(REVERSE layers)  # the linker keeps the first copy of an inline function, and the lower layers hold the optimised ones
  add_executable(${name} ${source})
  target_link_libraries(${name} PRIVATE ${layers})
endfunction()
