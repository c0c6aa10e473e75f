# One static library for each part of the house, with its tests beside it.
include(GoogleTest)

# NAME_SOURCES, NAME_TESTS and NAME_TESTING: what lies below a folder. Tests are the files that end in _test.cpp; what
# they share (scenes, fixtures, players) ends in _testing.cpp.
function(kestrand_sources name folder)
    file(GLOB_RECURSE all CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    foreach(kind test testing)
        set(files ${all})
        list(FILTER files INCLUDE REGEX "_${kind}\\.cpp$")
        string(TOUPPER ${kind} suffix)
        set(${name}_${suffix} ${files} PARENT_SCOPE)
    endforeach()
    list(FILTER all EXCLUDE REGEX "_(test|testing)\\.cpp$")
    set(${name}_SOURCES ${all} PARENT_SCOPE)
endfunction()

function(kestrand_module name)
    cmake_parse_arguments(M "" "SOURCES;PRECOMPILED" "LINK" PRECOMPILED src/data/precompiled.h ${ARGN})
    kestrand_sources(M ${M_SOURCES})
    set(target kestrand_${name})
    add_library(${target} STATIC ${M_SOURCES})
    target_include_directories(${target} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${target} PUBLIC ${M_LINK})
    target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/${M_PRECOMPILED})

    # Also for programs that let somebody play.
    add_library(${target}_testing STATIC ${M_TESTING} ${CMAKE_SOURCE_DIR}/src/data/test_main_testing.cpp)
    target_link_libraries(${target}_testing PUBLIC ${target} PkgConfig::GTEST)
    target_precompile_headers(${target}_testing PRIVATE ${CMAKE_SOURCE_DIR}/${M_PRECOMPILED} <gtest/gtest.h>)
    set(${target}_TESTS ${M_TEST} PARENT_SCOPE)
endfunction()

# Every test runs in a process of its own, since many statics outlive a scene on purpose.
function(kestrand_tests name)
    add_executable(${name}_tests ${kestrand_${name}_TESTS})
    target_link_libraries(${name}_tests PRIVATE kestrand_${name}_testing)
    target_precompile_headers(${name}_tests REUSE_FROM kestrand_${name}_testing)
    add_dependencies(tests ${name}_tests)
    set(prefix ${name}.)
    if(KESTRAND_SANITIZE)
        set(prefix sanitized.${name}.)
    endif()
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST TEST_PREFIX ${prefix}
        WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES TIMEOUT 300)
endfunction()

# One program for each file of the folder.
function(kestrand_programs folder prefix)
    file(GLOB files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    foreach(file ${files})
        get_filename_component(name ${file} NAME_WE)
        add_executable(${prefix}${name} ${file})
        target_link_libraries(${prefix}${name} PRIVATE kestrand_game_testing ${ARGN})
        target_precompile_headers(${prefix}${name} REUSE_FROM kestrand_game_testing)
    endforeach()
endfunction()
