# Renders the scores with FluidSynth. Each piece in a score becomes an Ogg file.
pkg_check_modules(FLUIDSYNTH REQUIRED IMPORTED_TARGET fluidsynth)
add_tool(music ${CMAKE_CURRENT_LIST_DIR}/main.cpp ${CMAKE_CURRENT_LIST_DIR}/Score.cpp ${CMAKE_CURRENT_LIST_DIR}/Orchestra.cpp)
target_link_libraries(music PRIVATE PkgConfig::FLUIDSYNTH)

foreach(folder music sounds)
    file(GLOB scores CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/${folder}/*.score)
    foreach(score ${scores})
        set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${score})
        file(STRINGS ${score} pieces REGEX "^(loop|sound) ")
        list(TRANSFORM pieces REPLACE "^[a-z]+ +([^ ]+).*" "${folder}/\\1.ogg")
        cook(OUTPUT ${pieces} DEPENDS music ${score} COMMAND music ${COOKED}/${folder} ${score})
    endforeach()
endforeach()
