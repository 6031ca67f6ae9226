# How every folder of the client is built.

# A figure must come out the same on every machine, so multiplications and additions are never fused.
add_compile_options(-ffp-contract=off -Wall -Wextra -Wno-missing-field-initializers -Wno-missing-designated-field-initializers)
# Tables of fields hold their places. The language promises those only for the plainest structs, this compiler for all.
add_compile_options(-Wno-invalid-offsetof)
# Otherwise the standard library warns of itself wherever a stable sort is used.
add_compile_options(-U__DEPRECATED)
add_link_options(-fuse-ld=lld)
if(SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-omit-frame-pointer -fno-sanitize-recover=undefined)
  add_link_options(-fsanitize=address,undefined)
  add_compile_definitions(_GLIBCXX_ASSERTIONS)  # what only the standard library knows to be undefined
endif()

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/compile ${CCACHE})
endif()
set(CMAKE_PCH_INSTANTIATE_TEMPLATES ON)

# compile_headers(NAME FILE uses...): what most sources of a folder include is compiled once, in place of once for each
# of them. A folder says which it wants: set(headers NAME).
function(compile_headers name file)
  file(GENERATE OUTPUT ${name}.cpp CONTENT "")  # a library needs a source
  add_library(${name} STATIC ${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp)
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ${ARGN})
  # Named as all files find it, so that every checkout makes the same one.
  target_precompile_headers(${name} PRIVATE <${file}>)
endfunction()

# module(NAME uses...): a static library of all sources in the current folder (subfolders with a list of their own excepted).
function(module name)
  file(GLOB sources CONFIGURE_DEPENDS *.cpp)
  if(NOT sources)
    add_library(${name} INTERFACE)
    target_include_directories(${name} INTERFACE ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} INTERFACE ${ARGN})
    return()
  endif()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ${ARGN})
  if(headers)
    target_precompile_headers(${name} REUSE_FROM ${headers})
    target_link_libraries(${name} PRIVATE ${headers})
  endif()
endfunction()

# feature(NAME uses...): a module with screens, which the game has as soon as its folder is there. A folder `level_link`
# offers `void RegisterLevelLink(Scope& root)`.
function(feature name)
  module(${name} ${ARGN})
  get_filename_component(folder ${CMAKE_CURRENT_SOURCE_DIR} NAME)
  string(REPLACE "_" ";" words ${folder})
  set(registration Register)
  foreach(word ${words})
    string(SUBSTRING ${word} 0 1 first)
    string(SUBSTRING ${word} 1 -1 rest)
    string(TOUPPER ${first} first)
    string(APPEND registration ${first}${rest})
  endforeach()
  set_property(GLOBAL APPEND PROPERTY FEATURES ${name})
  set_property(GLOBAL APPEND PROPERTY REGISTRATIONS ${registration})
endfunction()

# tests_of(NAME uses...): one test program of all sources in the current folder, each case its own entry in ctest.
function(tests_of name)
  file(GLOB sources CONFIGURE_DEPENDS *.cpp)
  add_executable(test_${name} ${sources})
  target_link_libraries(test_${name} PRIVATE ${ARGN} GTest::gmock GTest::gtest_main)
  target_compile_options(test_${name} PRIVATE -O0 -fPIC)  # they are built more often than they run
  target_precompile_headers(test_${name} REUSE_FROM test_headers)
  include(GoogleTest)
  if(fixtures)  # what must have run before, named by the folder
    set(needs FIXTURES_REQUIRED ${fixtures})
  endif()
  # The limit is there for what hangs: a slow and busy machine needs a tenth of it.
  set(how TEST_PREFIX ${name}. DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
          PROPERTIES ${needs} TIMEOUT 900 ENVIRONMENT QT_QPA_PLATFORM=offscreen)
  if(longest)  # what takes longest begins first, so that no core waits for it in the end
    gtest_discover_tests(test_${name} TEST_FILTER "${longest}" ${how} COST 2)
    gtest_discover_tests(test_${name} TEST_FILTER "-${longest}" ${how} COST 1)
  else()
    gtest_discover_tests(test_${name} ${how})
  endif()
endfunction()
