import { idOf } from "../../../app/core/uuid";

/** The restaurant group that a new server starts with. Nobody and nothing here exists. */
export const company = {
  name: "Alder & Salt",
  streetAddress: "118 Wharf Street",
  city: "Portland",
  state: "ME",
  zip: "04101",
  phoneNumber: "2075550142",
};

export const places = [
  {
    name: "Harborside Kitchen",
    code: "HARBOR",
    streetAddress: "118 Wharf Street",
    phoneNumber: "2075550142",
  },
  { name: "Old Mill Kitchen", code: "MILL", streetAddress: "9 Foundry Lane", phoneNumber: "2075550187" },
  { name: "Lighthouse Kitchen", code: "LIGHT", streetAddress: "2 Cape Road", phoneNumber: "2075550163" },
  { name: "Station Kitchen", code: "STATION", streetAddress: "40 Depot Square", phoneNumber: "2075550119" },
];
export type Place = (typeof places)[number];

/** Tablets that were there before the one being connected. */
export const otherDevices = ["Expo tablet", "Prep kitchen tablet", "Office"] as const;

/** Accounts with which people connect devices: shared ones, and their own. */
export const accounts = {
  manager: { email: "maria@alderandsalt.example", password: "kitchen", person: "Maria Alvarez" },
  employee: { email: "priya@alderandsalt.example", password: "kitchen", person: "Priya Raman" },
} as const;

/** The place of a sensor, such as a cooler. */
export const sensorZoneIdOf = (place: string, zone: string) => idOf("sensor zone", place, zone);
