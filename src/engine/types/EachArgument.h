// EachArgument.h: ROLLIX_EACH(M, a, b, c) gives M(a) M(b) M(c), for up to 256 arguments.
//
// A macro can't call itself, so each step only leaves behind the name of the next one, and ROLLIX_EXPAND reads the result over and
// over again until no step is left.
#pragma once

#define ROLLIX_EACH(macro, ...) __VA_OPT__(ROLLIX_EXPAND(ROLLIX_EACH_STEP(macro, __VA_ARGS__)))
#define ROLLIX_EACH_STEP(macro, a, ...) macro(a) __VA_OPT__(ROLLIX_EACH_AGAIN ROLLIX_PARENS(macro, __VA_ARGS__))
#define ROLLIX_EACH_AGAIN() ROLLIX_EACH_STEP
#define ROLLIX_PARENS ()
#define ROLLIX_EXPAND(...) ROLLIX_EXPAND4(ROLLIX_EXPAND4(ROLLIX_EXPAND4(ROLLIX_EXPAND4(__VA_ARGS__))))
#define ROLLIX_EXPAND4(...) ROLLIX_EXPAND3(ROLLIX_EXPAND3(ROLLIX_EXPAND3(ROLLIX_EXPAND3(__VA_ARGS__))))
#define ROLLIX_EXPAND3(...) ROLLIX_EXPAND2(ROLLIX_EXPAND2(ROLLIX_EXPAND2(ROLLIX_EXPAND2(__VA_ARGS__))))
#define ROLLIX_EXPAND2(...) ROLLIX_EXPAND1(ROLLIX_EXPAND1(ROLLIX_EXPAND1(ROLLIX_EXPAND1(__VA_ARGS__))))
#define ROLLIX_EXPAND1(...) __VA_ARGS__

// Makes one name of two, as in `registeredType12`.
#define ROLLIX_JOIN(a, b) ROLLIX_JOIN_(a, b)
#define ROLLIX_JOIN_(a, b) a##b
