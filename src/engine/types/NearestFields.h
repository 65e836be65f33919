// NearestFields.h: finds the class that has FIELDS, on the way from a class up to its bases.
//
//   NearestFields<T>      // T itself if it has FIELDS, otherwise its nearest base that has; void if there is none
//   NearestBaseOf<T>      // the same without T
//
// Each FIELDS declares a function FieldsOwner, which takes a pointer to its class. Asked for a pointer to a class, the compiler
// prefers the function of the nearest base, as it always does. No FieldsOwner is ever called: only its result's type counts.
#pragma once
#include <concepts>

template <class T>
struct FieldsOf {
  using Type = T;
};
// The class that isn't wanted as an answer, or void.
template <class T>
struct Without {};

#define ROLLIX_FIELDS_OWNER(T)           \
  template <class UNWANTED>              \
    requires(!std::same_as<UNWANTED, T>) \
  friend FieldsOf<T> FieldsOwner(const T*, Without<UNWANTED>);

// Fits every pointer, but less well than all others.
FieldsOf<void> FieldsOwner(const volatile void*, ...);

template <class T>
using NearestFields = typename decltype(FieldsOwner(static_cast<const T*>(nullptr), Without<void>()))::Type;
template <class T>
using NearestBaseOf = typename decltype(FieldsOwner(static_cast<const T*>(nullptr), Without<T>()))::Type;
