// ServerProcess.h: starts the program of the home server, which then answers on the real network. It runs in the developers'
// mode, so that many test players can found teams. It ends together with the process that has started it, even if that one
// crashes.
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
  // The program writes its messages into the file `messages`.
  ServerProcess(int port, const std::string& store, const char* option = nullptr, int messages = STDERR_FILENO) {
    std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "rollix-server",
                at = std::to_string(port);
    process = ::fork();
    if (process != 0) return;
    ::prctl(PR_SET_PDEATHSIG, SIGKILL);
    ::dup2(messages, STDERR_FILENO);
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
