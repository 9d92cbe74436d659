# Copies the system fonts that the game uses for all text.
set(fonts
    /usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf
    /usr/share/fonts/truetype/noto/NotoSans-Bold.ttf
    /usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc)
foreach(font ${fonts})
    get_filename_component(name ${font} NAME)
    cook(OUTPUT fonts/${name} DEPENDS ${font} COMMAND cp ${font} ${COOKED}/fonts/${name})
endforeach()
