import { expect, test } from "vitest";
import { getStoredLocationsGrouped } from "./storedLocationGroups";

const location = (locationName: string, companyName: string) => ({
  locationId: locationName,
  locationName,
  companyName,
});
const LOCATIONS = [
  location("Burger Plaza", "alpha"),
  location("Cafe  Pier", "Zeta"),
  location("burger plaza", "alpha"),
  location("Main Street", "Burgers Inc"),
];

test.each([
  ["", { "Burgers Inc": ["Main Street"], Zeta: ["Cafe  Pier"], alpha: ["Burger Plaza", "burger plaza"] }],
  ["Bur", { "Burgers Inc": ["Main Street"], alpha: ["Burger Plaza"] }],
  ["Café", { Zeta: ["Cafe  Pier"] }],
  ["nowhere", {}],
])("a search for '%s' finds locations by company", (searchText, expected) => {
  const groups = getStoredLocationsGrouped(LOCATIONS, searchText);
  const found = groups.map(({ title, data }) => [title, data.map(({ locationName }) => locationName)]);
  expect(found).toEqual(Object.entries(expected));
});
