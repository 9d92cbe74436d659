# How content becomes what the game loads. A folder of tools/ has a cook.cmake that calls
#   add_tool(NAME SOURCE...)                    makes the program that ./tool NAME runs, after it has built ready_NAME
#   cook(OUTPUT... DEPENDS FILE... COMMAND ...) makes files below ${COOKED}, when what they depend on has changed;
#                                               with DEPFILE OUTPUT.d, also what the tool says in there
# Only the play build cooks; the check build plays with the same content.

set(COOKED ${PROJECT_BINARY_DIR}/content)
cmake_policy(SET CMP0116 OLD)    # else what is told in a DEPFILE gets the names of the folders above, and Ninja can't read each: "this & that"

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
file(GLOB workshops CONFIGURE_DEPENDS tools/*/cook.cmake)
foreach(workshop ${workshops})
    include(${workshop})
endforeach()

# The manifest names everything that may be loaded; a name that is not in it is never looked for on the disk.
get_property(cooked_names GLOBAL PROPERTY COOKED_NAMES)
list(SORT cooked_names)
list(JOIN cooked_names "\n" manifest)
file(CONFIGURE OUTPUT ${COOKED}/manifest.txt CONTENT "${manifest}\n" @ONLY)
list(TRANSFORM cooked_names PREPEND ${COOKED}/ OUTPUT_VARIABLE cooked_files)
add_custom_target(content ALL DEPENDS ${cooked_files})

# What a layout names and no class has is an error of the build, not of a player's evening.
add_custom_command(OUTPUT ${PROJECT_BINARY_DIR}/content-is-checked DEPENDS velume ${cooked_files}
    COMMAND velume --check-content
    COMMAND ${CMAKE_COMMAND} -E touch ${PROJECT_BINARY_DIR}/content-is-checked
    VERBATIM)
add_custom_target(checked_content ALL DEPENDS ${PROJECT_BINARY_DIR}/content-is-checked)
