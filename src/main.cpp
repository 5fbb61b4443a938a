#include "app/GameInstaller.h"
#include "engine/start/Engine.h"
#include "game/diagnostics/DiagnosticsReport.h"

int main(int argumentCount, char** arguments) {
    return vaylorn::Engine::Run(argumentCount, arguments,
                                {.Name = "Vaylorn",
                                 .Version = VAYLORN_VERSION,
                                 .Install = vaylorn::GameInstaller::Install,
                                 .FirstScene = "Persistent",
                                 .Uninstall = vaylorn::GameInstaller::Uninstall,
                                 .Fail = vaylorn::DiagnosticsReport::FlushLog});
}
