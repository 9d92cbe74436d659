# Renders each folder of content/sprites into one file. The .xml files next to the folders hold templates that all folders share.
find_package(PkgConfig REQUIRED)
pkg_check_modules(RSVG REQUIRED IMPORTED_TARGET librsvg-2.0)
add_tool(sprites ${CMAKE_CURRENT_LIST_DIR}/main.cpp ${CMAKE_CURRENT_LIST_DIR}/Sheet.cpp ${CMAKE_CURRENT_LIST_DIR}/Drawing.cpp
    engine/render/SpriteData.cpp)
target_link_libraries(sprites PRIVATE PkgConfig::RSVG)

set(drawings ${PROJECT_SOURCE_DIR}/content/sprites)
file(GLOB shared CONFIGURE_DEPENDS ${drawings}/*.xml)
list(PREPEND shared ${PROJECT_SOURCE_DIR}/content/styles/colours.xml)
file(GLOB folders CONFIGURE_DEPENDS LIST_DIRECTORIES true ${drawings}/*)
foreach(folder ${folders})
    if(IS_DIRECTORY ${folder})
        get_filename_component(name ${folder} NAME)
        file(GLOB files CONFIGURE_DEPENDS ${folder}/*.xml)
        cook(OUTPUT sprites/${name} DEPENDS sprites ${shared} ${files}
            COMMAND sprites ${COOKED}/sprites/${name} ${shared} ${files})
    endif()
endforeach()
