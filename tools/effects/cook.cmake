# What can happen to the whole picture, in the graphics machine's own language.
file(GLOB effects CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/effects/*.glsl)
foreach(file ${effects})
    get_filename_component(name ${file} NAME)
    cook(OUTPUT effects/${name} DEPENDS ${file} COMMAND cp ${file} ${COOKED}/effects/${name})
endforeach()
