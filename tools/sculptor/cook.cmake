# Bodies and motions, told as text in content/models and content/motions. Each model is cooked by itself, and again when a list that it
# builds on has changed.
find_package(meshoptimizer REQUIRED)
pkg_check_modules(PNG REQUIRED IMPORTED_TARGET libpng)
file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_LIST_DIR}/*.cpp)
add_tool(sculptor ${sources} engine/motion/Pose.cpp)
target_link_libraries(sculptor PRIVATE PkgConfig::PNG meshoptimizer::meshoptimizer)

file(GLOB_RECURSE lists CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/models/*.clay ${PROJECT_SOURCE_DIR}/content/motions/*.clay)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${lists})
foreach(list ${lists})
    file(STRINGS ${list} headings REGEX "^model ")
    foreach(heading ${headings})
        string(REGEX REPLACE "^model +([^ ]+).*" "\\1" name ${heading})
        cook(OUTPUT models/${name}.model DEPENDS sculptor DEPFILE models/${name}.model.d
            COMMAND sculptor ${name} ${COOKED}/models/${name}.model)
    endforeach()
endforeach()
