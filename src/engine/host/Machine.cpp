/*
 * Answers questions about the computer and the running process, from SDL, the C library and the
 * system's files. Mostly a failed question gives a plain fallback, such as an empty text, 0 or a
 * full battery, rather than an error. Two values are kept between calls: the program's own
 * clipboard and a network reach that overrules the real one. Clipboard and addresses depend on
 * whether SDL's video runs, which `FindDisplay` starts.
 */
#include "engine/host/Machine.h"

#include "engine/render/Device.h"
#include "engine/storage/Files.h"

#include <SDL.h>
#include <fcntl.h>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>
#include <netinet/in.h>
#include <sys/mman.h>
#include <sys/utsname.h>
#include <unistd.h>

namespace {

std::string clipboard; // without a window there is no other
std::optional<Machine::Reach> assumedReach;

bool HasDisplay() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

/// An address that leads beyond this machine.
bool LeadsOut(const ifaddrs& entry)
{
    constexpr unsigned kWorks = IFF_UP | IFF_RUNNING;
    // An interface may have no address at all. IPv6's link-local ones don't count, as they reach
    // no further than the same network segment.
    return entry.ifa_addr && (entry.ifa_flags & kWorks) == kWorks && !(entry.ifa_flags & IFF_LOOPBACK)
        && (entry.ifa_addr->sa_family == AF_INET
            || (entry.ifa_addr->sa_family == AF_INET6
                && !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(entry.ifa_addr)->sin6_addr)));
}

/// Phones name their radio's interface after its driver.
bool IsRadio(std::string_view name)
{
    constexpr std::string_view kRadios[] = { "rmnet", "ccmni", "wwan", "ppp", "pdp_ip" };
    // Only the beginning counts, as numbers and more may follow: "rmnet_data0" is a radio.
    return std::any_of(
        std::begin(kRadios), std::end(kRadios), [=](std::string_view start) { return name.starts_with(start); });
}

}

namespace Machine {

std::string Platform() { return SDL_GetPlatform(); }

std::string OperatingSystem()
{
    // Zeroed, so that a failed call leaves empty names.
    utsname names {};
    uname(&names);
    return Format("{0} {1} {2}", names.sysname, names.release, names.machine);
}

std::string Model()
{
    const std::string name = Text::Trim(Files::Read("/sys/devices/virtual/dmi/id/product_name").value_or(""));
    return name.empty() ? Platform() : name;
}

std::string Language()
{
    SDL_Locale* locales = SDL_GetPreferredLocales();
    std::string name;
    // The list ends with an entry without a language, so an empty list is caught here too. The
    // result is like "de_AT", or "de" without a country.
    if (locales && locales->language) {
        name = locales->language;
        name += locales->country ? std::string("_") + locales->country : "";
    }
    SDL_free(locales);
    return name;
}

int MemoryMegabytes() { return SDL_GetSystemRAM(); }

void ReturnLargeBlocks()
{
    constexpr int kLarge = 8 << 20; // bytes; unless it is set, it grows with the largest block that was ever freed
    // Blocks from this size on get a mapping of their own, which goes back to the system as soon
    // as they are freed.
    mallopt(M_MMAP_THRESHOLD, kLarge);
    mallopt(M_TRIM_THRESHOLD, kLarge);
    // All threads share one heap instead of each keeping free memory of its own.
    mallopt(M_ARENA_MAX, 1);
}

std::span<const uint8_t> MapFile(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    // A file that didn't open gets the size 0 as well, so `mmap` refuses it and both cases end in
    // the empty span.
    const auto size = static_cast<size_t>(std::max<off_t>(lseek(file, 0, SEEK_END), 0));
    void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0); // refuses an empty file
    // The mapping stays valid without the descriptor.
    close(file);
    return bytes == MAP_FAILED ? std::span<const uint8_t>() : std::span(static_cast<const uint8_t*>(bytes), size);
}

double ThreadSeconds()
{
    // The processor time of the calling thread; waiting and sleeping don't count.
    timespec time {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

int UsedMegabytes()
{
    // the size of the whole, then what lies in memory, both in pages
    const std::vector<std::string> numbers = Text::Split(Files::Read("/proc/self/statm").value_or(""), " ");
    // The second number is taken: 31250 pages of 4096 bytes are 128 megabytes.
    return numbers.size() > 1 ? ToInt(static_cast<double>(NumberOr<int64_t>(numbers[1])) * sysconf(_SC_PAGESIZE) / 1e6)
                              : 0;
}

Heap HeapUse()
{
    const struct mallinfo2 heap = mallinfo2();
    // Blocks with their own mapping lie outside the arena, so they are added to both the used and
    // the whole size.
    return { heap.uordblks + heap.hblkhd, heap.arena + heap.hblkhd };
}

float BatteryLevel()
{
    // SDL sets -1 when it can't tell, which then counts as full.
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    return percent < 0 ? 1 : static_cast<float>(percent) / 100;
}

Reach NetworkReach()
{
    if (assumedReach) {
        return *assumedReach;
    }
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) {
        return Reach::None;
    }
    Reach reach = Reach::None;
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next) {
        if (LeadsOut(*entry)) {
            // With several ways out, the one that comes last in the order of `Reach` wins.
            reach = std::max(reach, IsRadio(entry->ifa_name) ? Reach::Mobile : Reach::Local);
        }
    }
    // Only now, since the entries and their names belong to this list.
    freeifaddrs(first);
    return reach;
}

// An empty value brings back the real network.
void AssumeNetwork(std::optional<Reach> reach) { assumedReach = reach; }

/// Without a display SDL takes a driver that shows nothing; only who asks for that one by name gets it.
bool FindDisplay()
{
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        return false;
    }
    if (SDL_getenv("SDL_VIDEODRIVER") || std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen") {
        // The video stays on; who called must end it.
        return true;
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    // Set after the video has ended, so that a caller who logs SDL's error finds this reason.
    SDL_SetError("no video driver found one");
    return false;
}

std::string Clipboard()
{
    if (!HasDisplay()) {
        return clipboard;
    }
    char* text = SDL_GetClipboardText();
    // SDL's text is copied, since it must be freed with SDL's own function.
    const std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void SetClipboard(std::string_view text)
{
    // Kept in any case: it serves `Clipboard` without a display, and SDL needs the closing zero
    // that a view may lack.
    clipboard = text;
    if (HasDisplay()) {
        SDL_SetClipboardText(clipboard.c_str());
    }
}

bool OpenAddress(std::string_view url)
{
    constexpr std::string_view kKinds[] = { "http", "https", "market", "itms-apps" };
    const size_t end = url.find("://");
    // Only these kinds go to the system, in capitals or not; a text without "://" is refused too.
    if (end == std::string_view::npos || std::ranges::count(kKinds, Text::ToLower(url.substr(0, end))) == 0) {
        Log::Warning("Not an address to open: {0}", url);
        return false;
    }
    return HasDisplay() && SDL_OpenURL(std::string(url).c_str()) == 0;
}

}
