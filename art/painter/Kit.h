// The kit: templates, drawings and tones, and how a catalogue line becomes one finished drawing.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

using Values = std::map<std::string, std::string, std::less<>>;

std::string readFile(const std::filesystem::path&);  // throws with the file's name

class Kit {
 public:
  explicit Kit(std::filesystem::path folder);

  // `source` is a template's name, or "@folder/file.svg" for a drawing that stands for itself.
  std::string drawing(const std::string& source, Values given) const;
  std::vector<std::string> matching(const std::string& value) const;  // "@tiles/face-*.svg": one value for each such drawing
  bool asksFor(const std::string& source, const std::string& placeholder) const;

 private:
  const std::string& text(const std::string& file) const;
  std::string filled(const std::string& file, Values given) const;
  std::string markup(const std::string& value) const;

  std::filesystem::path folder_;
  std::map<std::string, Values, std::less<>> tones_;
  mutable std::map<std::string, std::string, std::less<>> texts_;
};

Values parseValues(std::string_view text);  // a="1" b="two"
