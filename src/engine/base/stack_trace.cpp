#include "engine/base/stack_trace.h"

#include "engine/base/demangle.h"

#include <elf.h>
#include <execinfo.h>
#include <link.h>

#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <memory>
#include <optional>
#include <sstream>
#include <vector>

namespace engine {

namespace {

/// The program's own table of functions. The one that the loader reads leaves out those that only their own
/// file knows, and so most.
class FunctionTable {
public:
    explicit FunctionTable(const std::filesystem::path& program) : file(program, std::ios::binary)
    {
        const auto header = Read<ElfW(Ehdr)>(0, 1).at(0);
        const auto sections = Read<ElfW(Shdr)>(header.e_shoff, header.e_shnum);
        for (const auto& section : sections) {
            if (section.sh_type == SHT_SYMTAB) {
                symbols = Read<ElfW(Sym)>(section.sh_offset, section.sh_size / sizeof(ElfW(Sym)));
                const auto& texts = sections.at(section.sh_link);
                names = Read<char>(texts.sh_offset, texts.sh_size);
            }
        }
    }

    std::optional<std::string> Find(std::uintptr_t place) const
    {
        for (const auto& symbol : symbols) {
            if (ELF64_ST_TYPE(symbol.st_info) == STT_FUNC && place >= symbol.st_value &&
                place < symbol.st_value + symbol.st_size && symbol.st_name < names.size()) {
                return names.data() + symbol.st_name;
            }
        }
        return std::nullopt;
    }

private:
    template <class T>
    std::vector<T> Read(std::size_t from, std::size_t count)
    {
        std::vector<T> read(count);
        file.seekg(static_cast<std::streamoff>(from));
        file.read(reinterpret_cast<char*>(read.data()), static_cast<std::streamsize>(count * sizeof(T)));
        return read;
    }

    std::ifstream file;
    std::vector<ElfW(Sym)> symbols;
    std::vector<char> names;
};

/// Of "build/release/cobaltline(+0x3f1a2b) [0x55d0c03f1a2b]" or "/lib/libc.so.6(abort+0xd3) [0x7f2e6a0d3]".
std::string NameFunction(const std::string& line)
{
    static const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    static const FunctionTable own(program);
    const std::size_t open = line.find('(');
    const std::size_t plus = line.find('+', open);
    if (open == std::string::npos || plus == std::string::npos) {
        return line;
    }
    const std::string module = std::filesystem::path(line.substr(0, open)).filename();
    std::string name = line.substr(open + 1, plus - open - 1);
    if (name.empty() && module == program.filename()) {
        // It is where the call returns to, which may be behind the function's end.
        name = own.Find(std::strtoull(line.c_str() + plus, nullptr, 16) - 1).value_or("");
    }
    if (name.empty()) {
        return module + line.substr(open);
    }
    return module == program.filename() ? Demangle(name.c_str()) : module + ": " + Demangle(name.c_str());
}

} // namespace

std::string StackTrace()
{
    void* callers[64];
    const int count = backtrace(callers, std::size(callers));
    const std::unique_ptr<char*, void (*)(void*)> lines(backtrace_symbols(callers, count), std::free);
    std::string stack;
    for (int i = 1; lines && i < count; ++i) { // without this one
        stack += lines.get()[i] + std::string("\n");
    }
    return NameFunctions(stack);
}

std::string NameFunctions(const std::string& stack)
{
    std::string named;
    std::istringstream lines(stack);
    for (std::string line; std::getline(lines, line);) {
        named += NameFunction(line) + '\n';
    }
    return named;
}

} // namespace engine
