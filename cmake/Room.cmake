# The house's building blocks. A room is a folder, a static library and a target. It may include only itself and the
# rooms that it USES: every build checks that first (CheckIncludes.cmake).

# There are two precompiled headers, because clang rejects one that was built with different arithmetic flags.
set(EXACT_ARITHMETIC -ffp-contract=off -fwrapv)
# They contain absolute paths. For ccache, a hash of their text stands in for them, in a file beside each, so that all
# clones of the repository on a machine share their objects.
execute_process(COMMAND "${CMAKE_CXX_COMPILER}" -x c++ -std=c++20 -w -E -P "${CMAKE_SOURCE_DIR}/cmake/Precompiled.h"
    COMMAND sha1sum OUTPUT_VARIABLE precompiled_text COMMAND_ERROR_IS_FATAL ANY)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/cmake/Precompiled.h")
foreach(kind plain exact)
    add_library(precompiled_${kind} OBJECT "${CMAKE_SOURCE_DIR}/cmake/Precompiled.cpp")
    target_precompile_headers(precompiled_${kind} PRIVATE [["cmake/Precompiled.h"]])
    target_compile_options(precompiled_${kind} PRIVATE -fpch-instantiate-templates)
    set_target_properties(precompiled_${kind} PROPERTIES CXX_COMPILER_LAUNCHER "") # each clone needs its own
    file(WRITE "${CMAKE_BINARY_DIR}/CMakeFiles/precompiled_${kind}.dir/cmake_pch.hxx.pch.sum" "${precompiled_text}")
endforeach()
target_compile_options(precompiled_exact PRIVATE ${EXACT_ARITHMETIC})
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include-pch <PCH_FILE>) # a form in which ccache makes the path relative

function(_may_include path)
    set(line ${path} ${ARGN})
    list(REMOVE_DUPLICATES line)
    list(JOIN line " " line)
    set_property(GLOBAL APPEND PROPERTY HOUSE_PLAN "${line}")
endfunction()

function(_furnish target exact)
    set(kind plain)
    if(exact)
        set(kind exact)
        target_compile_options(${target} PRIVATE ${EXACT_ARITHMETIC})
    endif()
    target_precompile_headers(${target} REUSE_FROM precompiled_${kind})
endfunction()

# room(path [EXACT] [USES room…] [LINKS library…] [TEST_USES room…] [TEST_LINKS library…])
# Files named *Test.cpp, and the helpers in Test*.cpp, become the room's test program, which may include what the room
# may, and TEST_USES. A helper that other rooms' tests include has to be header-only.
# EXACT: floating point and integer overflow behave alike on every machine.
function(room path)
    cmake_parse_arguments(PARSE_ARGV 1 ROOM "EXACT" "" "USES;LINKS;TEST_USES;TEST_LINKS")
    string(REPLACE "/" "_" name "${path}")
    string(REPLACE "/" "_" uses "${ROOM_USES}")
    string(REPLACE "/" "_" testUses "${ROOM_TEST_USES}")

    file(GLOB sources CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/${path}/*.cpp")
    set(tests ${sources})
    list(FILTER tests INCLUDE REGEX "Test\\.cpp$|/Test[^/]*\\.cpp$")
    list(FILTER sources EXCLUDE REGEX "(Test|/main)\\.cpp$|/Test[^/]*\\.cpp$")
    _may_include(${path} ${ROOM_USES})
    _may_include(${path}:test ${path} ${ROOM_USES} ${ROOM_TEST_USES})

    if(sources)
        add_library(${name} STATIC ${sources})
        _furnish(${name} "${ROOM_EXACT}")
        target_link_libraries(${name} PUBLIC ${uses} ${ROOM_LINKS})
    else()
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE ${uses} ${ROOM_LINKS})
    endif()

    if(tests)
        add_executable(${name}_test ${tests})
        _furnish(${name}_test "${ROOM_EXACT}")
        target_link_libraries(${name}_test PRIVATE ${name} ${testUses} ${ROOM_TEST_LINKS} GTest::gmock GTest::gtest_main)
        add_test(NAME ${path} COMMAND ${name}_test --gtest_brief=1 WORKING_DIRECTORY "${CMAKE_SOURCE_DIR}")
        set_tests_properties(${path} PROPERTIES TIMEOUT 600)
    endif()
endfunction()

# program(name [USES room…] [LINKS library…]): a developers' program, run with ./run name. tools/name is a room like any
# other, with a main.cpp.
function(program name)
    room(tools/${name} ${ARGN})
    add_executable(${name} "${CMAKE_SOURCE_DIR}/tools/${name}/main.cpp")
    _furnish(${name} FALSE)
    target_link_libraries(${name} PRIVATE tools_${name})
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY "${CMAKE_BINARY_DIR}/tools")
endfunction()

# Includes all headers in one file, so that name clashes show up here, and not months later in somebody's file.
function(check_headers)
    get_property(plan GLOBAL PROPERTY HOUSE_PLAN)
    set(all "")
    foreach(line IN LISTS plan)
        string(REGEX REPLACE " .*" "" path "${line}")
        if(NOT path MATCHES "^tools/|:test$")
            file(GLOB headers RELATIVE "${CMAKE_SOURCE_DIR}" CONFIGURE_DEPENDS "${CMAKE_SOURCE_DIR}/${path}/*.h")
            list(FILTER headers EXCLUDE REGEX "/Test[^/]*\\.h$")
            foreach(header IN LISTS headers)
                string(APPEND all "#include \"${header}\"\n")
            endforeach()
            string(REPLACE "/" "_" name "${path}")
            list(APPEND rooms ${name})
        endif()
    endforeach()
    file(CONFIGURE OUTPUT "${CMAKE_BINARY_DIR}/AllHeaders.cpp" CONTENT "${all}")
    add_library(all_headers OBJECT EXCLUDE_FROM_ALL "${CMAKE_BINARY_DIR}/AllHeaders.cpp")
    target_link_libraries(all_headers PRIVATE ${rooms})
endfunction()

# The plan for CheckIncludes.cmake: one line for each room, with the room first, then those that it may include.
function(check_includes)
    get_property(plan GLOBAL PROPERTY HOUSE_PLAN)
    list(JOIN plan "\n" plan)
    file(WRITE "${CMAKE_BINARY_DIR}/house_plan.txt" "${plan}\n")
    add_custom_target(check_includes ALL VERBATIM
        COMMAND ${CMAKE_COMMAND} -DPLAN=${CMAKE_BINARY_DIR}/house_plan.txt -DHOUSE=${CMAKE_SOURCE_DIR}
            -P "${CMAKE_SOURCE_DIR}/cmake/CheckIncludes.cmake")
endfunction()
