# Converts the sources in content/ into the files that the game loads. Each folder in tools/ has a cook.cmake, which calls these functions:
#   add_tool(NAME SOURCE...)                            adds a program. ./tool NAME builds the target ready_NAME and runs the program
#   cook(OUTPUT FILE... DEPENDS FILE... COMMAND ...)    builds the OUTPUT files in ${COOKED} when a DEPENDS file has changed. With
#                                                       DEPFILE OUTPUT.d, the command lists further dependencies in that file
# Only the "play" preset converts content. The "check" preset uses the same files through a symbolic link.

set(COOKED ${PROJECT_BINARY_DIR}/content)
# With NEW, CMake would write absolute paths into each DEPFILE, and Ninja can't parse some folder names there, such as "this & that".
cmake_policy(SET CMP0116 OLD)

function(add_tool name)
    add_executable(${name} ${ARGN})
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/tools)
    target_compile_options(${name} PRIVATE -O2)
    target_link_libraries(${name} PRIVATE libraries)
    add_custom_target(ready_${name} DEPENDS ${name})
endfunction()

function(cook)
    cmake_parse_arguments(PARSE_ARGV 0 arg "" "DEPFILE" "OUTPUT;DEPENDS;COMMAND")
    set_property(GLOBAL APPEND PROPERTY COOKED_NAMES ${arg_OUTPUT})
    list(TRANSFORM arg_OUTPUT PREPEND ${COOKED}/)
    foreach(output ${arg_OUTPUT})
        get_filename_component(folder ${output} DIRECTORY)
        file(MAKE_DIRECTORY ${folder})
    endforeach()
    if(arg_DEPFILE)
        set(depfile DEPFILE content/${arg_DEPFILE})
    endif()
    add_custom_command(OUTPUT ${arg_OUTPUT} DEPENDS ${arg_DEPENDS} ${depfile} COMMAND ${arg_COMMAND}
        WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} VERBATIM)
endfunction()

if(VELUME_SANITIZE)
    file(CREATE_LINK ../play/content ${COOKED} SYMBOLIC)
    return()
endif()

file(MAKE_DIRECTORY ${COOKED})
file(GLOB cook_files CONFIGURE_DEPENDS tools/*/cook.cmake)
foreach(cook_file ${cook_files})
    include(${cook_file})
endforeach()

# The manifest lists all files that the game can load. The game never searches the disk for a file that isn't listed there.
get_property(cooked_names GLOBAL PROPERTY COOKED_NAMES)
list(SORT cooked_names)
list(JOIN cooked_names "\n" manifest)
file(CONFIGURE OUTPUT ${COOKED}/manifest.txt CONTENT "${manifest}\n" @ONLY)
list(TRANSFORM cooked_names PREPEND ${COOKED}/ OUTPUT_VARIABLE cooked_files)
add_custom_target(content ALL DEPENDS ${cooked_files})

# Checks the layouts during the build, so that a wrong class or field name in a layout is found here and not by a player.
add_custom_command(OUTPUT ${PROJECT_BINARY_DIR}/content-is-checked DEPENDS velume ${cooked_files} ${COOKED}/manifest.txt
    COMMAND velume --check-content
    COMMAND ${CMAKE_COMMAND} -E touch ${PROJECT_BINARY_DIR}/content-is-checked
    VERBATIM)
add_custom_target(checked_content ALL DEPENDS ${PROJECT_BINARY_DIR}/content-is-checked)
