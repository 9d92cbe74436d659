# Copies the state machines that select which animation clip a character or animal plays. The sculptor builds the clips themselves.
file(GLOB motions CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/motions/*.xml)
foreach(file ${motions})
    get_filename_component(name ${file} NAME)
    cook(OUTPUT motions/${name} DEPENDS ${file} COMMAND cp ${file} ${COOKED}/motions/${name})
endforeach()
