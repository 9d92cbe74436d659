# Converts the tables in content/texts, one for each feature, into one file for each language.
file(GLOB tables CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/content/texts/*.csv)
set(codes en ko ja zh-Hans zh-Hant de es fr it pt ru tr vi id)
list(TRANSFORM codes PREPEND texts/ OUTPUT_VARIABLE outputs)
set(script ${PROJECT_SOURCE_DIR}/tools/texts/texts.py)
cook(OUTPUT ${outputs} DEPENDS ${script} ${tables} COMMAND python3 ${script} ${COOKED}/texts ${tables})
