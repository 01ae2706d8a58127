# What keeps the build fast: a compiler cache that clones share, precompiled standard headers, and batches of files.

option(PELK_BATCHES "Compile in batches and with precompiled headers; off for editors and clang-tidy" ON)
set(PELK_BATCH_SIZE 16)

# A second clone shares the cache only when no absolute path reaches the compiler's output. One with a blank would: the
# cache doesn't find it in the list of what was included.
find_program(CCACHE ccache)
if(CCACHE AND NOT CMAKE_SOURCE_DIR MATCHES " ")
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
      CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

set(PELK_STANDARD_HEADERS algorithm array atomic bitset cassert charconv chrono cmath concepts condition_variable cstddef
    cstdint cstdio cstdlib cstring ctime deque functional initializer_list iterator limits list map memory mutex numbers
    numeric optional random set span sstream string string_view thread tuple type_traits unordered_map unordered_set
    utility variant vector)

# Test code runs but once: optimising it takes longer.
set(testing_options -O0)

# Precompiles these system headers as NAME.pch, with the NAME_options, and the NAME_package_options that their users get
# with a library. CMake's own way names the file by its absolute path, and a second clone would miss the cache; here the
# cache knows it by NAME.pch.sum, the digest of its preprocessed text.
function(pelk_precompile name)
  if(NOT PELK_BATCHES OR NOT CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    return()
  endif()
  list(TRANSFORM ARGN REPLACE ".+" "#include <\\0>\n" OUTPUT_VARIABLE lines)
  string(JOIN "" text ${lines})
  file(CONFIGURE OUTPUT ${name}.h CONTENT "${text}")

  string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
  set(compile ${CMAKE_CXX_COMPILER} ${flags} ${${name}_options} -std=c++${CMAKE_CXX_STANDARD}
      ${LIBS_CFLAGS_OTHER} ${${name}_package_options}
      $<TARGET_PROPERTY:pelk_settings,INTERFACE_COMPILE_OPTIONS> -x c++-header ${name}.h)
  add_custom_command(OUTPUT ${name}.pch ${name}.pch.sum
                     COMMAND ${compile} -fpch-instantiate-templates -Xclang -fno-pch-timestamp -MD -MF ${name}.pch.d
                             -o ${name}.pch
                     COMMAND ${compile} -E -P -dD | sha256sum > ${name}.pch.sum
                     DEPENDS ${CMAKE_BINARY_DIR}/${name}.h DEPFILE ${name}.pch.d COMMAND_EXPAND_LISTS VERBATIM)
  add_custom_target(${name}_pch DEPENDS ${name}.pch)
endfunction()

# Replaces the sources in this list by generated files that include them, folder by folder. Names that are local to a
# file are therefore unique in its folder.
function(pelk_batch sources_name)
  set(folders)
  foreach(source ${${sources_name}})
    get_filename_component(folder ${source} DIRECTORY)
    list(APPEND folders ${folder})
    list(APPEND lines_of_${folder} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES folders)

  set(batches)
  foreach(folder ${folders})
    list(LENGTH lines_of_${folder} count)
    math(EXPR last "${count} - 1")
    foreach(first RANGE 0 ${last} ${PELK_BATCH_SIZE})
      list(SUBLIST lines_of_${folder} ${first} ${PELK_BATCH_SIZE} lines)
      string(JOIN "" text ${lines})
      set(batch ${CMAKE_BINARY_DIR}/batches/${folder}/from_${first}.cpp)
      file(CONFIGURE OUTPUT ${batch} CONTENT "${text}")
      list(APPEND batches ${batch})
    endforeach()
  endforeach()
  set(${sources_name} ${batches} PARENT_SCOPE)
endfunction()

# Gives a target these sources, to be compiled with the precompiled header of this name.
function(pelk_sources target header)
  set(single)
  set(batched)
  foreach(source ${ARGN})
    file(RELATIVE_PATH source ${CMAKE_SOURCE_DIR} ${source})
    if(PELK_BATCHES AND source MATCHES "^(Classes|tests/classes|tests/journeys)/")
      list(APPEND batched ${source})
    else()
      list(APPEND single ${source})
    endif()
  endforeach()
  pelk_batch(batched)
  target_sources(${target} PRIVATE ${single} ${batched})
  if(TARGET ${header}_pch)
    add_dependencies(${target} ${header}_pch)
    set_source_files_properties(${single} ${batched} PROPERTIES COMPILE_OPTIONS "${${header}_options};-include-pch;${header}.pch"
                                OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${header}.pch)
  endif()
endfunction()
