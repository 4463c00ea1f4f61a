/**
 * Computes great-circle distance in metres from coordinates in degrees, using the haversine
 * formula.
 */
interface Position {
  readonly latitude: number;
  readonly longitude: number;
}

const EARTH_RADIUS = 6_371_000;
const toRadians = (degrees: number): number => (degrees * Math.PI) / 180;

/** Metres between two places, along the surface. */
export const getDistance = (from: Position, to: Position): number => {
  const half = (a: number, b: number) => Math.sin(toRadians(b - a) / 2) ** 2;
  const across = Math.cos(toRadians(from.latitude)) * Math.cos(toRadians(to.latitude));
  const part = half(from.latitude, to.latitude) + across * half(from.longitude, to.longitude);
  // Rounding can lift the root just above 1 for opposite points, and Math.asin would then return
  // NaN.
  return 2 * EARTH_RADIUS * Math.asin(Math.min(1, Math.sqrt(part)));
};
