# cmake -D FOLDER=… -D ALLOWED=… -D STAMP=… -P FolderOrder.cmake: fails when a file of the folder includes a folder that
# isn't allowed.

cmake_minimum_required(VERSION 3.25)

set(source ${CMAKE_CURRENT_LIST_DIR}/../src)
# The game sees the engine layer as one folder, which has an order of its own inside.
set(name "[^/\"]*")
if(FOLDER MATCHES "^engine/")
    set(name "[^/\"]*/[^/\"]*")
endif()
file(GLOB_RECURSE files RELATIVE ${source} ${source}/${FOLDER}/[!.]*.h ${source}/${FOLDER}/[!.]*.cpp)
foreach(file ${files})
    file(STRINGS ${source}/${file} includes REGEX "^ *# *include +\"")
    foreach(include ${includes})
        string(REGEX REPLACE "^[^\"]*\"(${name}).*$" "\\1" folder ${include})
        if(NOT folder IN_LIST ALLOWED)
            string(APPEND faults "  src/${file}: ${include}\n")
        endif()
    endforeach()
endforeach()
if(faults)
    message(FATAL_ERROR "Includes go down the list of folders in CMakeLists.txt; these go up:\n${faults}"
                        "Move the class to where its theme is, or call it through an interface that lies with the caller, "
                        "as src/world/above/IEventScreen.h does.")
endif()
file(TOUCH ${STAMP})
