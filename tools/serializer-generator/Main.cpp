// Writes a header with a serializer class for each entity: serializer-generator FILE.

#include <cstdio>

#include "content/records/SerializerCodeGenerator.h"

int main(int argc, char** argv) {
    if (argc != 2) {
        std::fprintf(stderr, "usage: serializer-generator HEADER-TO-WRITE\n");
        return 2;
    }
    try {
        vaylorn::SerializerCodeGenerator::GenerateAll(argv[1]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
