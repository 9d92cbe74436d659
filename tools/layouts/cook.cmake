# Collects the layouts, which are next to their classes, and the scenes and styles, which are in content/. The game finds them by file name
# alone.
file(GLOB_RECURSE layouts CONFIGURE_DEPENDS
    ${PROJECT_SOURCE_DIR}/engine/*.xml ${PROJECT_SOURCE_DIR}/game/*.xml ${PROJECT_SOURCE_DIR}/content/scenes/*.xml)
file(GLOB styles CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/styles/*.xml)
foreach(file ${layouts} ${styles})
    get_filename_component(name ${file} NAME)
    if(file IN_LIST styles)
        set(output styles/${name})
    else()
        set(output layouts/${name})
    endif()
    cook(OUTPUT ${output} DEPENDS ${file} COMMAND cp ${file} ${COOKED}/${output})
endforeach()
