// ServerProcess.h: the home server's own program, on the real network, as a developer's: a crowd may found teams. It ends with whoever has started it, however he ends.
//
//   ServerProcess server(port, data + "/server.db");
//   server.Kill();
#pragma once
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <string>

class ServerProcess {
 public:
  ServerProcess(int port, const std::string& store, const char* option = nullptr) {
    std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "rollix-server",
                at = std::to_string(port);
    process = ::fork();
    if (process != 0) return;
    ::prctl(PR_SET_PDEATHSIG, SIGKILL);
    ::execl(program.c_str(), program.c_str(), "--port", at.c_str(), "--store", store.c_str(), "--developer", option, nullptr);
    ::_exit(1);
  }
  void Kill() {
    ::kill(process, SIGKILL);
    ::waitpid(process, nullptr, 0);
  }

 private:
  pid_t process;
};
