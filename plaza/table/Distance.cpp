#include "plaza/table/Distance.h"

#include <cmath>
#include <numbers>

// Vincenty's inverse formula on the WGS84 ellipsoid.
double computeDistance(double latitude1, double longitude1, double latitude2, double longitude2) {
  using std::atan, std::cos, std::sin, std::tan;
  constexpr double a = 6378137, b = 6356752.3142, f = (a - b) / a, e2 = (a * a - b * b) / (b * b);
  constexpr double Radians = std::numbers::pi / 180;
  constexpr int MostPasses = 20;
  double L = (longitude2 - longitude1) * Radians, lambda = L, metres = 0;
  double U1 = atan((1 - f) * tan(latitude1 * Radians)), U2 = atan((1 - f) * tan(latitude2 * Radians));
  double sines = sin(U1) * sin(U2), cosines = cos(U1) * cos(U2);
  for (int pass = 0; pass < MostPasses; ++pass) {
    double sinSigma = std::hypot(cos(U2) * sin(lambda), cos(U1) * sin(U2) - sin(U1) * cos(U2) * cos(lambda));
    double cosSigma = sines + cosines * cos(lambda), sigma = std::atan2(sinSigma, cosSigma);
    double sinAlpha = sinSigma == 0 ? 0 : cosines * sin(lambda) / sinSigma, cos2Alpha = 1 - sinAlpha * sinAlpha;
    double m = cos2Alpha == 0 ? 0 : cosSigma - 2 * sines / cos2Alpha;  // the cosine of twice the middle's sigma
    double u2 = cos2Alpha * e2, bend = cosSigma * (-1 + 2 * m * m);
    double A = 1 + u2 / 16384 * (4096 + u2 * (-768 + u2 * (320 - 175 * u2)));
    double B = u2 / 1024 * (256 + u2 * (-128 + u2 * (74 - 47 * u2)));
    double C = f / 16 * cos2Alpha * (4 + f * (4 - 3 * cos2Alpha));
    double deltaSigma = B * sinSigma * (m + B / 4 * (bend - B / 6 * m * (-3 + 4 * sinSigma * sinSigma) * (-3 + 4 * m * m)));
    metres = b * A * (sigma - deltaSigma);
    double before = lambda;
    lambda = L + (1 - C) * f * sinAlpha * (sigma + C * sinSigma * (m + C * bend));
    if (std::abs(lambda - before) < 1e-12 * std::abs(lambda)) break;
  }
  return metres;
}

static bool hasPosition(const ClientUserItem* user) {
  auto both = [user](double unknown) { return user->dGlobalPosLat == unknown && user->dGlobalPosLng == unknown; };
  return user && !both(0) && !both(10000);
}

std::optional<double> distanceBetween(const ClientUserItem* one, const ClientUserItem* other) {
  if (!hasPosition(one) || !hasPosition(other)) return {};
  double metres = computeDistance(one->dGlobalPosLat, one->dGlobalPosLng, other->dGlobalPosLat, other->dGlobalPosLng);
  return std::isfinite(metres) ? std::optional(metres) : std::nullopt;  // another phone may send anything as its position
}

bool anyPairNear(const SeatedUsers& users) {
  for (std::size_t i = 0; i < users.size(); ++i)
    for (std::size_t j = i + 1; j < users.size(); ++j)
      if (distanceBetween(users[i], users[j]).value_or(NearDistance) < NearDistance) return true;
  return false;
}

std::string distanceFigure(double metres) {
  return metres > 1000 ? std::to_string(int64_t(metres / 1000)) + "<=" : std::to_string(int64_t(metres)) + ":;";
}
