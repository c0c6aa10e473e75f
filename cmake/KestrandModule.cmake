# One static library for each part of the house, with its tests beside it.
include(GoogleTest)

# NAME_SOURCES and NAME_TESTS: what lies below a folder. Tests are the files that end in _test.cpp; what only they
# need (scenes, fixtures) ends in _testing.cpp.
function(kestrand_sources name folder)
    file(GLOB_RECURSE all CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    set(tests ${all})
    list(FILTER tests INCLUDE REGEX "_(test|testing)\\.cpp$")
    list(FILTER all EXCLUDE REGEX "_(test|testing)\\.cpp$")
    set(${name}_SOURCES ${all} PARENT_SCOPE)
    set(${name}_TESTS ${tests} PARENT_SCOPE)
endfunction()

function(kestrand_module name)
    cmake_parse_arguments(M "" "SOURCES;PRECOMPILED" "LINK" PRECOMPILED src/data/precompiled.h ${ARGN})
    kestrand_sources(M ${M_SOURCES})
    set(target kestrand_${name})
    if(M_SOURCES)
        add_library(${target} STATIC ${M_SOURCES})
        target_include_directories(${target} PUBLIC ${CMAKE_SOURCE_DIR}/src)
        target_link_libraries(${target} PUBLIC ${M_LINK})
        target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/${M_PRECOMPILED})
    else()
        add_library(${target} INTERFACE)
        target_link_libraries(${target} INTERFACE ${M_LINK})
    endif()
    set(kestrand_${name}_TESTS ${M_TESTS} PARENT_SCOPE)
    set(kestrand_${name}_PRECOMPILED ${M_PRECOMPILED} PARENT_SCOPE)
endfunction()

# Every test runs in a process of its own, since many statics outlive a scene on purpose.
function(kestrand_tests name)
    if(kestrand_${name}_TESTS)
        add_executable(${name}_tests ${kestrand_${name}_TESTS} ${CMAKE_SOURCE_DIR}/src/data/test_main_testing.cpp)
        target_link_libraries(${name}_tests PRIVATE kestrand_${name} PkgConfig::GTEST)
        target_precompile_headers(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/${kestrand_${name}_PRECOMPILED}
            <gtest/gtest.h>)
        add_dependencies(tests ${name}_tests)
        set(prefix ${name}.)
        if(KESTRAND_SANITIZE)
            set(prefix sanitized.${name}.)
        endif()
        gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST TEST_PREFIX ${prefix}
            WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES TIMEOUT 300)
    endif()
endfunction()

# One program for each file of the folder.
function(kestrand_benchmarks folder)
    file(GLOB files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    foreach(file ${files})
        get_filename_component(name ${file} NAME_WE)
        add_executable(bench_${name} ${file})
        target_link_libraries(bench_${name} PRIVATE kestrand_game PkgConfig::BENCHMARK)
    endforeach()
endfunction()
