/*
 * Starts a local server, signs a person in on a device and asks for printers over GraphQL, leaving
 * out one serial number. The two rows that remain cover both answers of the device field: no known
 * device, and a named one.
 */
import { expect, test } from "vitest";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { personIdOf } from "../demo/location";

test("a device hears of all printers of its location but its own", async () => {
  const server = await startLocalServer();
  const maria = await signInPerson(server.address, personIdOf("Maria Alvarez"));
  const { data, errors } = await maria.ask(
    `{ printers(filter: { excludeSerialNumbers: ["D8J202100041"] }) {
      name lastKnownStatus device { name } } }`,
  );
  expect(errors).toBeUndefined();
  expect(data?.printers).toEqual([
    { name: "Grab & go counter", lastKnownStatus: "PAPER_OUT", device: null },
    // Only one device has this printer, and prints for the others.
    { name: "Prep room", lastKnownStatus: "READY", device: { name: "Prep kitchen tablet" } },
  ]);
});
