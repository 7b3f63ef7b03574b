#include <cstdio>

int main()
{
    std::puts("client " CLIENT_VERSION);
    return 0;
}
