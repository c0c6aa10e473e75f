/*
 * Reads the options, then runs the program or returns the exit code that reading them set.
 */
#include "app/program.h"

int main(int argc, char** argv) {
    int exitCode = 0;
    const auto options = Options::Read(argc, argv, exitCode);
    return options ? Program(*options).Run() : exitCode;
}
