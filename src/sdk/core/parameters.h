#pragma once
// Turns the "type, name, type, name" of operations.inc into parameters, arguments and named values.

#define SDK_AGAIN() SDK_ONE
#define SDK_PARENS ()
#define SDK_SCAN(...) SDK_SCAN1(SDK_SCAN1(SDK_SCAN1(__VA_ARGS__)))
#define SDK_SCAN1(...) SDK_SCAN0(SDK_SCAN0(SDK_SCAN0(__VA_ARGS__)))
#define SDK_SCAN0(...) __VA_ARGS__
#define SDK_ONE(what, type, name, ...) what(type, name) __VA_OPT__(, SDK_AGAIN SDK_PARENS(what, __VA_ARGS__))

#define SDK_PARAMETER(type, name) type name
#define SDK_ARGUMENT(type, name) name
#define SDK_NAMED(type, name)                                                                                          \
    { #name, ToHost(name) }

#define SDK_PARAMETERS(...) __VA_OPT__(SDK_SCAN(SDK_ONE(SDK_PARAMETER, __VA_ARGS__)))
#define SDK_ARGUMENTS(...) __VA_OPT__(SDK_SCAN(SDK_ONE(SDK_ARGUMENT, __VA_ARGS__)))
#define SDK_NAMED_ARGUMENTS(...) __VA_OPT__(SDK_SCAN(SDK_ONE(SDK_NAMED, __VA_ARGS__)))
