import { expect } from "vitest";
import { virtualProbes } from "../../app/platform/virtualDevices";
import { holdClocks } from "../clocks";
import { openLocation } from "../location";
import type { Tablet } from "../tablet";
import { getTime, timeUntil } from "../time";

// The restaurant whose day is told: its devices, its people, and its clock.

export const MINUTE = 60_000;

const location = await openLocation();
export const { server } = location;

/** Ten minutes before the first shift. */
const time = await server.pass(timeUntil(getTime(), 6, 50));

/** One tablet hangs in the kitchen, one stands at the counter, and the phone goes wherever somebody takes it. */
export const [kitchen, counter, phone] = await Promise.all([
  location.open("kitchen", { time }),
  location.open("counter", { time }),
  location.open("phone", { screen: "phone", time }),
]);

export const { setOffline, move, pass } = holdClocks(server, [kitchen, counter, phone]);

export const waitUntil = async (hour: number, minute?: number): Promise<void> =>
  pass(timeUntil(await server.pass(0), hour, minute));

type Person = readonly [name: string, pin: string];
export const maria: Person = ["Maria Alvarez", "1111"];
export const daniel: Person = ["Daniel Okafor", "2222"];
export const priya: Person = ["Priya Raman", "3333"];
export const tom: Person = ["Tom Becker", "4444"];
export const marcus: Person = ["Marcus Bell", "7777"];
export const aiko: Person = ["Aiko Tanaka", "8888"];
export const nora: Person = ["Nora Quist", "4242"];

export const button = ({ page }: Tablet, name: string | RegExp) => page.getByRole("button", { name });

export const rowOf = (device: Tablet, [name]: Person, status: string) => device.rowOf(name, status);

/** It is on the home screen of every device. */
export const openTimeClock = async (device: Tablet, person: Person) => {
  await device.openArea("Home");
  await rowOf(device, person, "").click();
  for (const digit of person[1]) await device.press(digit);
};

export const seePunch = (device: Tablet, [name]: Person, status: string) => device.seePunch(name, status);

export const punch = async (device: Tablet, person: Person, action: string, status: string) => {
  await openTimeClock(device, person);
  await device.press(action);
  await seePunch(device, person, status);
};

export const submitList = async (device: Tablet) => {
  await device.press("Submit");
  await device.page.getByRole("dialog").getByRole("button", { name: "Submit" }).click();
  // The list closes.
  await expect.poll(() => device.page.getByRole("button", { name: "Submit" }).count()).toBe(0);
};

export const SOUP = "Roasted tomato soup";

export const changeProbe = (deviceUuid: string, changes: object) =>
  server.post(`${virtualProbes}/set`, { deviceUuid, changes });
/** Degrees Celsius. */
export const holdProbeInto = (surroundings: number) => changeProbe("virtual-thermometer", { surroundings });
