#include "foundation/number/number.h"

#include <benchmark/benchmark.h>

#include <array>
#include <charconv>
#include <cmath>
#include <random>

using foundation::Number;

namespace {

constexpr std::size_t Count = 1024;

// Amounts as an economy holds them: all sizes from one to a few hundred trillion.
template <class T>
const std::array<T, Count>& Amounts()
{
    static const auto amounts = [] {
        std::array<T, Count> result;
        std::mt19937 random(7);
        std::uniform_real_distribution<double> exponent(0, 14.5);
        for (T& amount : result) {
            amount = T(std::pow(10.0, exponent(random)));
        }
        return result;
    }();
    return amounts;
}

template <class T, class Operation>
void Pairs(benchmark::State& state, Operation operation)
{
    const auto& amounts = Amounts<T>();
    for (auto _ : state) {
        for (std::size_t i = 0; i + 1 < Count; ++i) {
            benchmark::DoNotOptimize(operation(amounts[i], amounts[i + 1]));
        }
    }
    state.SetItemsProcessed(state.iterations() * (Count - 1));
}

template <class T>
void Add(benchmark::State& state)
{
    Pairs<T>(state, [](const T& a, const T& b) { return a + b; });
}

template <class T>
void Multiply(benchmark::State& state)
{
    Pairs<T>(state, [](const T& a, const T& b) { return a * b; });
}

template <class T>
void Compare(benchmark::State& state)
{
    Pairs<T>(state, [](const T& a, const T& b) { return a < b; });
}

template <class T>
void Print(benchmark::State& state)
{
    for (auto _ : state) {
        for (const T& amount : Amounts<T>()) {
            if constexpr (std::is_same_v<T, Number>) {
                benchmark::DoNotOptimize(amount.ToNiceString());
            } else {
                char text[64];
                benchmark::DoNotOptimize(
                    std::to_chars(text, std::end(text), amount, std::chars_format::general, 3));
            }
        }
    }
    state.SetItemsProcessed(state.iterations() * Count);
}

} // namespace

BENCHMARK(Add<Number>);
BENCHMARK(Add<double>);
BENCHMARK(Add<long double>);
BENCHMARK(Multiply<Number>);
BENCHMARK(Multiply<double>);
BENCHMARK(Multiply<long double>);
BENCHMARK(Compare<Number>);
BENCHMARK(Compare<double>);
BENCHMARK(Compare<long double>);
BENCHMARK(Print<Number>);
BENCHMARK(Print<double>);
BENCHMARK(Print<long double>);
