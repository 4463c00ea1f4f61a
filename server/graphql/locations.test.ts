/*
 * Checks the life of a token that connects a device: who gets one, that it works once, and that it
 * ends with its day. The clock is a variable that the last step moves.
 */
import { expect, test } from "vitest";
import { connectDevice } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { personIdOf } from "../demo/location";

let now = new Date(2026, 2, 12, 18, 30).getTime();
const server = await startLocalServer({ clock: { now: () => now } });
const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));
const { locationId } = maria.device;

const getToken = async (id = locationId) => {
  const { tokens } = await maria.mutate("generateLocationToken { domain tokens }", { id, daysToExpire: 1 });
  return String((tokens as readonly string[])[0]);
};

test("a location's token connects one device within its day", async () => {
  await expect(getToken("0".repeat(32))).rejects.toThrow("UNAUTHORIZED");
  const token = await getToken();
  // The token is also accepted in lower case.
  expect((await connectDevice(server.address, token.toLowerCase())).locationId).toBe(locationId);
  // The same token was used just above, so a second device is refused.
  await expect(connectDevice(server.address, token)).rejects.toThrow("1002");
  const late = await getToken();
  // Moves to the exact moment of expiry, which already counts as too late.
  now += 24 * 3600 * 1000;
  await expect(connectDevice(server.address, late)).rejects.toThrow("1002");
});
