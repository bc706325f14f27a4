# Adds to any commit's build a program that only measures how a hangar is drawn, with as little as that takes of the
# game. bench/compare hands it to CMake.
include_guard()

function(add_drawing)
  file(GLOB sources bench/drawing.cpp src/production/*/place.cpp) # which has moved since some commits
  if(EXISTS ${CMAKE_SOURCE_DIR}/src/economy/game_context.cpp)
    list(APPEND sources src/economy/game_context.cpp)
  endif()
  find_package(benchmark REQUIRED)
  add_executable(drawing EXCLUDE_FROM_ALL ${sources})
  target_include_directories(drawing PRIVATE tests)
  target_link_libraries(drawing PRIVATE engine foundation core benchmark::benchmark_main)
endfunction()

cmake_language(DEFER CALL add_drawing)
