// Finished drawings become PNG files.
#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>

#include "Catalogue.h"

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Pen = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

Surface blank(int w, int h);
Surface load(const std::filesystem::path&);
void save(const Surface&, const std::filesystem::path&);  // .png or .jpg; the old file or the new one, never half

void prepareFonts();  // before any painting; throws with the name of a missing one: its words would come out in another hand

// Writes the picture, and for a sheet its list of frames beside it.
void paint(const Picture&, const std::filesystem::path& file);
void paintSharp(const Picture&, const std::filesystem::path& file);  // at twice the size
