# Copies the full-screen effects, such as photo filters, which are written in GLSL.
file(GLOB effects CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/effects/*.glsl)
foreach(file ${effects})
    get_filename_component(name ${file} NAME)
    cook(OUTPUT effects/${name} DEPENDS ${file} COMMAND cp ${file} ${COOKED}/effects/${name})
endforeach()
