#pragma once

#include "content/Process.h"

#include <initializer_list>

namespace content {

constexpr int kSampleRate = 44100;

/// Runs sox with these groups of words in a row. The same words give the same bytes, noise included.
engine::Result<> Sox(std::initializer_list<Words> groups);

/// The effects that leave nothing that booms on a phone, and nothing shrill.
Words PhoneBand();

} // namespace content
