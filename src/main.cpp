#include "engine/start/Engine.h"

int main(int argumentCount, char** arguments) {
    return vaylorn::Engine::Run(argumentCount, arguments,
                                {.Name = "Vaylorn",
                                 .Version = VAYLORN_VERSION,
                                 .Install = {},
                                 .FirstScene = "Persistent",
                                 .Uninstall = {}});
}
